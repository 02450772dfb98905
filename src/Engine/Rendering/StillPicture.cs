using System.Numerics;
using Silk.NET.OpenGL;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Rendering;

/// <summary>
/// All that stands still, the sea included, as a camera at rest sees it. The window's picture stays from frame to frame, and
/// only what was drawn over is brought back from here. A strip is made anew in each frame, as water and the shadows of
/// clouds are slow.
/// </summary>
internal sealed class StillPicture(GL gl) : IDisposable
{
    private const int Strips = 6;

    private readonly PictureTarget _picture = new(gl);
    private readonly ShaderProgram _bring = new(gl, "edges.vert", "still.frag");
    private readonly TouchedCells _cells = new();
    private readonly Rectangles _cover = new(gl);
    private List<Vector4> _drawnOver = [], _drawnNow = [];
    private int _strips;
    private bool _rests;

    public void Begin()
    {
        (_drawnOver, _drawnNow) = (_drawnNow, _drawnOver);
        _drawnNow.Clear();
    }

    /// <summary>Remembers what the next frame has to bring back: left, bottom, right and top in pixels.</summary>
    public void DrawnOver(Vector4 place) => _drawnNow.Add(place);

    /// <summary>The window's picture has become another.</summary>
    public void Forget() => (_strips, _rests) = (0, false);

    /// <summary>Readies the window's picture for what moves.</summary>
    /// <param name="looksAlike">Whether the camera sees the same as in the last frame.</param>
    /// <param name="draw">Draws everything that stands still onto what is bound.</param>
    public void Show(RenderTarget window, bool looksAlike, Action draw)
    {
        bool isNew = _picture.Resize(window.Width, window.Height);
        _rests = looksAlike && !isNew;
        if (!_rests)
            _strips = 0;
        window.Bind();
        if (isNew)
            _drawnOver.Add(PlaceOf(0)); // A program takes its time when it first runs, and a first frame is slow anyway.
        if (_strips >= Strips || isNew)
            BringBack(window);
        if (_strips >= Strips)
            return;
        gl.Clear(ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit);
        draw();
    }

    /// <summary>Draws another strip for the next frame.</summary>
    public void Renew(Action draw)
    {
        if (!_rests)
            return;
        var place = PlaceOf(_strips++ % Strips);
        _picture.Target.Bind();
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor(0, (int)place.Y, (uint)place.Z, (uint)(place.W - place.Y));
        draw();
        gl.Disable(EnableCap.ScissorTest);
        DrawnOver(place);
    }

    public void Dispose() => _picture.Dispose();

    private Vector4 PlaceOf(int strip)
    {
        int height = _picture.Target.Height;
        return new(0, height * strip / Strips, _picture.Target.Width, height * (strip + 1) / Strips);
    }

    private void BringBack(RenderTarget window)
    {
        _cover.Clear();
        _cells.Find(_drawnOver, new(0, 0, window.Width, window.Height), _cover);
        _picture.Colour.Bind(5);
        _picture.Depth.Bind(6);
        _bring.Use();
        _bring.Set("picture", 5);
        _bring.Set("depth", 6);
        _bring.Set("size", new Vector3(window.Width, window.Height, 0));
        // Shadows leave their mark in the stencil.
        gl.Enable(EnableCap.StencilTest);
        gl.StencilFunc(StencilFunction.Always, 0, 0xFF);
        gl.StencilOp(StencilOp.Replace, StencilOp.Replace, StencilOp.Replace);
        gl.DepthFunc(DepthFunction.Always);
        _cover.Draw();
        gl.DepthFunc(DepthFunction.Lequal);
        gl.Disable(EnableCap.StencilTest);
        gl.ActiveTexture(TextureUnit.Texture0);
    }
}
