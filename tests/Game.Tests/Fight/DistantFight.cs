using System.Numerics;
using Velmor.Engine;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;

namespace Velmor.Game.Tests.Fight;

/// <summary>A fight that somebody else decides: it remembers what the player wished, and the test tells what came of it.</summary>
internal sealed class DistantFight : IFight, IHand
{
    private readonly Dictionary<int, DistantUnit> _units = [];

    public event FightEventHandler? Happened;

    public List<string> Wishes { get; } = [];

    public FightTypeEnum Type => FightTypeEnum.Arena;
    public int FightId => 0;
    public Arena Arena { get; } = Arena.Load(Path.Combine(GameResources.Folder, "arenas"), ArenaNames.For(FightTypeEnum.Arena, 0));
    public int OwnSide => 1;
    public BattlePhase Phase { get; private set; } = BattlePhase.Running;
    public double Now => 1;
    public float CountdownLeft => 0;
    public float TimeLeft => 100;
    public FightEnding? Ending { get; private set; }
    public IHand Hand => this;

    public int Slots => 4;
    public UnitStats? Next => null;
    public int Energy => 10;
    public int MostEnergy => 10;
    public float EnergyTimer => 0;
    public IReadOnlyList<ISpellCard> Spells => [];

    public GateHealth Gate(int side) => new(2000, 2000);
    public IFightUnit? Find(int spawnId) => _units.GetValueOrDefault(spawnId);
    public IEnumerable<int> ExpectedKinds(int side) => [];
    public IEnumerable<KindStatistics> Statistics(int side) => [];
    public void Move(int spawnId, Vector2 place) => Wishes.Add($"move {spawnId}");
    public void Attack(int spawnId, int? enemy) => Wishes.Add($"attack {enemy}");
    public void Surrender() => Wishes.Add("surrender");
    public UnitStats? Card(int slot) => slot == 0 ? StatsOf(6104) : null;
    public CardVerdict Judge(int slot, Vector2 place) => CardVerdict.Fine;
    public void Play(int slot, Vector2 place) => Wishes.Add($"play {slot}");

    public void Tell(FightEvent happened) => Happened?.Invoke(happened);

    public void Bring(int spawnId, int side, int kind, Vector2 place)
    {
        _units[spawnId] = new(spawnId, side, StatsOf(kind), new(place.X, 0, place.Y));
        Tell(new(FightEventKind.UnitSpawned, side, spawnId, kind));
    }

    public void End(FightResult result)
    {
        (Phase, Ending) = (BattlePhase.Over, new(result, EndCause.GateFell));
        Tell(new(FightEventKind.Ended));
    }

    private static UnitStats StatsOf(int kind) => UnitStats.From(Vars.MetaUnitsD[kind], 0);

    private sealed record DistantUnit(int SpawnId, int Side, UnitStats Stats, Vector3 Position) : IFightUnit
    {
        public Vector2 Facing => new(1, 0);
        public bool IsReady => true;
        public bool IsWalking => false;
        public float Size => 1;
        public Charge Charge => default;
    }
}
