using System.Numerics;
using Zurazar;

namespace Velmor.Rules.Fight;

/// <summary>
/// Plays one side. It thinks for a while, chooses a unit, saves the energy for it, hesitates and places it; beside that
/// it casts its spell whenever it can.
/// </summary>
public sealed class ComputerOpponent
{
    /// <summary>It never has more units than this on the field.</summary>
    public const int MostUnits = 8;

    /// <summary>The hand slots that it plays from: never the fourth.</summary>
    internal const int PlayedSlots = 3;
    private const int NoSlot = -1;
    private const float BossDistance = 5;

    private readonly Battle _battle;
    private readonly int _side;
    private readonly OpponentPlan _plan;
    private readonly List<(int Kind, int Level)> _sequence;
    private readonly Dictionary<int, int> _limits;
    private readonly SpellCaster _caster;
    private Intent _intent;
    private double _actAt;
    private int _sequenceIndex;
    private (int Kind, int Level) _chosen;
    private int _chosenSlot;

    internal ComputerOpponent(Battle battle, int side, OpponentPlan plan)
    {
        _battle = battle;
        _side = side;
        _plan = plan;
        _sequence = [.. plan.Units];
        _limits = new(plan.Limits);
        _caster = new(battle, side, plan);
        if (plan.Units.Count == 0)
            battle.Setup.Report(plan.Type == AiType.Deck ? "MISSING CARDS HERE" : "Tried to initialize AI (sequence) with null or empty unit list");
        if (plan.Type == AiType.Deck)
            Cards = new([.. plan.Units.Select(unit => unit.Kind)], [.. plan.Units.Select(unit => unit.Level)]);
    }

    private enum Intent
    {
        Nothing,
        Think,
        Save,
        Hesitate,
    }

    internal DeckChoice? Cards { get; }

    private Deck? Deck => _battle.Side(_side).Deck;

    internal void Step()
    {
        if (_plan.Type != AiType.Tutorial)
            _caster.Step();
        switch (_intent)
        {
            case Intent.Nothing:
                Begin();
                break;
            case Intent.Think when _battle.IsDue(_actAt):
                _chosenSlot = _battle.Random.Below(Math.Min(PlayedSlots, Deck!.Hand.Count));
                int kind = Deck.Hand[_chosenSlot];
                _chosen = (kind, Deck.Levels[kind]);
                _intent = Intent.Save;
                break;
            case Intent.Save when CanPlaceChosen():
                _actAt = _battle.Now + (IsBoss ? 0 : _battle.Random.Between(0.5f, 1.5f));
                _intent = Intent.Hesitate;
                break;
            case Intent.Hesitate when _battle.IsDue(_actAt):
                _intent = Intent.Nothing;
                Place();
                break;
        }
    }

    /// <summary>Ends what it waits for at the moment, but for energy and room.</summary>
    internal void Hurry()
    {
        _actAt = 0;
        _caster.Hurry();
    }

    private bool IsBoss => _plan.Type == AiType.Tutorial && _chosen.Kind == (int)CardTypeE.MeatballDevilVehicle;

    private void Begin()
    {
        if (_plan.Type == AiType.Deck)
        {
            if (Deck is null)
                return;
            _actAt = _battle.Now + Reaction(_battle, _plan);
            _intent = Intent.Think;
            return;
        }
        if (_sequenceIndex >= _sequence.Count)
        {
            if (_plan.Type == AiType.Tutorial || _sequence.Count == 0)
                return;
            _sequenceIndex = 0;
        }
        _chosen = _sequence[_sequenceIndex];
        _chosenSlot = NoSlot;
        if (_plan.Type == AiType.CyclicSequence)
            CountAgainstLimit(_chosen.Kind);
        _sequenceIndex++;
        _intent = Intent.Save;
    }

    /// <summary>The last unit that a limit allows is still played, but its kind leaves the sequence.</summary>
    private void CountAgainstLimit(int kind)
    {
        int left = _limits.GetValueOrDefault(kind);
        if (left == 0)
            return;
        _limits[kind] = --left;
        if (left < 1)
            _sequence.RemoveAll(unit => unit.Kind == kind);
    }

    private bool CanPlaceChosen()
    {
        if (IsBoss)
            return _battle.BossMayCome;
        var mine = _battle.Side(_side);
        return mine.Energy >= _battle.StatsOf(_chosen.Kind, _chosen.Level).Energy && mine.UnitCount < MostUnits;
    }

    private void Place()
    {
        if (_chosenSlot != NoSlot)
            _battle.PlaceCard(_side, _chosenSlot, RandomPoint());
        else
            _battle.Spawn(_side, _chosen.Kind, _chosen.Level, IsBoss ? _battle.Arena.Gate(_side).At - new Vector2(BossDistance, 0) : RandomPoint());
    }

    /// <summary>
    /// A point of the outer part of its area, which grows with the lines that its units have taken.
    /// </summary>
    private Vector2 RandomPoint()
    {
        var area = _battle.Arena.OpponentArea;
        float share = 0.25f * Math.Max(_battle.Side(_side).Zones.LastTaken, 1);
        float nearest = area.MaxX + (area.MinX - area.MaxX) * share;
        return new(_battle.Random.Between(nearest, area.MaxX), _battle.Random.Between(area.MinZ, area.MaxZ));
    }

    internal static float Reaction(Battle battle, OpponentPlan plan) =>
        battle.Random.Between(plan.MinReaction / 1000f, plan.MaxReaction / 1000f);
}
