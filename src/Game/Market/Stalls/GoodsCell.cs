using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Ui;

namespace Velmor.Market;

/// <summary>A good in the catalogue: what the cheapest piece costs, how many there are, and whether this is a good day for it.</summary>
public sealed class GoodsCell : Widget
{
    public const float CellHeight = 130;

    private const float Foot = 56;

    private readonly Icon _picture = new("", CellHeight - Foot - 6) { AlignX = Align.Center, AlignY = Align.Start, Margin = (0, 4, 0, 0) };
    private readonly Label _name = new("", Theme.Body with { Size = 12.5f }) { TextAlign = Align.Center, AlignY = Align.Center, MaxLines = 2 };
    private readonly Label _amount = new("", Theme.Bright with { Size = 14 }) { AlignX = Align.End, AlignY = Align.End, Margin = (0, 0, 8, Foot) };
    private readonly Icon _coin = new($"{EntityIds.Gold}", 22);
    private readonly Label _price = new("", Theme.Heading with { Size = 16 }) { AlignY = Align.Center };
    private SKColor _color;
    private bool _isChosen;
    private int _change;

    public GoodsCell()
    {
        IsFlat = Solid = true;
        Padding = (5, 2, 5, 3);
        Add(_picture);
        Add(new Overlay { AlignY = Align.End, Height = Foot - 20, Margin = (0, 0, 0, 19), Children = { _name } });
        Add(_amount);
        Add(new Row { Gap = 2, Pack = Align.Center, AlignX = Align.Center, AlignY = Align.End, Height = 22, Children = { _coin, _price } });
    }

    protected override bool IsPainted => true;

    protected override float Bleed => 7;

    public static string NameOf(MarketItemParse good) => $"Good {good.id}";

    public void Show(MarketItemParse good, bool isChosen)
    {
        Name = NameOf(good);
        _picture.Key = $"{good.id}";
        _name.Text = EntityNames.Of(good.id);
        _amount.Text = good.amount > 0 ? $"x{good.amount.Grouped()}" : "";
        _picture.Opacity = good.amount > 0 ? 1 : 0.45f;
        _coin.Active = good.amount > 0;
        _price.Text = good.amount > 0 ? good.price.Grouped() : Vars.read_lok("market_none");
        (_color, _isChosen, _change) = (Tiles.ColorOf(good.id), isChosen, PriceChart.ChangeOf(good));
        Invalidate();
    }

    protected override void StateChanged() => Zoom = IsPressed ? 0.95f : 1;

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        if (_isChosen)
            canvas.Chosen(area, 13);
        canvas.Sheet(area);
        canvas.FillRound(new SKRect(5, 5, area.Right - 5, area.Bottom - Foot + 1), 10, _color.Lighter(0.65f), _color);
    }

    protected override void PaintOver(SKCanvas canvas)
    {
        if (_change == 0)
            return;
        var plate = SKRect.Create(IsMirrored ? Size.Width - 51 : 3, 2, 48, 20);
        var color = _change < 0 ? Theme.Green : Theme.Orange;
        canvas.Fill(plate.Grow(1.5f), 10, color.Darker(0.45f));
        canvas.Fill(plate, 9, color);
        canvas.Text($"{_change:+0;-0}%", plate.MidX, plate.MidY, new TextLook(13, Theme.White, color.Darker(0.45f)));
    }
}
