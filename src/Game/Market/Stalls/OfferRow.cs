using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;

namespace Velmor.Market;

/// <summary>Somebody's offer, to be chosen.</summary>
internal sealed class OfferRow : Row
{
    private readonly Label _pieces = new("", Theme.Heading with { Size = 15 }) { Grow = 1, AlignY = Align.Center };
    private int _taken = -1;

    public OfferRow(MarketItems offer)
    {
        Offer = offer;
        (Name, Height, Gap, Padding, Solid) = ($"Offer {offer.id}", 30, 3, (10, 0, 10, 0), true);
        Add(_pieces);
        Add(new Icon($"{EntityIds.Gold}", 24));
        Add(new Label(offer.item.price.Grouped(), Theme.Heading with { Size = 16 }) { AlignY = Align.Center });
        Taken = 0;
    }

    public MarketItems Offer { get; }

    /// <summary>Pieces that the player is about to buy of it.</summary>
    public int Taken
    {
        set
        {
            if (_taken == value)
                return;
            _taken = value;
            _pieces.Text = value > 0 ? $"{value.Grouped()} / {Offer.item.amount.Grouped()}" : $"x{Offer.item.amount.Grouped()}";
            Invalidate();
        }
    }

    protected override bool IsPainted => true;

    protected override float Bleed => 3;

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        canvas.Fill(area, 9, _taken > 0 ? Theme.Rgb(0xFFE08A) : Theme.Cream.WithAlpha(200));
        if (_taken > 0)
            canvas.Outline(area, 9, Theme.Orange, 2);
    }
}
