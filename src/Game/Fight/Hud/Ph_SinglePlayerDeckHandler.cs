using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Fight;

namespace Velmor.Fight;

/// <summary>The player's hand: four cards and, smaller, the one that comes next.</summary>
public sealed class Ph_SinglePlayerDeckHandler : Row
{
    private const float NextWidth = 60;

    private readonly IFight _fight;
    private readonly DropGuide _guide;
    private readonly Func<SKPoint, bool> _isOverHand;
    private readonly Overlay _next = new() { Name = "Next", Width = NextWidth, Height = NextWidth * 1.27f };
    private readonly Column _nextPlace;
    private readonly float _cardWidth;
    private int _dragged = -1;

    static Ph_SinglePlayerDeckHandler() => GameLoop.OnReset(() => playerDraggingCard = false);

    public Ph_SinglePlayerDeckHandler(IFight fight, DropGuide guide, Func<SKPoint, bool> isOverHand)
    {
        (_fight, _guide, _isOverHand) = (fight, guide, isOverHand);
        // A hand of eight is dealt at once, and nothing follows.
        bool isWholeDeck = fight.Hand.Slots > Deck.HandSize;
        _cardWidth = isWholeDeck ? 84 : 98;
        Gap = isWholeDeck ? 6 : 10;
        _nextPlace = new Column
        {
            new Label(Vars.read_lok("fight_next_card"), Theme.Bright with { Size = 14 }) { AlignX = Align.Center },
            _next,
        };
        if (!isWholeDeck)
            Add(_nextPlace);
        cardHolder = [.. Enumerable.Range(0, fight.Hand.Slots).Select(slot => new Overlay
        {
            Name = $"Holder{slot:00}",
            Width = _cardWidth,
            Height = _cardWidth * 1.27f,
        })];
        foreach (var holder in cardHolder)
            Add(holder);
    }

    /// <summary>The player drags a card over the field: the view keeps still.</summary>
    public static bool playerDraggingCard { get; private set; }

    /// <summary>What a card sounds like when it is let go where it may land, and anywhere else. Null: only its troops are heard.</summary>
    public (string Land, string Elsewhere)? DropSounds { get; set; }

    /// <summary>The places of the hand; each holds a card or nothing.</summary>
    public IReadOnlyList<Overlay> cardHolder { get; }

    /// <summary>For scripts, which deal by themselves in battles that are played here; null in others.</summary>
    public Deck? myDeck => (_fight as Battle)?.Side(0).Deck;

    public Ph_Card? CardOn(int slot) => cardHolder[slot].Children.OfType<Ph_Card>().LastOrDefault(card => card.Exists());

    public void CreateCards()
    {
        for (var slot = 0; slot < cardHolder.Count; slot++)
            UpdateCards(slot);
    }

    /// <summary>Shows the card that a slot holds now, and the next one.</summary>
    public void UpdateCards(int slot)
    {
        DestroyCardOnSlot(slot);
        var card = _fight.Hand.Card(slot);
        // Where nothing follows, the others close up.
        cardHolder[slot].Active = card is not null || _fight.Hand.Slots <= Deck.HandSize;
        if (card is not null)
            Place(slot, new Ph_Card(card.Kind, card.Level, card.Energy, _cardWidth));
        ShowNext();
    }

    /// <summary>Deals a card, for scripts.</summary>
    public Ph_Card CreateUnitCard(int slotId, int unitId, int energy)
    {
        var deck = myDeck ?? throw new InvalidOperationException("There is no deck to deal into");
        while (deck.Hand.Count <= slotId)
            deck.Hand.Add(Deck.NoCard);
        deck.Hand[slotId] = unitId;
        deck.Levels.TryAdd(unitId, 0);
        DestroyCardOnSlot(slotId);
        var card = new Ph_Card(unitId, deck.Levels[unitId], energy, _cardWidth);
        Place(slotId, card);
        return card;
    }

