using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;
using Velmor.Rules.LaneFight;
using Velmor.Rules.LaneFight.View;
using Zurazar;

namespace Velmor.Players;

/// <summary>Whom people have become when they fight in lanes, and with which cards; their levels are counted from 0.</summary>
public sealed record LaneDeck(string Name, int PlayerLevel, IReadOnlyList<(int Kind, int Level)> Kinds)
{
    public static IReadOnlyList<LaneDeck> All { get; } =
    [
        new("first evening", 2, [(6101, 2), (6104, 1), (6110, 1), (6114, 1), (6122, 1)]),
        new("second day", 4, [(6101, 5), (6104, 4), (6121, 4), (6105, 2), (6110, 2), (6114, 2), (6122, 2), (6102, 1)]),
        new("first month", 8,
            [(6101, 6), (6104, 6), (6121, 6), (6105, 5), (6110, 5), (6114, 5), (6122, 5), (6102, 4), (6106, 4), (6111, 4), (6112, 3), (6108, 3)]),
        new("town hall 10", 10,
            [(6101, 8), (6104, 8), (6110, 9), (6114, 9), (6122, 8), (6105, 8), (6121, 8), (6102, 7), (6119, 2), (6106, 0), (6111, 0), (6112, 0),
            (6108, 0), (6103, 0), (6107, 0), (6109, 0), (6113, 0), (6115, 0)]),
    ];
}

/// <summary>How a fight in lanes ended.</summary>
/// <param name="Share">1 for a win, 0.5 for a draw.</param>
/// <param name="Seconds">How long it took.</param>
/// <param name="Idle">Seconds in which the player had neither cards nor troops left.</param>
public readonly record struct LaneOutcome(float Share, float Seconds, float Idle);

/// <summary>Fights in lanes against the computer, again and again, with the cards that people have when they meet them.</summary>
public sealed class LaneTrial(GameContent content)
{
    /// <summary>Most people look more often than they lead.</summary>
    public const float Average = 0.3f;

    private const int ChickenSoup = 6005;

    private static readonly int[] s_spells = [6005, 6009, 6013, 6016];

    private readonly Arena _arena = Arena.Load(Path.Combine(ContentFolder.Path, "arenas"), ArenaNames.For(FightTypeEnum.Arena, 0));

    /// <param name="deck">What the player knows; the computer draws from the same kinds.</param>
    /// <param name="leads">How often a look at the field ends in an order, from 0 to 1.</param>
    /// <param name="times">How many fights, each with a seed of its own.</param>
    /// <param name="isCook">The player throws soup before he plays cards.</param>
    public LaneOutcome[] Try(LaneDeck deck, float leads, int times, bool isCook = false)
    {
        var outcomes = new LaneOutcome[times];
        Parallel.For(0, times, new() { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) },
            round => outcomes[round] = Play(deck, leads, isCook, (ulong)round + 1));
        return outcomes;
    }

    private LaneOutcome Play(LaneDeck deck, float leads, bool isCook, ulong seed)
    {
        var random = new FightRandom(seed);
        int[] known = [.. deck.Kinds.Select(static unit => unit.Kind)];
        int[] own = LaneSide.Fill(known);
        random.Shuffle(known);
        int[] others = LaneSide.Fill(known);
        int spell = s_spells[random.Below(s_spells.Length)];
        var levels = deck.Kinds.ToDictionary(static unit => unit.Kind, static unit => unit.Level);
        int least = ComputerPlayer.LeastTraining(own.Select(kind => levels[kind]));
        var line = new Line();
        var match = new MatchController(
            new()
            {
                FightId = LaneFightKinds.Arena,
                Arena = _arena,
                Unit = Unit,
                Level = Level,
                Spell = Spell,
                LongestPause = ComputerPlayer.PauseAgainst(deck.PlayerLevel),
                Seed = seed,
            },
            line);
        var fight = new ToldFight(
            new()
            {
                FightId = LaneFightKinds.Arena,
                Arena = _arena,
                OwnSide = 0,
                Unit = Unit,
                Level = Level,
                Spell = Spell,
                Deck = own,
                Spells = [ChickenSoup],
            },
            action => match.Apply(0, NetworkAction.FromBytes(action)));
        line.Hear = fight.Take;
        match.Apply(0, NetworkAction.FromBytes(NetworkActionUtil.CreatePlayerUnitsAction(0, [.. own.Select(static kind => (CardTypeE)kind)])));
        match.Apply(0, NetworkAction.FromBytes(NetworkActionUtil.CreatePlayerSpellsAction(0, [(SpellTypeE)ChickenSoup, 0])));
        var computer = new ComputerPlayer(match, others, [spell], action => match.Apply(1, NetworkAction.FromBytes(action)));
        computer.Introduce(avatar: 0);
        var player = new LanePlayer(fight, leads, isCook, random);
        player.Begin();
        match.Start();
        float idle = 0;
        while (fight.Ending is null)
        {
            match.StepOnce();
            computer.Step(MatchController.Step);
            fight.Advance(MatchController.Step);
            player.Step(MatchController.Step);
            idle += player.IsSpent ? MatchController.Step : 0;
        }
        return new(fight.Ending.Result switch { FightResult.WON => 1, FightResult.DRAW => 0.5f, _ => 0 }, match.MatchTimer, idle);

        Unit_Conf? Unit(int kind) => content.Units.GetValueOrDefault(kind)?.AtLevel(0);
        int Level(int side, int card, int kind) => Math.Max(levels.GetValueOrDefault(kind), side == 0 ? 0 : least);
        Spell_Conf? Spell(int kind) => content.Spells.GetValueOrDefault(kind);
    }

    private sealed class Line : ILaneLine
    {
        public Action<NetworkAction>? Hear { get; set; }

        public void Send(int side, byte[] action)
        {
            if (side == 0)
                Hear?.Invoke(NetworkAction.FromBytes(action));
        }
    }
}
