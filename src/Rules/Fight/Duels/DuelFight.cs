using System.Numerics;
using Velmor.Rules.Fight.Arenas;
using Velmor.Rules.Records;

namespace Velmor.Rules.Fight.Duels;

/// <summary>
/// A fight with another player, as one of them sees it: made of what the host tells, which comes late and in bursts, and of
/// the player's own cards, which show at once.
/// </summary>
public sealed partial class DuelFight : IFight
{
    private const float CountdownTime = 5;

    private readonly DuelView _view;
    private readonly Action<Calls, string, int> _send;
    private readonly DuelHand _hand;
    private readonly Playhead _playhead = new();
    private readonly Dictionary<int, DuelUnit> _units = [];
    private readonly float[] _gates = [1, 1];
    private readonly List<KindStatistics>[] _statistics = [[], []];
    private double _endsAt = DuelRules.Duration;
    private int _lastUnit;
    private int _lastOrder;
    private bool _hasGivenUp;

    /// <param name="send">Takes a wish to the host: its kind, what it carries, and its number.</param>
    public DuelFight(DuelView view, Action<Calls, string, int> send)
    {
        (_view, _send) = (view, send);
        _hand = new(this, view);
    }

    public event FightEventHandler? Happened;

    public FightTypeEnum Type => FightTypeEnum.Arena;

    public int FightId => 0;

    public Arena Arena => _view.Arena;

    public int OwnSide => _view.OwnSide;

    public BattlePhase Phase { get; private set; } = BattlePhase.Waiting;

    public double Now => Math.Max(0, _playhead.Now);

    public float CountdownLeft => MathF.Max(0, CountdownTime - (float)Now);

    public float TimeLeft => MathF.Max(0, (float)(_endsAt - Now));

    public FightEnding? Ending { get; private set; }

    public IHand Hand => _hand;

    internal IEnumerable<DuelUnit> Units => _units.Values;

    public GateHealth Gate(int side) => new(_gates[side] * FightRules.BetweenPlayers.GateHp, FightRules.BetweenPlayers.GateHp);

    public IFightUnit? Find(int spawnId) => _units.GetValueOrDefault(spawnId);

    public IEnumerable<int> ExpectedKinds(int side) => side == OwnSide ? _view.Cards : _view.EnemyKinds;

    public IEnumerable<KindStatistics> Statistics(int side) => _statistics[side];

    public void Move(int spawnId, Vector2 place)
    {
        if (Own(spawnId) is { } unit)
            Say(Calls.OrderToMove, GameJson.Write(new IntV3(unit.HostId, DuelWire.Write(place))));
    }

    public void Attack(int spawnId, int? enemy)
    {
        // The gates are -1 on the left and -2 on the right.
        int target = enemy is { } chosen ? _units.GetValueOrDefault(chosen)?.HostId ?? 0 : OwnSide - 2;
        if (Own(spawnId) is { } unit && target != 0)
            Say(Calls.OrderToAttack, GameJson.Write(new IntInt(unit.HostId, target)));
    }

    public void Surrender()
    {
        _hasGivenUp = true;
        Say(Calls.Surrender, $"{OwnSide}");
    }

    /// <summary>Shows what happened by the next frame.</summary>
    public void Advance(float time)
    {
        _playhead.Advance(time);
        _hand.Advance(time);
        while (_due.TryPeek(out var next) && next.Moment <= _playhead.Now)
            _due.Dequeue().Show();
        foreach (var unit in _units.Values)
            unit.Track.GoTo(_playhead.Now);
        foreach (var unit in _units.Values.Where(unit => !unit.IsReady && unit.ReadyAt <= _playhead.Now).ToArray())
        {
            unit.IsReady = true;
            Raise(FightEventKind.UnitReady, unit);
        }
    }

    internal void Raise(in FightEvent happened) => Happened?.Invoke(happened);

    /// <returns>The number by which the answer will name it.</returns>
    internal int Say(Calls kind, string payload)
    {
        _send(kind, payload, ++_lastOrder);
        return _lastOrder;
    }

    /// <summary>Puts up units that the host is yet to bring.</summary>
    internal void Expect(UnitStats card, Vector2 place, int order)
    {
        var ground = card.Flies ? Arena.Ways.KeepInside(place) : Arena.Ways.Nearest(place);
        var start = new Vector3(ground.X, card.Flies ? FightUnit.FlyingHeight : 0, ground.Y);
        int count = card.IsKamikaze ? 1 : Math.Max(card.Count, 1);
        for (int i = 0; i < count; i++)
            Add(new(++_lastUnit, OwnSide, card, new(_playhead.Now, start, new(OwnSide == 0 ? 1 : -1, 0))) { Order = order });
    }

    /// <summary>Takes back what <see cref="Expect"/> put up.</summary>
    internal void Disappoint(int order)
    {
        foreach (var unit in _units.Values.Where(unit => unit.Order == order && unit.HostId == 0).ToArray())
            Remove(unit, withoutDeath: true);
    }

    private DuelUnit? Own(int spawnId) =>
        _units.GetValueOrDefault(spawnId) is { HostId: > 0 } unit && unit.Side == OwnSide ? unit : null;

    private void Add(DuelUnit unit)
    {
        _units[unit.SpawnId] = unit;
        Raise(FightEventKind.UnitSpawned, unit);
    }

    private void Remove(DuelUnit unit, bool withoutDeath)
    {
        _units.Remove(unit.SpawnId);
        _known.Remove(unit.HostId);
        _tracks.Remove(unit.HostId);
        Raise(new(FightEventKind.UnitDied, unit.Side, unit.SpawnId, unit.Stats.Kind, Point: unit.Position, Flag: withoutDeath));
    }

    private void Raise(FightEventKind kind, DuelUnit unit) =>
        Raise(new(kind, unit.Side, unit.SpawnId, unit.Stats.Kind, Point: unit.Position));

    private void Enter(BattlePhase phase)
    {
        if (Phase == phase)
            return;
        Phase = phase;
        Raise(new(FightEventKind.PhaseChanged, Id: (int)phase));
    }

    private void End(FightResult result)
    {
        if (Ending is not null)
            return;
        Ending = new(result, CauseOf(result));
        Enter(BattlePhase.Over);
        Raise(new(FightEventKind.Ended, Id: (int)result));
    }

    /// <summary>Whoever has lost like one who gives up, but has not, was away until his place was given up.</summary>
    private EndCause CauseOf(FightResult result) =>
        _gates.Any(static gate => gate <= 0) ? EndCause.GateFell
        : TimeLeft < 1 ? EndCause.StrongerGate
        : result == FightResult.LOST && !_hasGivenUp ? EndCause.Silence
        : EndCause.Surrender;
}
