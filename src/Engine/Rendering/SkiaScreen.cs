using SkiaSharp;

namespace Velmor.Engine.Rendering;

/// <summary>Lets the interface paint onto the window, in the renderer's own OpenGL context.</summary>
public sealed class SkiaScreen : IDisposable
{
    private const uint Rgba8 = 0x8058;

    private readonly Renderer renderer;
    private SKSurface? surface;
    private SKSizeI size;

    public SkiaScreen(Renderer renderer, Func<string, nint> findFunction)
    {
        this.renderer = renderer;
        // Skia would call an address that X11 contexts give for functions they do not have.
        var functions = GRGlInterface.CreateOpenGl(name => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : findFunction(name))
            ?? throw new InvalidOperationException("The graphics card lacks functions that the interface needs");
        Context = GRContext.CreateGl(functions);
    }

    /// <summary>Skia's side of the OpenGL context.</summary>
    public GRContext Context { get; }

    public void Draw(int width, int height, Action<SKCanvas> paint)
    {
        Context.ResetContext();
        if (surface is null || size != new SKSizeI(width, height))
        {
            surface?.Dispose();
            size = new(width, height);
            using var window = new GRBackendRenderTarget(width, height, 0, 8, new GRGlFramebufferInfo(0, Rgba8));
            surface = SKSurface.Create(Context, window, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        }
        paint(surface.Canvas);
        surface.Canvas.Flush();
        Context.Flush();
        renderer.PrepareState();
    }

    /// <summary>What the window shows now.</summary>
    public SKImage Picture()
    {
        Context.ResetContext();
        // Not a snapshot: Skia would hand out the last one again, as it does not see what others draw.
        using var bitmap = new SKBitmap(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface!.ReadPixels(bitmap.Info, bitmap.GetPixels(), bitmap.RowBytes, 0, 0);
        bitmap.SetImmutable();
        return SKImage.FromBitmap(bitmap);
    }

    public void Dispose()
    {
        surface?.Dispose();
        Context.Dispose();
    }
}
