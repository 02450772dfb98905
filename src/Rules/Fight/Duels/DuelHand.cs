using System.Globalization;
using System.Numerics;
using Velmor.Rules.Definitions;
using Velmor.Rules.Records;

namespace Velmor.Rules.Fight.Duels;

/// <summary>
/// The player's cards in a distant fight. What is played takes effect here at once; the host's answer confirms it or takes
/// it back.
/// </summary>
internal sealed class DuelHand : IHand, ISpellCard
{
    private const int SpellSlot = -1;

    private readonly DuelFight _fight;
    private readonly DuelView _view;
    private readonly DropZones _zones;
    private readonly List<Wish> _wishes = [];
    private int[] _told = [Deck.NoCard, Deck.NoCard, Deck.NoCard, Deck.NoCard];
    private int[] _cards = [Deck.NoCard, Deck.NoCard, Deck.NoCard, Deck.NoCard];
    private int _toldNext = Deck.NoCard;
    private int _next = Deck.NoCard;
    private int _toldEnergy;

    public DuelHand(DuelFight fight, DuelView view)
    {
        (_fight, _view) = (fight, view);
        _zones = new(view.OwnSide, view.OwnSide == 0 ? view.Arena.LeftDrops : view.Arena.RightDrops, view.Arena.Ways);
        Spell = view.Definitions.Spell(view.Spell);
    }

    public int Slots => Deck.HandSize;

    public UnitStats? Next => StatsOf(_next);

    public int Energy => _toldEnergy - _wishes.Sum(wish => wish.Cost);

    public int MostEnergy => FightSide.MaxEnergy;

    public float EnergyTimer { get; private set; }

    public IReadOnlyList<ISpellCard> Spells => [this];

    public Spell_Conf? Spell { get; }

    public float SpellCooldown { get; private set; }

    public UnitStats? Card(int slot) => StatsOf(_cards[slot]);

    public CardVerdict Judge(int slot, Vector2 place) => Card(slot) is not { } card ? CardVerdict.NotYet
        : !(card.Flies ? _view.Arena.Ways.IsInside(place) : _view.Arena.Ways.IsOpen(place)) ? CardVerdict.Blocked
        : !_zones.AllowsDrop(place, card.Flies) ? CardVerdict.TooFar
        : _fight.Phase != BattlePhase.Running ? CardVerdict.NotYet
        : card.Energy > Energy ? CardVerdict.NoEnergy
        : CardVerdict.Fine;

    public void Play(int slot, Vector2 place)
    {
        var verdict = Judge(slot, place);
        if (verdict != CardVerdict.Fine)
        {
            Refuse(slot, verdict);
            return;
        }
        var card = Card(slot)!;
        int order = _fight.Say(Calls.CardWantCreateUnit, GameJson.Write(new CardDrop(
            DuelWire.Write(place), new(0, _view.OwnSide == 0 ? 90 : -90, 0), [_view.OwnSide, card.Kind, slot, card.Level])));
        var wish = new Wish(order, slot, card.Energy, Returns: card.IsKamikaze || _view.Cards.Count <= Slots);
        _wishes.Add(wish);
        _fight.Expect(card, place, order);
        Carry(wish);
        _fight.Raise(new(FightEventKind.EnergyChanged, _view.OwnSide, Amount: Energy));
        _fight.Raise(new(FightEventKind.HandChanged, _view.OwnSide, Id: slot));
    }

    public CardVerdict JudgeSpell(Vector2 place) => Spell is not { } spell ? CardVerdict.NotYet
        : !_fight.Units.Any(unit => unit.Side == _view.OwnSide == spell.friend
            && Vector2.Distance(new(unit.Position.X, unit.Position.Z), place) <= MathF.Max(spell.area, 1))
        ? CardVerdict.NobodyThere
        : _fight.Phase != BattlePhase.Running ? CardVerdict.NotYet
        : SpellCooldown > 0 ? CardVerdict.Cooling
        : CardVerdict.Fine;

