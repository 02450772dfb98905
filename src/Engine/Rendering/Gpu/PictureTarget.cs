using Silk.NET.OpenGL;

namespace Velmor.Engine.Rendering.Gpu;

/// <summary>Somewhere to draw to that can be sampled afterwards; follows the size of what it is for.</summary>
internal sealed class PictureTarget(GL gl) : IDisposable
{
    private RenderTarget? _target;

    public GpuTexture Colour { get; private set; } = null!;

    public GpuTexture Depth { get; private set; } = null!;

    public RenderTarget Target => _target!;

    /// <summary>Makes it anew if the size has changed, and then says so: nothing is drawn on it yet.</summary>
    public bool Resize(int width, int height)
    {
        if (_target?.Width == width && _target.Height == height)
            return false;
        Dispose();
        (Colour, Depth) = (GpuTexture.Empty(gl, width, height), GpuTexture.Depth(gl, width, height, comparing: false));
        _target = new RenderTarget(gl, Colour, Depth);
        return true;
    }

    public void Dispose()
    {
        if (_target is null)
            return;
        _target.Dispose();
        Colour.Dispose();
        Depth.Dispose();
        _target = null;
    }
}