    public void DestroyCardOnSlot(int slot)
    {
        if (slot >= 0 && slot < cardHolder.Count)
            CardOn(slot)?.Destroy();
    }

    /// <summary>Says which card comes next, for scripts.</summary>
    /// <param name="nCard">-1 keeps the one that waits.</param>
    public void CreateNextCard(int nCard)
    {
        if (nCard != Deck.NoCard && myDeck is { } deck)
            deck.Next = nCard;
        ShowNext();
    }

    public void refreshCardEnergies(int pEnergy)
    {
        bool couldPlay = CanPlay();
        for (var slot = 0; slot < cardHolder.Count; slot++)
            CardOn(slot)?.ShowEnergy(pEnergy, _fight.Hand.EnergyTimer);
        // Each card that follows only bounces, and the first ones are dealt behind the picture of the opponent.
        if (!couldPlay && CanPlay() && PreFightLoadingPanel.TappedToContinue)
            GameAudio.Play("card_available", 0.6f);

        bool CanPlay() => Enumerable.Range(0, cardHolder.Count).Any(slot => CardOn(slot)?.card_enabled == true);
    }

    /// <summary>Tells why a card came back.</summary>
    /// <param name="slot">-1 for the spell.</param>
    public void Refuse(int slot, CardVerdict verdict)
    {
        GameAudio.Play("card_unavailable");
        Notices.Show(Vars.read_lok(_fight.Phase == BattlePhase.Over ? "fight_drop_over" : verdict.TextKey()), seconds: 1.8f);
        if (slot >= 0)
            CardOn(slot)?.Bounce(0.1f);
    }

    /// <summary>Whoever only clicks a card finds out how it is played.</summary>
    internal static void ExplainDrag(Widget card)
    {
        Notices.Show(Vars.read_lok("fight_tutorial_00"), seconds: 1.8f);
        card.Bounce(0.1f);
    }

    private void ShowNext()
    {
        var next = _fight.Hand.Next;
        _nextPlace.Active = next is not null || _fight.Phase != BattlePhase.Lesson;
        if (_next.Children.OfType<Ph_Card>().LastOrDefault(card => card.Exists()) is { } shown)
        {
            if (shown.cardId == next?.Kind)
                return;
            shown.Destroy();
        }
        if (next is null)
            return;
        var card = new Ph_Card(next.Kind, next.Level, next.Energy, NextWidth) { Opacity = 0.85f };
        _next.Add(card);
        card.PopIn();
    }

    private void Place(int slot, Ph_Card card)
    {
        card.Drag = new DragSource
        {
            MayStart = () => _dragged < 0 && _fight.Phase != BattlePhase.Over,
            Started = () =>
            {
                _dragged = slot;
                playerDraggingCard = true;
                GameAudio.Play(card.card_enabled ? "card_select" : "card_unavailable");
                _guide.Begin(slot);
            },
            Moved = point => _guide.Move(point, !_isOverHand(point)),
            ShowsGhost = _isOverHand,
            // A card that is taken away from the pointer ends on itself: it was not dropped.
            Ended = (point, hit) => Release(slot, point, isDropped: hit != card),
        };
        card.Clicked = () => ExplainDrag(card);
        cardHolder[slot].Add(card);
        card.PopIn();
        refreshCardEnergies(_fight.Hand.Energy);
    }

    private void Release(int slot, SKPoint point, bool isDropped)
    {
        if (_dragged != slot)
            return;
        _dragged = -1;
        playerDraggingCard = false;
        bool isOnField = isDropped && !_isOverHand(point);
        if (isOnField)
            _guide.Move(point, true);
        if (DropSounds is { } sounds)
        {
            bool isLand = isOnField && _fight.Hand.Judge(slot, _guide.Place) is not (CardVerdict.TooFar or CardVerdict.Blocked);
            GameAudio.Play(isLand ? sounds.Land : sounds.Elsewhere);
        }
        if (isOnField)
            _fight.Hand.Play(slot, _guide.Place);
        _guide.End();
    }
}
