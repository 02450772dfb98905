using System.Numerics;
using Silk.NET.OpenGL;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Rendering;

/// <summary>
/// The sea, kept somewhat larger than what the camera sees. Water is soft and costs more by the pixel than anything else:
/// without a graphics card it is worked out for every fourth one, and only a part of it at a time, as waves are slow.
/// </summary>
internal sealed class SeaPicture(GL gl) : IDisposable
{
    private const float Share = 0.5f, Margin = 0.12f, MostEnlarged = 1.4f;
    private const int Parts = 3;

    private readonly PictureTarget _picture = new(gl);
    private Vector3 _towardsEye;
    private Vector4 _view, _painted;
    private int _part;
    private bool _isNew;

    /// <summary>Paints all of it where the camera has left what is kept.</summary>
    /// <param name="view">Middle and half size of what the camera sees in its plane.</param>
    /// <param name="size">The same in pixels.</param>
    /// <param name="paint">Paints the sea of a part of the plane; not all of it may be let through.</param>
    public void Follow(Vector3 towardsEye, Vector4 view, Vector2 size, Action<Vector4> paint)
    {
        _isNew = _picture.Resize(Enlarged(size.X), Enlarged(size.Y)) || _towardsEye != towardsEye || !IsGoodFor(view);
        (_towardsEye, _view) = (towardsEye, view);
        if (!_isNew)
            return;
        _painted = view with { Z = view.Z * (1 + 2 * Margin), W = view.W * (1 + 2 * Margin) };
        _picture.Target.Bind();
        Paint(paint);
    }

    /// <summary>Lets a part of the waves roll on. The next frame shows it: whoever looks at once has to wait for it.</summary>
    public void RollOn(Action<Vector4> paint)
    {
        if (_isNew)
            return;
        _part = (_part + 1) % Parts;
        int height = _picture.Target.Height, bottom = height * _part / Parts;
        _picture.Target.Bind();
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor(0, bottom, (uint)_picture.Target.Width, (uint)(height * (_part + 1) / Parts - bottom));
        Paint(paint);
        gl.Disable(EnableCap.ScissorTest);
    }

    /// <summary>Lets a program look at the picture.</summary>
    public void Use(ShaderProgram program)
    {
        _picture.Colour.Bind(7);
        gl.ActiveTexture(TextureUnit.Texture0);
        program.Set("sea", 7);
        program.Set("seaView", _painted);
    }

    public void Dispose() => _picture.Dispose();

    private void Paint(Action<Vector4> paint)
    {
        gl.Disable(EnableCap.DepthTest);
        paint(_painted);
        gl.Enable(EnableCap.DepthTest);
    }

    private static int Enlarged(float pixels) => (int)MathF.Ceiling(pixels * Share * (1 + 2 * Margin));

    private bool IsGoodFor(Vector4 view)
    {
        float enlarged = _painted.W / (view.W * (1 + 2 * Margin));
        bool covers = MathF.Abs(view.X - _painted.X) + view.Z <= _painted.Z && MathF.Abs(view.Y - _painted.Y) + view.W <= _painted.W;
        // Once the camera has stopped zooming, the sea is as sharp as ever.
        return covers && enlarged < MostEnlarged && (MathF.Abs(enlarged - 1) < 0.001f || view != _view);
    }
}
