using System.Numerics;
using Velmor.Rules.Fight;
using Zurazar;

namespace Velmor.Rules.LaneFight;

/// <summary>
/// Plays side 1 as a second person would, through the same messages: its cards one after the other as energy allows,
/// then its spells, and it sends idle units to the front.
/// </summary>
public sealed class ComputerPlayer(MatchController match, IReadOnlyList<int> deck, IReadOnlyList<int> spells, Action<byte[]> send)
{
    private const int Side = 1;
    private const float QuietStart = 2;
    private const float BeforeGate = 3;

    private readonly FightRandom _random = new(match.Setup.Seed + 1);
    private float _pause = 4;
    private int _nextUnit;

    /// <summary>In most fights the host itself lets the enemies come, and there is nothing to play but spells.</summary>
    private bool PlaysCards => match.Setup.FightId == LaneFightKinds.Arena && match.Setup.CustomEnemies == null;

    /// <summary>Whoever is new has time to look around; later the computer's hand is as quick as anybody's.</summary>
    /// <returns>Seconds between two of its moves, at most.</returns>
    public static float PauseAgainst(int playerLevel) => Math.Clamp(9 - playerLevel, 2, 7);

    /// <summary>
    /// The computer has trained each kind like the player. Many of those he has never trained, though, and they would be no
    /// match for his best: it has brought all of them half as far as the cards that he comes with.
    /// </summary>
    /// <param name="levels">Of the player's cards.</param>
    public static int LeastTraining(IEnumerable<int> levels) => (int)levels.DefaultIfEmpty().Average() / 2;

    public void Introduce(int avatar)
    {
        CardTypeE[] units = [.. Enumerable.Range(0, LaneSide.Cards).Select(i => (CardTypeE)deck.ElementAtOrDefault(i))];
        SpellTypeE[] cast = [.. Enumerable.Range(0, LaneSide.Spells).Select(i => (SpellTypeE)spells.ElementAtOrDefault(i))];
        if (PlaysCards)
            send(NetworkActionUtil.CreatePlayerUnitsAction(Side, units));
        send(NetworkActionUtil.CreatePlayerSpellsAction(Side, cast));
        send(NetworkActionUtil.CreateSendAvatar(Side, avatar));
        send(NetworkActionUtil.CreateClientReadyAction(Side));
    }

    public void Step(float time)
    {
        _pause -= time;
        if (_pause >= 0 || match.Setup.FightId == FightIds.FirstGuidedFight)
            return;
        _pause = _random.Between(0, match.Setup.LongestPause);

        if (_nextUnit < LaneSide.Cards)
            PlayNext();
        else
            UseSpell(_random.Below(LaneSide.Spells));
        foreach (var unit in match.Sides[Side].Units.Where(u => u.IsReady && !u.Logic.HasAttackTarget && u.CardId < LaneSide.Cards))
            MoveUnit(unit);
    }

    private void PlayNext()
    {
        int kind = deck.ElementAtOrDefault(_nextUnit);
        if (match.Setup.Unit(kind) is { } unit && (unit.energy > match.Sides[Side].Energy || match.MatchTimer <= QuietStart))
            return;
        if (kind != 0 && PlaysCards)
            send(NetworkActionUtil.CreateCardPlayAction(Side, (byte)_nextUnit, MatchController.Position(DropPoint())));
        _nextUnit++;
    }

    /// <summary>Beside those who are there already, else before the gate.</summary>
    private Vector2 DropPoint()
    {
        var side = match.Sides[Side];
        return side.Units.Count > 0
            ? side.Units[0].Ground + Beside()
            : side.Gate.Ground + new Vector2(-BeforeGate, _random.Between(-1, 1));
    }

    /// <summary>Anywhere in an oval along the lane.</summary>
    private Vector2 Beside()
    {
        var (sin, cos) = MathF.SinCos(_random.Between(0, MathF.Tau));
        return new Vector2(3 * cos, sin) * MathF.Sqrt(_random.Between(0, 1));
    }

    /// <summary>Towards the player's unit that has come furthest, or his gate.</summary>
    private void MoveUnit(UnitObject unit)
    {
        if (match.Setup.FightId == LaneFightKinds.Village || match.Sides[Side].Units.Exists(u => u.CardId == unit.CardId && u.IsUnderSmoke))
            return;
        var front = match.Sides[0].Units.MaxBy(u => u.Ground.X)?.Ground ?? match.Sides[0].Gate.Ground;
        var way = front - unit.Ground;
        if (way.LengthSquared() < 0.01f)
            return;
        var goal = unit.Ground + Vector2.Normalize(way) * unit.AttackRange;
        send(NetworkActionUtil.CreateCardMoveAction(Side, (byte)unit.CardId, MatchController.Position(goal), false, 0));
    }

    private void UseSpell(int slot)
    {
        int kind = spells.ElementAtOrDefault(slot);
        if (match.Setup.Spell(kind) is not { } spell || spell.energycost > match.Sides[Side].Energy)
            return;
        var targets = match.Sides[spell.friend ? Side : 0].Units;
        if (targets.Count == 0)
            return;
        var target = MatchController.Position(targets[_random.Below(targets.Count)].Ground);
        send(NetworkActionUtil.CreateSpellAction(Side, (byte)slot, (SpellTypeE)kind, target));
    }
}
