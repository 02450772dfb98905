using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Ui;

/// <summary>Tells that the server takes its time. With a cover the player waits with it.</summary>
public sealed class ConnectionSign : Widget
{
    /// <summary>Over the home screen's buttons and what a helper says.</summary>
    private const float AboveButtons = 160, BelowWindows = 6;

    /// <summary>Beside the column of buttons at the edge, and below the counters.</summary>
    private static readonly Edges s_besideButtons = (0, 72, 72, 0);

    /// <summary>Higher up it leaves the close button of an open window free.</summary>
    private static readonly Edges s_inCorner = (0, 14, 14, 0);

    private readonly bool _covers;

    public ConnectionSign(string text, bool covers, bool isLow = false)
    {
        _covers = Solid = covers;
        Active = false;
        bool isAside = !covers && !isLow;
        var label = new Label(text, Theme.Bright) { AlignY = Align.Center };
        var box = new Box(BoxLook.Dark)
        {
            Solid = false,
            AlignX = isAside ? Align.End : Align.Center,
            AlignY = covers ? Align.Center : isLow ? Align.End : Align.Start,
            Margin = isAside ? s_besideButtons : (0, 0, 0, isLow ? AboveButtons : 0),
            Padding = isAside ? (9, 7) : (18, 9),
            Children = { new Row { Gap = 10, Children = { TurningIcon.Create(30), label } } },
        };
        Add(box);
        if (isLow)
        {
            // Below an open window, whose buttons it would cover.
            Motion.Run(box, _ =>
            {
                box.Margin = (0, 0, 0, Modals.Count == 0 ? AboveButtons : BelowWindows);
                return true;
            });
        }
        if (!isAside)
            return;
        // Beside an open window there is room for the icon, which says enough.
        (label.Wraps, label.MaxWidth) = (true, 180);
        Motion.Run(box, _ =>
        {
            label.Active = Modals.Count == 0;
            box.Margin = label.Active ? s_besideButtons : s_inCorner;
            return true;
        });
    }

    protected override bool IsPainted => _covers;

    protected override void Paint(SKCanvas canvas) => canvas.Fill(SKRect.Create(Size), 0, Theme.Night.WithAlpha(120));
}
