using System.Numerics;
using Silk.NET.OpenGL;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Rendering;

/// <summary>
/// Everything behind the figures: scenery and sea. Waves and the shadows of clouds drift slowly, so while the camera rests a
/// frame draws only a part of it anew and copies the others. Without a graphics card that saves half of what a frame costs.
/// </summary>
internal sealed class Backdrop(GL gl) : IDisposable
{
    private const int Parts = 6;

    private readonly PictureTarget _kept = new(gl);
    private (Camera?, Matrix4x4, int) _shown;
    private int _part;

    /// <summary>Brings the backdrop onto the picture.</summary>
    /// <param name="seen">The camera, what it sees, and a number that changes when something that stands still does.</param>
    /// <param name="draw">Draws all of it; only a part may be let through.</param>
    public void Show(RenderTarget picture, (Camera, Matrix4x4, int) seen, Action draw)
    {
        var (width, height) = (picture.Width, picture.Height);
        if (_kept.Resize(width, height))
            _shown = default;
        _kept.Target.Bind();
        int bottom = 0, top = height;
        if (_shown == seen)
        {
            _part = (_part + 1) % Parts;
            (bottom, top) = (height * _part / Parts, height * (_part + 1) / Parts);
        }
        _shown = seen;
        gl.Scissor(0, bottom, (uint)width, (uint)(top - bottom));
        draw();
        _kept.Target.CopyTo(picture.Id, ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit);
        picture.Bind();
    }

    public void Dispose() => _kept.Dispose();
}
