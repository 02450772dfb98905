using SkiaSharp;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Definitions;

namespace Velmor.Fight;

/// <summary>A unit card in the player's hand: dragged onto the field, it brings its unit.</summary>
public sealed class Ph_Card : Overlay
{
    private readonly Card _card;
    private bool _enabled;

    public Ph_Card(int kind, int level, int cost, float width = 98)
    {
        (cardId, energycost) = (kind, cost);
        var type = UnitHelper.GetUnitById(kind)?.typeE ?? UnitTypeE.None;
        _card = new Card($"{kind}", EntityNames.Of(kind), ColorOf(type), width)
        {
            Cost = cost,
            Level = level + 1,
        };
        Add(_card);
        float sign = width * 0.24f;
        Add(new TypeSign(type, sign) { AlignX = Align.End, AlignY = Align.Start, Margin = (0, width * 0.08f, width * 0.08f, 0) });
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
            GameAudio.Play("card_available", 0.6f);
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

    /// <summary>Classes are told apart by the colour of their cards.</summary>
    internal static SKColor ColorOf(UnitTypeE type) => type switch
    {
        UnitTypeE.Bruiser => Theme.Orange,
        UnitTypeE.Tank => Theme.Purple,
        UnitTypeE.Static => Theme.Slate,
        UnitTypeE.Flying => Theme.Teal,
        _ => Theme.Rgb(0x4A86D8),
    };
}
