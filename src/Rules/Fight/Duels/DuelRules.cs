using Velmor.Rules.Fight.Arenas;

namespace Velmor.Rules.Fight.Duels;

/// <summary>What both ends of a fight between two players know without being told.</summary>
public static class DuelRules
{
    /// <summary>What the host says to a player of whose opponent nothing is heard, and when he is back.</summary>
    public const string OpponentAway = "OpponentAway", OpponentBack = "OpponentBack";

    /// <summary>What the host says when the fight is over, but the disk does not take its end: it will come with the mail.</summary>
    public const string EndIsLate = "EndIsLate";

    /// <summary>What the arena says to a player to whom nobody is called, because he has kept others waiting; the minutes follow.</summary>
    public const string Paused = "Paused";

    /// <summary>Seconds, those of the countdown included.</summary>
    public const float Duration = 180;

    /// <summary>Nobody brings better trained units than the other.</summary>
    public const int UnitLevel = 0;

    /// <summary>Seconds from one report to the next.</summary>
    public const float Beat = 0.1f;

    public static string ArenaName => ArenaNames.For(FightTypeEnum.Arena, 0);

    public static FightSetup Setup(Duelist left, Duelist right) => new()
    {
        Type = FightTypeEnum.Arena,
        Duration = Duration,
        Rules = FightRules.BetweenPlayers,
        LeftGateHp = FightRules.BetweenPlayers.GateHp,
        RightGateHp = FightRules.BetweenPlayers.GateHp,
        LeftDeck = DeckOf(left),
        RightDeck = DeckOf(right),
        LeftSpell = left.Spell,
        RightSpell = right.Spell,
    };

    private static DeckChoice DeckOf(Duelist player) => new(player.Cards, [.. player.Cards.Select(_ => UnitLevel)]);
}
