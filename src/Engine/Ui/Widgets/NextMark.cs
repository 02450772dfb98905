using SkiaSharp;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Ui;

/// <summary>A hopping arrow: a press goes on.</summary>
internal sealed class NextMark : Widget
{
    private const float Hop = 3.5f;

    public NextMark()
    {
        (Width, Height) = (22, 15);
        Motion.Run(this, _ =>
        {
            Offset = new(0, MathF.Abs(MathF.Sin((float)(Time.RealNow % 1 * Math.PI))) * -Hop);
            return true;
        });
    }

    protected override bool IsPainted => true;

    protected override float Bleed => 4;

    protected override void Paint(SKCanvas canvas)
    {
        using var arrow = Art.Shape((2, 2), (20, 2), (11, 13));
        using var line = Art.Pen(Theme.Rgb(0x4A2818), 4);
        using var fill = new SKPaint { Color = Theme.Gold, IsAntialias = true };
        canvas.DrawPath(arrow, line);
        canvas.DrawPath(arrow, fill);
    }
}
