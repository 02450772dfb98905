using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Market;

/// <summary>Home, the great market, and between them the ship where it is now.</summary>
internal sealed class SeaWay : Widget
{
    private const float End = 92, ShipSize = 84;

    private readonly Icon _ship = new($"{TokenIds.TokenBuyShip}", ShipSize) { AlignX = Align.Start, AlignY = Align.Center };
    private readonly Label _text = new("", Theme.Bright with { Size = 18 })
    {
        AlignX = Align.Center,
        AlignY = Align.End,
        TextAlign = Align.Center,
        Margin = (0, 0, 0, 6),
    };

    public SeaWay()
    {
        IsFlat = true;
        Height = 118;
        Add(new Icon($"{BuildingIds.Headquarters}", End) { AlignX = Align.Start, AlignY = Align.Start, Margin = (14, 4, 0, 0) });
        Add(new Icon($"{TokenIds.TokenTradeBuy}", End) { AlignX = Align.End, AlignY = Align.Start, Margin = (0, 4, 14, 0) });
        Add(new Label(Vars.read_lok("harbour_home"), Theme.Bright with { Size = 15 })
        {
            AlignX = Align.Start,
            AlignY = Align.End,
            Width = End + 28,
            TextAlign = Align.Center,
            Margin = (0, 0, 0, 5),
        });
        Add(new Label(Vars.read_lok("harbour_market"), Theme.Bright with { Size = 15 })
        {
            AlignX = Align.End,
            AlignY = Align.End,
            Width = End + 28,
            TextAlign = Align.Center,
            Margin = (0, 0, 0, 5),
        });
        Add(_ship);
        Add(_text);
    }

    /// <param name="way">0 at home, 1 at the market.</param>
    public void Show(float way, string text)
    {
        _text.Text = text;
        float start = End + 24, room = Size.Width - 2 * start - ShipSize;
        float sailed = start + room * way;
        _ship.Offset = new SKPoint(IsMirrored ? -sailed : sailed, -8);
    }

    protected override bool IsPainted => true;

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        canvas.FillRound(area, 14, Theme.Rgb(0x7FDCE8), Theme.Rgb(0x2C86C4));
        using var line = Engine.Ui.Art.Pen(Theme.White.WithAlpha(150), 3);
        line.PathEffect = SKPathEffect.CreateDash([2, 12], 0);
        canvas.DrawLine(End + 34, area.MidY + 22, area.Right - End - 34, area.MidY + 22, line);
    }
}
