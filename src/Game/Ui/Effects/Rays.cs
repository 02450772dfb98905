using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Ui;

/// <summary>Light behind something worth having; it turns slowly.</summary>
public sealed class Rays : Widget
{
    private const int Count = 12;

    private readonly SKColor _color;

    public Rays(float size, SKColor color)
    {
        _color = color;
        // It may reach beyond a low window.
        Width = Height = MinWidth = MinHeight = size;
        Motion.Run(this, seconds =>
        {
            Turn = (Turn + seconds * 14) % 360;
            return true;
        });
    }

    protected override bool IsPainted => true;

    protected override float Detail => 0.5f;

    protected override void Paint(SKCanvas canvas)
    {
        var middle = new SKPoint(Size.Width / 2, Size.Height / 2);
        using var shader = SKShader.CreateRadialGradient(middle, Size.Width / 2,
            [_color.WithAlpha(215), _color.WithAlpha(110), _color.WithAlpha(0)], [0, 0.45f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader, IsAntialias = true };
        using var path = new SKPath();
        for (var i = 0; i < Count; i++)
        {
            var from = i * MathF.Tau / Count;
            var to = from + MathF.Tau / Count * 0.5f;
            path.MoveTo(middle);
            path.LineTo(middle.X + MathF.Cos(from) * Size.Width, middle.Y + MathF.Sin(from) * Size.Width);
            path.LineTo(middle.X + MathF.Cos(to) * Size.Width, middle.Y + MathF.Sin(to) * Size.Width);
            path.Close();
        }
        canvas.DrawPath(path, paint);
        using var glow = SKShader.CreateRadialGradient(middle, Size.Width * 0.26f,
            [SKColors.White.WithAlpha(190), _color.WithAlpha(0)], SKShaderTileMode.Clamp);
        using var light = new SKPaint { Shader = glow };
        canvas.DrawCircle(middle, Size.Width * 0.26f, light);
    }
}