    public void CastSpell(Vector2 place)
    {
        var verdict = JudgeSpell(place);
        if (verdict != CardVerdict.Fine)
        {
            Refuse(SpellSlot, verdict);
            return;
        }
        SpellCooldown = Spell!.cooldown;
        int order = _fight.Say(Calls.TryCastSpell, GameJson.Write(new CastClientSpellData(Spell.id, _view.OwnSide, DuelWire.Write(place))));
        _wishes.Add(new(order, SpellSlot, Cost: 0, Returns: true));
    }

    /// <summary>The host tells the hand, and what became of a wish.</summary>
    public void Take(UnitDecks decks)
    {
        if (decks.actionPlayerId != _view.OwnSide)
            return;
        (_told, _toldNext) = _view.OwnSide == 0 ? (decks.units_00_id, decks.player_00_nextcard_id) : (decks.units_01_id, decks.player_01_nextcard_id);
        var verdict = (CardVerdict)decks.verdict;
        var judged = _wishes.Find(wish => wish.Order == decks.order);
        _wishes.RemoveAll(wish => wish.Order <= decks.order);

        int[] before = _cards;
        (_cards, _next) = ([.. Enumerable.Range(0, Slots).Select(slot => slot < _told.Length ? _told[slot] : Deck.NoCard)], _toldNext);
        foreach (var wish in _wishes)
            Carry(wish);
        for (int slot = 0; slot < Slots; slot++)
        {
            if (_cards[slot] != before[slot] || (judged?.Slot == slot && verdict != CardVerdict.Fine))
                _fight.Raise(new(FightEventKind.HandChanged, _view.OwnSide, Id: slot));
        }
        // The one that waits stands beside the others, and shows with them.
        if (_cards.SequenceEqual(before))
            _fight.Raise(new(FightEventKind.HandChanged, _view.OwnSide, Id: Slots - 1));
        if (judged is null || verdict == CardVerdict.Fine)
            return;
        if (judged.Slot == SpellSlot)
            SpellCooldown = 0;
        _fight.Disappoint(judged.Order);
        Refuse(judged.Slot, verdict);
    }

    /// <summary>Nothing that was wished and not answered has reached the host.</summary>
    public void ForgetWishes() => _wishes.Clear();

    /// <param name="text">The energy of both sides, which cards it pays, and whether a new point has begun.</param>
    public void TakeEnergy(string text)
    {
        string[] parts = text.Split('_');
        int before = Energy;
        _toldEnergy = int.Parse(parts[_view.OwnSide], CultureInfo.InvariantCulture);
        if (parts is [.., "1"])
            EnergyTimer = 0;
        if (Energy != before)
            _fight.Raise(new(FightEventKind.EnergyChanged, _view.OwnSide, Amount: Energy));
    }

    public void TakeZone(int line)
    {
        _zones.SetLastTaken(line);
        _fight.Raise(new(FightEventKind.ZoneChanged, _view.OwnSide, Id: line));
    }

    public void Advance(float time)
    {
        if (_fight.Phase != BattlePhase.Running)
            return;
        SpellCooldown -= time;
        if (_toldEnergy < MostEnergy)
            EnergyTimer = MathF.Min(_view.EnergyTime, EnergyTimer + time);
    }

    private UnitStats? StatsOf(int kind) => kind > 0 ? _view.Definitions.Unit(kind, DuelRules.UnitLevel) : null;

    /// <summary>Plays a card in this hand. Which card follows the next one, only the host knows.</summary>
    private void Carry(Wish wish)
    {
        if (wish.Returns)
            return;
        (_cards[wish.Slot], _next) = (_next, Deck.NoCard);
    }

    private void Refuse(int slot, CardVerdict verdict) =>
        _fight.Raise(new(FightEventKind.CardRefused, _view.OwnSide, Id: slot, Verdict: verdict));

    private sealed record Wish(int Order, int Slot, int Cost, bool Returns);
}
