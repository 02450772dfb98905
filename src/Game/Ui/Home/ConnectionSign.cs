using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Ui;

/// <summary>Tells that the server takes its time. With a cover the player waits with it.</summary>
public sealed class ConnectionSign : Widget
{
    private readonly bool _covers;

    public ConnectionSign(string text, bool covers)
    {
        _covers = Solid = covers;
        Active = false;
        var turning = new Icon("refresh", 30) { Width = 30 };
        Motion.Run(turning, seconds =>
        {
            turning.Turn = (turning.Turn + seconds * 240) % 360;
            return true;
        });
        Add(new Box(BoxLook.Dark)
        {
            Solid = false,
            AlignX = Align.Center,
            AlignY = covers ? Align.Center : Align.Start,
            Margin = (0, covers ? 0 : 92, 0, 0),
            Padding = (18, 9),
            Children = { new Row { Gap = 10, Children = { turning, new Label(text, Theme.Bright) } } },
        });
    }

    protected override bool IsPainted => _covers;

    protected override void Paint(SKCanvas canvas) => canvas.Fill(SKRect.Create(Size), 0, Theme.Night.WithAlpha(120));
}
