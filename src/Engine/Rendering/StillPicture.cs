using System.Numerics;
using Silk.NET.OpenGL;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Rendering;

/// <summary>
/// All that stands still, the sea included, as a camera at rest sees it. The window's picture stays from frame to frame, and
/// only what was drawn over is brought back from here. A strip is made anew in every other frame, as water and the
/// shadows of clouds are slow.
/// </summary>
internal sealed class StillPicture(GL gl) : IDisposable
{
    private const int Strips = 3;

    private readonly PictureTarget _picture = new(gl);
    private readonly ShaderProgram _bringColour = new(gl, "edges.vert", "copy.frag"), _bringDepth = new(gl, "edges.vert", "distance.frag");
    private readonly TouchedCells _cells = new();
    private readonly Rectangles _cover = new(gl);

    // Figures leave their depth, too; shadows, clouds and lights do not.
    private List<Vector4> _drawnOver = [], _drawnNow = [], _solidOver = [], _solidNow = [];
    private int _strips;
    private bool _rests;

    public void Begin()
    {
        (_drawnOver, _drawnNow, _solidOver, _solidNow) = (_drawnNow, _drawnOver, _solidNow, _solidOver);
        _drawnNow.Clear();
        _solidNow.Clear();
    }

    /// <summary>Remembers what the next frame has to bring back: left, bottom, right and top in pixels.</summary>
    public void DrawnOver(Vector4 place) => _drawnNow.Add(place);

    /// <summary>The same for a figure, which leaves its depth there, too.</summary>
    public void StoodAt(Vector4 place)
    {
        _solidNow.Add(place);
        DrawnOver(place);
    }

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
        {
            // A program takes its time when it first runs, and a first frame is slow anyway.
            _drawnOver.Add(PlaceOf(0));
            _solidOver.Add(PlaceOf(0));
        }
        if (_strips >= Strips || isNew)
            BringBack(window);
        if (_strips >= Strips)
            return;
        gl.ClearColor(0, 0, 0, 0);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit);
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
        gl.Disable(EnableCap.DepthTest);
        BringBack(window, _drawnOver, _picture.Colour, _bringColour);
        gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(DepthFunction.Always);
        gl.ColorMask(false, false, false, false);
        BringBack(window, _solidOver, _picture.Depth, _bringDepth);
        gl.ColorMask(true, true, true, true);
        gl.DepthFunc(DepthFunction.Lequal);
    }

    private void BringBack(RenderTarget window, List<Vector4> places, GpuTexture picture, ShaderProgram program)
    {
        _cover.Clear();
        _cells.Find(places, new(0, 0, window.Width, window.Height), _cover);
        picture.Bind(0);
        program.Use();
        program.Set("picture", 0);
        program.Set("size", new Vector3(window.Width, window.Height, 0));
        _cover.Draw();
    }
}
