using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>A unit card in the player's hand: dragged onto the field, it brings its unit.</summary>
public sealed class Ph_Card : Overlay
{
    private readonly Card _card;
    private bool _enabled;

    public Ph_Card(int kind, int level, int cost, float width = TroopCards.Width)
    {
        (cardId, energycost) = (kind, cost);
        _card = TroopCards.Of(kind, width);
        (_card.Cost, _card.Level) = (cost, level + 1);
        Add(_card);
    }

    public int cardId { get; }

    public int energycost { get; }

    /// <summary>The side has the energy that the card costs.</summary>
    public bool card_enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value)
                return;
            _enabled = value;
            if (!value || !ActiveInTree)
                return;
            _card.Bounce(0.07f);
        }
    }

    /// <summary>Shades the part of the cost that is still missing.</summary>
    /// <param name="timer">Seconds gathered towards the next point.</param>
    public void ShowEnergy(int energy, float timer)
    {
        _card.Cover = energy >= energycost || energycost <= 0 ? 0 : MissingShare(energy, timer, energycost);
        card_enabled = energy >= energycost;
    }

    public static float MissingShare(int energy, float timer, int cost) =>
        Math.Clamp(1 - (timer / Vars.IncreaseEnergyTime + energy) / cost, 0, 1);
}
