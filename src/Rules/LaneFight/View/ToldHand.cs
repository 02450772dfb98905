using System.Numerics;
using Velmor.Rules.Fight;
using Zurazar;

namespace Velmor.Rules.LaneFight.View;

/// <summary>Eight cards, each played once. A card leaves the hand at once, and comes back if the host does not take it.</summary>
internal sealed class ToldHand : IHand
{
    /// <summary>So near an enemy or his gate, a card has been dropped on him.</summary>
    private const float OnEnemy = 0.6f;

    /// <summary>Seconds after which the host has passed over a wish in silence, as one for what he does not know.</summary>
    private const double LongestAnswer = 5;

    private readonly ToldFight _fight;
    private readonly ToldFightSetup _setup;
    private readonly Action<byte[]> _send;
    private readonly DropZones _zones;
    private readonly bool[] _isSpent = new bool[LaneSide.Cards];

    /// <summary>What was played and is not yet in the energy that the host has told: his word is as old as the way is long.</summary>
    private readonly List<Wish> _wishes = [];
    private int _toldEnergy;

    public ToldHand(ToldFight fight, ToldFightSetup setup, Action<byte[]> send)
    {
        (_fight, _setup, _send) = (fight, setup, send);
        _zones = new(setup.OwnSide, setup.OwnSide == 0 ? setup.Arena.LeftDrops : setup.Arena.RightDrops, setup.Arena.Ways);
        Spells = [.. Enumerable.Range(0, LaneSide.Spells).Select(slot => new ToldSpell(fight, this, setup, slot, send))];
    }

    public int Slots => LaneSide.Cards;

    public UnitStats? Next => null;

    public int Energy => Math.Max(0, _toldEnergy - _wishes.Sum(static wish => wish.Cost));

    public int MostEnergy => MatchController.MaxPlayerEnergy;

    public float EnergyTimer { get; private set; }

    public IReadOnlyList<ISpellCard> Spells { get; }

    public int KindOf(int slot) => slot < Slots ? _setup.Deck.ElementAtOrDefault(slot) : 0;

    public UnitStats? Card(int slot) => !_isSpent[slot] && _setup.Unit(KindOf(slot)).Train(_setup.Level, _setup.OwnSide, slot) is { } unit
        ? UnitStats.From(unit, Math.Max(0, unit.current_level))
        : null;

    public CardVerdict Judge(int slot, Vector2 place)
    {
        if (Card(slot) is not { } card || !_fight.Phase.IsUnderWay())
            return CardVerdict.NotYet;
        if (_fight.HasEnemyAt(place, OnEnemy) || !(card.Flies ? _setup.Arena.Ways.IsInside(place) : _setup.Arena.Ways.IsOpen(place)))
            return CardVerdict.Blocked;
        return !_zones.AllowsDrop(place, card.Flies) ? CardVerdict.TooFar
            : card.Energy > Energy ? CardVerdict.NoEnergy
            : CardVerdict.Fine;
    }

    public void Play(int slot, Vector2 place)
    {
        var verdict = Judge(slot, place);
        if (verdict != CardVerdict.Fine)
        {
            _fight.Raise(new(FightEventKind.CardRefused, _fight.OwnSide, Id: slot, Verdict: verdict));
            return;
        }

        Pay(slot, Card(slot)!.Energy);
        Spent(slot);
        _send(NetworkActionUtil.CreateCardPlayAction(_fight.OwnSide, (byte)slot, MatchController.Position(place)));
    }

    public void Spent(int slot)
    {
        if (slot >= Slots || _isSpent[slot])
            return;
        _isSpent[slot] = true;
        _fight.Raise(new(FightEventKind.HandChanged, _fight.OwnSide, Id: slot));
    }

    /// <summary>The host has let a card's units out. He tells what is left of the energy after that.</summary>
    public void Take(int slot)
    {
        _toldEnergy -= Settle(slot);
        Spent(slot);
    }

    public void TakeBack(int slot)
    {
        if (slot >= Slots)
            return;
        Settle(slot);
        _isSpent[slot] = false;
        _fight.Raise(new(FightEventKind.HandChanged, _fight.OwnSide, Id: slot));
        _fight.Raise(new(FightEventKind.CardRefused, _fight.OwnSide, Id: slot, Verdict: CardVerdict.NoEnergy));
    }

    /// <param name="what">A card's slot or a spell's kind.</param>
    public void Pay(int what, int energy) => _wishes.Add(new(what, energy, _fight.Now + LongestAnswer));

    /// <summary>The host has answered a wish, and so all that came before it.</summary>
    /// <returns>What it costs.</returns>
    public int Settle(int what)
    {
        int answered = _wishes.FindIndex(wish => wish.What == what);
        int cost = answered < 0 ? 0 : _wishes[answered].Cost;
        _wishes.RemoveRange(0, answered + 1);
        return cost;
    }

    public void SetEnergy(int energy)
    {
        if (energy > _toldEnergy)
            EnergyTimer = 0;
        _toldEnergy = energy;
        _fight.Raise(new(FightEventKind.EnergyChanged, _fight.OwnSide, Amount: Energy));
    }

    public void Advance(float time)
    {
        _wishes.RemoveAll(wish => wish.Until <= _fight.Now);
        if (_fight.Phase.IsUnderWay() && Energy < MatchController.MaxPlayerEnergy)
            EnergyTimer = MathF.Min(_setup.EnergyTime, EnergyTimer + time);
    }

    /// <summary>Opens the ground behind the last line that own units have crossed.</summary>
    public void Follow(IEnumerable<ToldUnit> units)
    {
        int taken = 0;
        foreach (var unit in units)
        {
            if (unit.Side == _fight.OwnSide && !unit.Stats.IsKamikaze)
                taken = Math.Max(taken, _zones.LineBehind(unit.Ground));
        }

        if (taken == _zones.LastTaken)
            return;
        _zones.SetLastTaken(taken);
        _fight.Raise(new(FightEventKind.ZoneChanged, _fight.OwnSide, Id: taken));
    }

    private sealed record Wish(int What, int Cost, double Until);
}
