using SkiaSharp;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Rendering;

/// <summary>What lies on a ground. The renderer takes the picture when it first shows it: from then on only the graphics card holds it.</summary>
public sealed class GroundPainting(Func<SKImage> paint)
{
    private readonly Lock _lock = new();
    private Task<MipPicture>? _painted;
    private bool _taken;

    /// <summary>Paints beside the game, unless the renderer has the picture already.</summary>
    public Task Prepare()
    {
        lock (_lock)
            return _taken ? Task.CompletedTask : _painted ??= Task.Run(Paint);
    }

    /// <summary>The picture, which now belongs to the caller. Another renderer has it painted anew.</summary>
    internal MipPicture Take()
    {
        lock (_lock)
        {
            var painted = _painted ?? Task.Run(Paint);
            (_painted, _taken) = (null, true);
            return painted.Result;
        }
    }

    private MipPicture Paint()
    {
        using var image = paint();
        return new MipPicture(image);
    }
}
