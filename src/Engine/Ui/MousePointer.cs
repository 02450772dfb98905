using SkiaSharp;
using Velmor.Engine.Platform;

namespace Velmor.Engine.Ui;

/// <summary>The game's own mouse pointer: cream on the way, golden over what can be pressed, smaller while it presses.</summary>
internal static class MousePointer
{
    private const int Size = 34;

    /// <summary>Where the tip lies in the picture, from the left and from above.</summary>
    private const float Tip = 4;

    /// <summary>Gives a window pictures as large as its screen wants them.</summary>
    public static void DrawFor(IWindow window)
    {
        foreach (var (shape, color, zoom) in ((PointerShape, SKColor, float)[])
            [(PointerShape.Arrow, Theme.Cream, 1), (PointerShape.Hand, Theme.Gold, 1), (PointerShape.Pressed, Theme.Gold, 0.8f)])
        {
            using var picture = Draw(color, zoom, window.Scale);
            window.SetPicture(shape, picture.Bytes, picture.Width, (int)(Tip * window.Scale));
        }
    }

    public static PointerShape ShapeOver(Widget? hovered, bool isPressing) => hovered switch
    {
        TextInput => PointerShape.Text,
        _ when isPressing => PointerShape.Pressed,
        { Drag: not null } => PointerShape.Hand,
        // What fills the screen and closes at any press is no target to aim at.
        Overlay => PointerShape.Arrow,
        { Clicked: not null } or { TakesFocus: true } => PointerShape.Hand,
        _ => PointerShape.Arrow,
    };

    internal static SKBitmap Draw(SKColor color, float zoom, float scale)
    {
        int size = (int)(Size * scale);
        var bitmap = new SKBitmap(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        canvas.Scale(scale);
        canvas.Translate(Tip, Tip);
        canvas.Scale(zoom);
        using var arrow = Art.Shape((0, 0), (0, 21), (5.6f, 16.4f), (9.4f, 24.6f), (14, 22.4f), (10.2f, 14.6f), (17.4f, 14));
        using var rim = Art.Pen(Theme.Ink, 5);
        using var fill = new SKPaint { Color = color, IsAntialias = true };
        using var soft = Art.Pen(color, 1.6f);
        canvas.DrawPath(arrow, rim);
        canvas.DrawPath(arrow, fill);
        canvas.DrawPath(arrow, soft);
        return bitmap;
    }
}
