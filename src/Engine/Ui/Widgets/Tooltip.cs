/*
 * Shows the tip of one widget on a layer of its own and remembers it in s_shown. Show removes the
 * former tip, measures the new one, places it near its owner and fades it in; Hide destroys it.
 * The constructor is private, so tips come only from Show, whose owner must have a Tip.
 */
using SkiaSharp;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Ui;

/// <summary>The small explanation beside a widget; one at a time.</summary>
internal sealed class Tooltip : Widget
{
    private const int LayerOrder = 900;

    /// <summary>What ends this near to the right edge stands in the column there.</summary>
    private const float Column = 24;

    private static Tooltip? s_shown;

    private readonly Widget _owner;

    private Tooltip(Widget owner)
    {
        _owner = owner;
        IsFlat = true;
        MaxWidth = 300;
        Padding = (14, 8, 14, 9);
        Add(new RichLabel(owner.Tip!, Theme.Body with { Color = Theme.White }));
    }

    protected override bool IsPainted => true;

    protected override float Bleed => 12;

    public static void Show(Widget owner)
    {
        // Repeated calls for the same owner leave the tip alone, so it does not fade in anew.
        if (s_shown.Exists() && s_shown._owner == owner)
            return;
        Hide();
        var tip = s_shown = new Tooltip(owner);
        UiRoot.OfOrder(LayerOrder).Add(tip);
        // Desired is needed for the place below, so measuring comes first.
        tip.Measure(UiRoot.ScreenSize);
        var (at, size, screen) = (owner.ScreenBounds, tip.Desired, UiRoot.ScreenSize);
        var above = at.Top - size.Height - 10;
        tip.Pivot = default;
        // Above what stands in a column at the right edge it would cover the neighbour.
        bool isAtEdge = at.Right > screen.Width - Column || at.MidX + size.Width / 2 > screen.Width - 8;
        // At the edge it goes left of the owner if it fits there, otherwise above, or below where
        // above leaves 8 units or less.
        tip.Pin = isAtEdge && at.Left - size.Width - 10 > 8
            ? new(at.Left - size.Width - 10, Math.Clamp(at.MidY - size.Height / 2, 8, MathF.Max(8, screen.Height - size.Height - 8)))
            : new(Math.Clamp(at.MidX - size.Width / 2, 8, MathF.Max(8, screen.Width - size.Width - 8)), above > 8 ? above : at.Bottom + 10);
        tip.FadeTo(0, 0);
        tip.FadeTo(1, 0.12f);
    }

    public static void Hide()
    {
        if (s_shown.Exists())
            s_shown.Destroy();
        s_shown = null;
    }

    /// <summary>
    /// Only drops the reference; unlike Hide it destroys nothing.
    /// </summary>
    public static void Forget() => s_shown = null;

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        canvas.Shadow(area, 10, 6, 120, 3);
        canvas.Fill(area, 10, Theme.Night.WithAlpha(238));
        canvas.Outline(area.Grow(-1), 9, Theme.White.WithAlpha(70), 1.3f);
    }
}
