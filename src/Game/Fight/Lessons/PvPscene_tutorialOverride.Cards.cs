using System.Collections;
using Velmor.Engine.Scenes;
using Velmor.Rules.Fight;
using Zurazar;

namespace Velmor.Fight;

/// <summary>The player's hand: the scenario deals each card.</summary>
public sealed partial class PvPscene_tutorialOverride
{
    private UnitReveal? _reveal;
    private bool _hasSpawned;
    private int _lastPlayed;

    /// <summary>Every card that the player plays comes back.</summary>
    private bool replenishPlayerCards { get; set; }

    private Ph_SinglePlayerDeckHandler Hand => _screen.Hand;

    /// <summary>Places that cards will take.</summary>
    private void ShowPlaces()
    {
        foreach (var holder in Hand.cardHolder)
            holder.AddChild(new EmptyPlace(holder.Width, sign: ""), 0);
    }

    /// <summary>Nothing can be played before it was explained.</summary>
    private void ClearHand()
    {
        var deck = Hand.myDeck!;
        for (int slot = 0; slot < Hand.cardHolder.Count; slot++)
        {
            if (slot < deck.Hand.Count)
                deck.Hand[slot] = Deck.NoCard;
            Hand.DestroyCardOnSlot(slot);
        }
    }

    /// <param name="energy">Comes with the card.</param>
    /// <param name="firstShow">The sign of its class is kept back, to be shown by <see cref="ShowBigIcon"/>.</param>
    private void GiveUnitToPlayer(CardTypeE unit, int slot, int energy = 0, bool firstShow = false)
    {
        _battle.SetEnergy(0, Math.Clamp(_battle.Side(0).Energy + energy, 0, FightSide.MaxEnergy));
        var card = Hand.CreateUnitCard(slot, (int)unit, _battle.Definitions.Unit((int)unit, 0).Energy);
        _reveal = firstShow ? new UnitReveal(card) : null;
    }

    /// <summary>What the unit is good at, too large to be missed.</summary>
    private void ShowBigIcon() => _reveal?.ShowBig();

    /// <summary>The sign goes to its corner of the card.</summary>
    private void ShowUnitType() => _reveal?.Settle();

    /// <summary>Deals after the player has played.</summary>
    private IEnumerator RepleshiCardC(int slot, int unit)
    {
        yield return Wait.EndOfFrame;
        if (replenishPlayerCards)
            GiveUnitToPlayer((CardTypeE)unit, slot);
        else if (_drawsCards)
            DrawCard(slot);
    }

    private void EnableUnitSpawn() => _battle.CanPlayCards = true;

    private void DisableUnitSpawn() => _battle.CanPlayCards = false;

    private void ShowEnergyObject() => _screen.Energy.Active = true;

    private void HideEnergyObject() => _screen.Energy.Active = false;

    private void SetStartEnergy(int energy) => _battle.SetEnergy(0, energy);

    private void StartEnergyFilling() => _battle.LessonGivesEnergy = true;

    private static void GiveSpell(int spell) => phSpellCardMover.instance!.spellId = spell;

    /// <summary>The player may drop cards beyond the middle from now on.</summary>
    private void OpenMiddle()
    {
        var zones = _screen.Player0Zones!;
        zones.KeepsGround = true;
        zones.SetLastTaken(1);
    }

    /// <summary>From here on the player fights alone, with cards that come back, and can lose.</summary>
    private void GiveFullControl()
    {
        replenishPlayerCards = true;
        for (int slot = 0; slot < Hand.cardHolder.Count; slot++)
            Hand.cardHolder[slot].Active = _battle.CardOf(0, slot) is not null;
        _battle.LessonSparesGates = false;
        EnableUnitSpawn();
        EnableCameraDrag();
    }

    private void WeakenGate(float hp)
    {
        _battle.SetGateHp(1, Math.Min(hp, _battle.Side(1).GateHp));
        _screen.ShowGates();
    }

    /// <summary>Brings in the hand, the gates' signs and the way out.</summary>
    private void ShowCards() => _screen.ShowInterface();
}
