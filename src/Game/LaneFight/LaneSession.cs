using Velmor.Engine.Scenes;
using Velmor.Rules.Definitions;
using Velmor.Rules.LaneFight;
using Zurazar;

namespace Velmor.LaneFight;

/// <summary>The lane fight that is arranged or fought: who takes part, and the lines between them.</summary>
public sealed class LaneSession : IDisposable
{
    private readonly Dictionary<int, Unit_Conf?> _units = [];
    private readonly long _began = Time.Clock.GetTimestamp();
    private int? _leastTraining;

    static LaneSession() => GameLoop.OnReset(End);

    public static LaneSession? Current { get; private set; }

    public required int FightId { get; init; }

    public EHostType HostType => Server != null ? EHostType.Master : EHostType.Slave;

    /// <summary>Against the computer, all on this machine.</summary>
    public bool SinglePlayer => Computer != null;

    /// <summary>A developer tries something out: nothing is counted and nothing is won.</summary>
    public bool IsTrial { get; init; }

    /// <summary>Won too easily to bring points.</summary>
    public bool IsEasy { get; init; }

    /// <summary>Null where the other player's program runs the fight.</summary>
    public NetworkServer? Server { get; init; }

    public required NetworkClient Client { get; init; }

    public NetworkClient? Computer { get; init; }

    public IReadOnlyList<int> ComputerUnits { get; init; } = [];

    public IReadOnlyList<int> ComputerSpells { get; init; } = [];

    public IReadOnlyList<CustomLaneEnemy>? CustomEnemies { get; init; }

    public required IReadOnlyList<int> Units { get; init; }

    /// <summary>Of the cards, for whoever tries something out; null for the player's own.</summary>
    public IReadOnlyList<int>? Levels { get; init; }

    /// <summary>Another player's, by the kind of the unit.</summary>
    public IReadOnlyDictionary<int, int> OpponentLevels { get; init; } = new Dictionary<int, int>();

    public required IReadOnlyList<int> Spells { get; init; }

    /// <summary>What every card costs, where it is not what its unit costs.</summary>
    public int? CardPrice { get; init; }

    public int MostEnergy { get; init; } = MatchController.MaxPlayerEnergy;

    public required string OpponentName { get; init; }

    /// <summary>Key of the opponent's picture.</summary>
    public required string OpponentFace { get; init; }

    /// <summary>Battle points of another player.</summary>
    public int? OpponentPoints { get; init; }

    /// <summary>The line to the other player is lost, and nobody can say any more who would have won.</summary>
    public bool IsCutOff => Client.IsCutOff || Server is { IsCutOff: true };

    public TimeSpan Age => Time.Clock.GetElapsedTime(_began);

    /// <summary>Leads to another fight of the kind.</summary>
    public Action Again { get => field ?? (() => LobbyScene.Open(FightId)); init; }

    /// <summary>0 for whoever runs the fight.</summary>
    public int OwnSide => Server != null ? 0 : 1;

    /// <summary>Both programs must know the same figures: what a side has trained comes from the server's books.</summary>
    public int LevelOf(int side, int card, int kind)
    {
        if (side == OwnSide)
            return Levels?.ElementAtOrDefault(card) ?? LevelOfPlayer(kind);
        return CustomEnemies is { } custom ? custom.ElementAtOrDefault(card)?.Level ?? 0
            : SinglePlayer ? Math.Max(LevelOfPlayer(kind), LeastTraining)
            : OpponentLevels.GetValueOrDefault(kind);
    }

    public Unit_Conf? Unit(int kind)
    {
        if (_units.TryGetValue(kind, out var known))
            return known;
        var unit = Model.Vars.MetaUnitsD.GetValueOrDefault(kind)?.AtLevel(0);
        if (unit != null && CardPrice is { } price)
            unit.energy = price;
        return _units[kind] = unit;
    }

    private int LeastTraining => _leastTraining ??= ComputerPlayer.LeastTraining(Units.Where(static kind => kind != 0).Select(LevelOfPlayer));

    private static int LevelOfPlayer(int kind) => Math.Max(0, Unit_Conf.LevelOfPlayer(kind));

    public static void Begin(LaneSession session)
    {
        End();
        Current = session;
    }

    public static void End()
    {
        Current?.Dispose();
        Current = null;
    }

    public void Dispose()
    {
        Client.Dispose();
        Computer?.Dispose();
        Server?.Dispose();
    }
}
