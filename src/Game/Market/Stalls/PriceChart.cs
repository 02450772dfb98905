using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Records;
using Velmor.Rules.Village;

namespace Velmor.Market;

/// <summary>The price of a good on the last days, against that of the long run: who sees the wave can wait for it.</summary>
internal sealed class PriceChart : Widget
{
    private const float Top = 17, Gap = 7;

    /// <summary>Changes below this many percent are the market's breathing.</summary>
    private const int Noticeable = 5;

    private readonly int _usual;
    private int _asked;

    /// <param name="isToBuy">For whoever buys: merchants ask for more than they give, and others may ask for less.</param>
    public PriceChart(MarketItemParse good, bool isToBuy = false)
    {
        (Days, _usual) = (good.days, UsualOf(good));
        if (isToBuy)
        {
            _usual = AskedFor(_usual);
            Days = [.. Days.SkipLast(1).Select(AskedFor), good.price];
        }
        Height = 76;
        Solid = true;
        Tip = string.Format(Vars.read_lok(isToBuy ? "market_chart_asked" : "market_chart"), _usual.Grouped());
    }

    /// <summary>The prices of the last days; today's is the last, and 0 while nobody sells any.</summary>
    public int[] Days { get; }

    /// <summary>The player's own price, as a line across; 0 for none.</summary>
    public int Asked { get => _asked; set => Set(ref _asked, value); }

    protected override bool IsPainted => true;

    protected override float Bleed => 4;

    /// <summary>By how many percent the cheapest piece is dearer than merchants ask for in the long run; 0 for hardly anything.</summary>
    public static int ChangeOf(MarketItemParse good)
    {
        int usual = AskedFor(UsualOf(good));
        int change = good.amount > 0 && usual > 0 ? (int)Math.Round(100.0 * good.price / usual) - 100 : 0;
        return Math.Abs(change) < Noticeable ? 0 : change;
    }

    protected override void Paint(SKCanvas canvas)
    {
        float highest = Math.Max(Days.Append(_usual).Max(), Math.Min(_asked, _usual * 2)) * 1.04f;
        float width = (Size.Width + Gap) / Math.Max(1, Days.Length) - Gap, room = Size.Height - Top;
        Line(_usual, Theme.Brown.WithAlpha(120), 1.6f);
        if (_asked > 0)
            Line(Math.Min(_asked, (int)highest), Theme.Purple, 3);
        for (int day = 0; day < Days.Length; day++)
        {
            int price = Days[day];
            if (price == 0)
                continue;
            bool isToday = day == Days.Length - 1;
            var color = price > _usual ? Theme.Orange : Theme.Green;
            float x = IsMirrored ? Size.Width - day * (width + Gap) - width : day * (width + Gap);
            var bar = new SKRect(x, Size.Height - room * price / highest, x + width, Size.Height);
            canvas.Fill(bar, 5, isToday ? color.Lighter(0.25f) : color.WithAlpha(120), isToday ? color : color.WithAlpha(120));
            canvas.Text(price.Grouped(), bar.MidX, bar.Top - 9, Theme.Heading with
            {
                Size = isToday ? 15 : 12,
                Color = isToday ? Theme.Brown : Theme.SoftBrown,
                Outline = Theme.Cream,
            });
        }

        void Line(int price, SKColor color, float thickness)
        {
            using var pen = Engine.Ui.Art.Pen(color, thickness);
            using var dashes = SKPathEffect.CreateDash([7, 6], 0);
            pen.PathEffect = dashes;
            float y = Size.Height - room * price / highest;
            canvas.DrawLine(0, y, Size.Width, y, pen);
        }
    }

    private static int AskedFor(int worth) => (int)Math.Ceiling(worth * MerchantRules.Margin);

    private static int UsualOf(MarketItemParse good) => ItemHelper.GetItemById(good.id)?.price ?? 0;
}
