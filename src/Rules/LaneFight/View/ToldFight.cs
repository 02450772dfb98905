using System.Numerics;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;
using Zurazar;

namespace Velmor.Rules.LaneFight.View;

/// <summary>
/// A lane fight as one of its players knows it: nothing but what the host has told, smoothed between two messages. It
/// never looks at the host's match, also where both run in one program.
/// </summary>
public sealed partial class ToldFight : IFight
{
    private const float CountdownTime = 3;

    /// <summary>No hand shows pictures faster. A program could, to make a noise and keep the other from his fight.</summary>
    private const double EmojiPause = 0.4;

    /// <summary>Seconds by which the host's clock may be ahead.</summary>
    private const float LongestLag = 20;

    /// <summary>Seconds that the word of an end may take. Whoever is warned for nothing loses nothing.</summary>
    private const double WayToServer = 2;

    /// <summary>Seconds by which the host may be ahead at the end: the picture in which it is heard of took so long.</summary>
    private const float LongestFrame = 5;

    private readonly Action<byte[]> _send;
    private readonly Dictionary<int, ToldUnit> _units = [];
    private readonly float[] _gates = [BaseGate.StartHP, BaseGate.StartHP];
    private readonly Dictionary<int, KindStatistics>[] _statistics = [[], []];
    private readonly double[] _saysNext = new double[2];
    private readonly ToldHand _hand;
    private readonly List<(double Due, Action Then)> _later = [];
    private bool _isAnnounced, _hasGivenUp;
    private double? _endedAt;

    /// <param name="send">Takes a message to the host.</param>
    public ToldFight(ToldFightSetup setup, Action<byte[]> send)
    {
        (Setup, _send) = (setup, send);
        _hand = new(this, setup, send);
        TimeLeft = LaneFightKinds.Duration(setup.FightId);
    }

    public event FightEventHandler? Happened;

    /// <summary>Somebody shows a picture: his side, and its number.</summary>
    public event Action<int, int>? EmojiShown;

    /// <summary>All that the host tells, before it shows.</summary>
    public event Action<NetworkAction>? Heard;

    public ToldFightSetup Setup { get; }

    public FightTypeEnum Type => FightIds.TypeOf(FightIds.OfIsland(Setup.FightId)) ?? FightTypeEnum.Arena;

    public int FightId => Setup.FightId;

    public Arena Arena => Setup.Arena;

    public int OwnSide => Setup.OwnSide;

    public BattlePhase Phase { get; private set; }

    public double Now { get; private set; }

    public float CountdownLeft { get; private set; } = CountdownTime;

    public float TimeLeft { get; private set; }

    public FightEnding? Ending { get; private set; }

    public IHand Hand => _hand;

    /// <summary>The player has somebody on the field, or a card that brings somebody.</summary>
    public bool HasUnitsRemaining =>
        _units.Values.Any(unit => unit.Side == OwnSide) || Enumerable.Range(0, _hand.Slots).Any(slot => _hand.Card(slot) != null);

    /// <summary>Somebody was sent out. Whoever gives up before that brings the other one nothing.</summary>
    public bool IsFought => _statistics.Any(static side => side.Count > 0);

    /// <summary>Seconds for which the two had known each other when this began.</summary>
    public double MetBefore { get; set; }

    /// <summary>
    /// Whoever gives up now costs himself nothing and brings the other one nothing: two have met, and nobody was sent out yet, or
    /// not even the quickest could have won by now.
    /// </summary>
    public bool CountsForNobody => Setup.IsBetweenPlayers
        && (!IsFought || MetBefore + (_endedAt ?? Now) + WayToServer < PowerPoints.ShortestSeconds);

    public GateHealth Gate(int side) => new(_gates[side], BaseGate.StartHP);

    public IFightUnit? Find(int spawnId) => _units.GetValueOrDefault(spawnId);

    public IEnumerable<int> ExpectedKinds(int side) => side == OwnSide ? Setup.Deck.Where(kind => kind != 0) : Setup.EnemyDeck;

    public IEnumerable<KindStatistics> Statistics(int side) => _statistics[side].Values;

    /// <summary>Machines without wheels can still be told whom to shoot at; what others let out goes its own way.</summary>
    public bool TakesOrders(IFightUnit unit) =>
        IsSeen(unit) && unit.Stats.Kind is not ((int)CardTypeE.TomatoTank or (int)CardTypeE.RocketLauncher);

    /// <summary>The host finds the nearest place for whoever cannot stand there.</summary>
    public bool CanBeSent(IFightUnit unit, Vector2 place) => true;

    /// <summary>Nobody can point at what is under smoke.</summary>
    public bool IsSeen(IFightUnit enemy) => enemy is not ToldUnit unit || !unit.Spells.ContainsKey((int)SpellTypeE.Smoke);

