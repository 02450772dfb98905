using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;

namespace Velmor.Market;

/// <summary>A bay of the stall: a heap that grows with the pieces and a paper tag with the price, or a chalk outline that waits for goods.</summary>
internal sealed class StallBay : Widget
{
    public const float BayHeight = 96;

    private const float Paper = 25;

    private static readonly (float X, float Y, float Size)[] s_heap = [(0, 10, 54), (-21, 0, 46), (21, 0, 46)];

    public StallBay(MarketItems? listing)
    {
        Listing = listing;
        IsFlat = Solid = true;
        if (listing is null)
        {
            Name = "Empty bay";
            return;
        }
        Name = $"Bay {listing.id}";
        Tip = EntityNames.Of(listing.item.id);
        // The hindmost first.
        foreach (var (x, y, size) in s_heap.Take(listing.item.amount switch { 1 => 1, < 10 => 2, _ => 3 }).Reverse())
            Add(new Icon($"{listing.item.id}", size) { AlignX = Align.Center, AlignY = Align.Start, Margin = (0, 4), Offset = new(x, y) });
        Add(new Label($"x{listing.item.amount.Grouped()}", Theme.Bright with { Size = 15 })
        {
            AlignX = Align.End,
            AlignY = Align.End,
            Margin = (0, 0, 7, Paper + 1),
        });
        Add(new Row
        {
            Gap = 2,
            Pack = Align.Center,
            AlignX = Align.Center,
            AlignY = Align.End,
            Height = Paper,
            Children =
            {
                new Icon($"{EntityIds.Gold}", 21),
                new Label(listing.item.price.Grouped(), Theme.Heading with { Size = 15.5f }) { AlignY = Align.Center },
            },
        });
    }

    public MarketItems? Listing { get; }

    public bool IsChosen { get; set => Set(ref field, value); }

    protected override bool IsPainted => true;

    protected override float Bleed => 7;

    protected override void StateChanged() => Zoom = IsPressed ? 0.95f : 1;

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        if (IsChosen)
            canvas.Chosen(area, 11);
        else
            canvas.Fill(area.Grow(2.5f), 12, Theme.Rgb(0x5E3219));
        if (Listing is null)
        {
            canvas.Fill(area, 10, Theme.Rgb(0x8A5A34));
            using var chalk = Engine.Ui.Art.Pen(Theme.Cream.WithAlpha(150), 2.5f);
            using var dashes = SKPathEffect.CreateDash([8, 7], 0);
            chalk.PathEffect = dashes;
            canvas.DrawRoundRect(area.Grow(-9), 8, 8, chalk);
            return;
        }
        canvas.FillRound(area, 10, Theme.Cream, Theme.Sand);
        canvas.Fill(new SKRect(8, area.Bottom - Paper, area.Right - 8, area.Bottom - 3), 6, Theme.White);
    }
}
