using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Engine.Rendering;

/// <summary>Lets the interface paint onto the window, in the renderer's own OpenGL context.</summary>
public sealed class SkiaScreen : IDisposable
{
    private const uint Rgba8 = 0x8058;

    // Widgets hold their own pictures; this is for letters and what fades. Skia's own limits are reached by an evening of play.
    private const long MostCached = 32 << 20;

    // Pictures of things, unpacked to be painted into widgets.
    private const long MostUnpacked = 16 << 20;

    private readonly Renderer _renderer;
    private SKSurface? _surface;
    private SKSizeI _size;

    public SkiaScreen(Renderer renderer, Func<string, nint> findFunction)
    {
        _renderer = renderer;
        // Skia would call an address that X11 contexts give for functions they do not have.
        var functions = GRGlInterface.CreateOpenGl(name => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : findFunction(name))
            ?? throw new InvalidOperationException("The graphics card lacks functions that the interface needs");
        Context = GRContext.CreateGl(functions);
        Context.SetResourceCacheLimit(MostCached);
        SKGraphics.SetResourceCacheTotalByteLimit(MostUnpacked);
    }

    /// <summary>Skia's side of the OpenGL context.</summary>
    public GRContext Context { get; }

    public void Draw(int width, int height, Action<SKCanvas> paint)
    {
        Context.ResetContext();
        if (_surface is null || _size != new SKSizeI(width, height))
        {
            _surface?.Dispose();
            _size = new(width, height);
            using var window = new GRBackendRenderTarget(width, height, 0, 8, new GRGlFramebufferInfo(0, Rgba8));
            _surface = SKSurface.Create(Context, window, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        }
        paint(_surface.Canvas);
        _surface.Canvas.Flush();
        Context.Flush();
        _renderer.PrepareState();
    }

    /// <summary>Frees what can be made again.</summary>
    public void Rest()
    {
        Context.ResetContext();
        Context.PurgeUnlockedResources(scratchResourcesOnly: false);
        SKGraphics.PurgeResourceCache();
        _renderer.PrepareState();
    }

    /// <summary>What the window shows now.</summary>
    public SKImage Picture()
    {
        Context.ResetContext();
        // Not a snapshot: Skia would hand out the last one again, as it does not see what others draw.
        using var bitmap = new SKBitmap(new SKImageInfo(_size.Width, _size.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        _surface!.ReadPixels(bitmap.Info, bitmap.GetPixels(), bitmap.RowBytes, 0, 0);
        bitmap.SetImmutable();
        _renderer.PrepareState();
        return SKImage.FromBitmap(bitmap);
    }

    public void Dispose()
    {
        UiRoot.DropPictures();
        _surface?.Dispose();
        Context.Dispose();
    }
}
