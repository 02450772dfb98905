using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>
/// Pictures to paint in memory. Their colours stand in the one order for which Skia has its quick ways; any other makes plain
/// shapes several times slower.
/// </summary>
public static class PaintSurface
{
    public static SKImageInfo Info(int width, int height) => new(width, height, SKColorType.Bgra8888, SKAlphaType.Premul);

    public static SKSurface Create(int width, int height)
        => SKSurface.Create(Info(width, height))
            ?? throw new InvalidOperationException($"No picture of {width} x {height} can be made");
}