    public void Move(int spawnId, Vector2 place)
    {
        if (Own(spawnId) is { } unit)
            _send(NetworkActionUtil.CreateCardMoveAction(OwnSide, unit.Card, MatchController.Position(place), false, 0));
    }

    public void Attack(int spawnId, int? enemy)
    {
        if (Own(spawnId) is not { } unit)
            return;
        var place = enemy is { } target && _units.GetValueOrDefault(target) is { } seen ? seen.Ground : Arena.Gate(1 - OwnSide).At;
        int number = enemy is { } chosen ? ToldUnit.NumberOf(chosen) : BaseGate.UnitId;
        _send(NetworkActionUtil.CreateCardMoveAction(OwnSide, unit.Card, MatchController.Position(place), true, number));
    }

    public void Surrender()
    {
        _hasGivenUp = true;
        _send(NetworkActionUtil.CreateSurrenderAction(OwnSide));
    }

    public void SendEmoji(int emoji) => _send(NetworkActionUtil.CreateSendEmoji(OwnSide, emoji));

    /// <summary>Shows the units of both sides in one place; the host's next word brings them back.</summary>
    public void MoveAllUnits(Vector2 place)
    {
        foreach (var unit in _units.Values)
            unit.GoTo(place);
    }

    /// <summary>The host has left: whoever stays has won.</summary>
    public void LoseHost() => End(1 - OwnSide);

    /// <summary>Nobody is heard any more, not even the lobby: who is still there goes on without this player.</summary>
    public void LoseLine() => End(FightResult.DRAW, EndCause.LineBroke);

    /// <summary>Nothing is heard of the host, nor of whoever could say what became of him.</summary>
    /// <param name="wasAway">The player himself was gone, and the other side has won; otherwise nobody has.</param>
    public void BreakOff(bool wasAway) => End(wasAway ? FightResult.LOST : FightResult.DRAW, EndCause.Silence);

    public void Advance(float time)
    {
        if (Phase == BattlePhase.Over)
        {
            Now += time;
            return;
        }

        Now += time;
        _hand.Advance(time);
        if (Phase == BattlePhase.Countdown)
        {
            CountdownLeft -= time;
            if (CountdownLeft <= 0)
                Enter(BattlePhase.Running);
        }
        else if (Phase == BattlePhase.Running)
        {
            TimeLeft = MathF.Max(0, TimeLeft - time);
        }

        foreach (var unit in _units.Values)
            unit.Advance(time);
        for (int i = 0; i < _later.Count; i++)
        {
            if (_later[i].Due > Now)
                continue;
            var then = _later[i].Then;
            _later.RemoveAt(i--);
            then();
        }

        _hand.Follow(_units.Values);
    }

    internal bool HasUnitIn(int side, Vector2 place, float radius) =>
        _units.Values.Any(unit => unit.Side == side && Vector2.Distance(unit.Ground, place) <= radius);

    /// <summary>Whoever is under smoke gives himself away by nothing.</summary>
    internal bool HasEnemyAt(Vector2 place, float radius) => Vector2.Distance(Arena.Gate(1 - OwnSide).SeenFrom(place), place) <= radius
        || _units.Values.Any(unit => unit.Side != OwnSide && IsSeen(unit) && Vector2.Distance(unit.Ground, place) <= radius);

    internal void Raise(in FightEvent happened) => Happened?.Invoke(happened);

    private ToldUnit? Own(int spawnId) => _units.GetValueOrDefault(spawnId) is { } unit && unit.Side == OwnSide ? unit : null;

    private void Later(double seconds, Action then) => _later.Add((Now + seconds, then));

    private void Enter(BattlePhase phase)
    {
        Phase = phase;
        Raise(new(FightEventKind.PhaseChanged, Id: (int)phase));
    }

    /// <summary>The host may be the other player's machine, and say what it likes.</summary>
    private bool CanHaveLost => _hasGivenUp || _gates[OwnSide] <= 0 || TimeLeft <= LongestLag;

    private void End(int loser)
    {
        var result = loser == MatchController.Draw ? FightResult.DRAW : loser == OwnSide ? FightResult.LOST : FightResult.WON;
        int weaker = _gates[0] < _gates[1] ? 0 : _gates[1] < _gates[0] ? 1 : MatchController.Draw;
        var cause = _gates.Any(hp => hp <= 0) ? EndCause.GateFell
            : TimeLeft > (Setup.IsBetweenPlayers && loser == weaker ? LongestFrame : 1) ? EndCause.Surrender
            : LaneFightKinds.IsEven(FightId) ? EndCause.StrongerGate
            : EndCause.TimeUp;
        End(result, cause);
    }

    private void End(FightResult result, EndCause cause)
    {
        if (Ending != null)
            return;
        (Ending, _endedAt) = (new(result, cause), Now);
        Enter(BattlePhase.Over);
        Raise(new(FightEventKind.Ended, Id: (int)result));
    }
}
