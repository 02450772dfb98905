using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Ui;

/// <summary>One star of a result, earned or missed.</summary>
public sealed class StarSign : Widget
{
    private readonly bool _isEarned;

    public StarSign(float size, bool isEarned)
    {
        _isEarned = isEarned;
        Width = Height = size;
    }

    protected override bool IsPainted => true;

    protected override float Bleed => 8;

    protected override void Paint(SKCanvas canvas)
    {
        // Small ones would drown in their outline.
        float scale = MathF.Min(1, Size.Width / 60);
        var corners = new (float, float)[10];
        for (var i = 0; i < corners.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 5);
            var radius = Size.Width * (i % 2 == 0 ? 0.5f : 0.25f);
            corners[i] = (Size.Width / 2 + sin * radius, Size.Height / 2 - cos * radius);
        }
        using var star = Engine.Ui.Art.Shape(corners);
        using var line = Engine.Ui.Art.Pen(Theme.Shade, 9 * scale);
        using var rim = Engine.Ui.Art.Pen(_isEarned ? Theme.Rgb(0xFFF2B0) : Theme.SoftBrown, 2.5f * scale);
        using var shader = SKShader.CreateLinearGradient(default, new(0, Size.Height),
            _isEarned ? [Theme.Rgb(0xFFF08A), Theme.Gold, Theme.Rgb(0xE07A18)] : [Theme.Sand.Darker(0.75f), Theme.Sand.Darker(0.6f)], SKShaderTileMode.Clamp);
        using var fill = new SKPaint { Shader = shader, IsAntialias = true };
        canvas.DrawPath(star, line);
        canvas.DrawPath(star, fill);
        canvas.DrawPath(star, rim);
    }
}
