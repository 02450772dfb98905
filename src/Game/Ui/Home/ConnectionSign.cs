using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Ui;

/// <summary>Tells that the server takes its time. With a cover the player waits with it.</summary>
public sealed class ConnectionSign : Widget
{
    private readonly bool _covers;

    public ConnectionSign(string text, bool covers, bool isLow = false)
    {
        _covers = Solid = covers;
        Active = false;
        Add(new Box(BoxLook.Dark)
        {
            Solid = false,
            AlignX = Align.Center,
            AlignY = covers ? Align.Center : isLow ? Align.End : Align.Start,
            Margin = (0, covers ? 0 : 46, 0, isLow ? 26 : 0),
            Padding = (18, 9),
            Children = { new Row { Gap = 10, Children = { TurningIcon.Create(30), new Label(text, Theme.Bright) } } },
        });
    }

    protected override bool IsPainted => _covers;

    protected override void Paint(SKCanvas canvas) => canvas.Fill(SKRect.Create(Size), 0, Theme.Night.WithAlpha(120));
}
