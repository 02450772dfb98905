using System.Numerics;
using Silk.NET.OpenGL;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Rendering;

/// <summary>
/// Smooths the edges of moving things where there is one sample a pixel, and draws dark lines around figures. Each leaves
/// its own number in the picture's opacity, so that edges are where numbers differ. Only the cells of a grid that the
/// things touch are looked at: without a graphics card that costs a small part of what more samples do.
/// </summary>
internal sealed class FigureEdges(GL gl) : IDisposable
{
    // The highest number is that of everything else.
    private const int Numbers = 127;

    private readonly ShaderProgram _smooth = new(gl, "edges.vert", "edges.frag"), _bring = new(gl, "edges.vert", "copy.frag");
    private readonly TouchedCells _cells = new();
    private readonly Rectangles _cover = new(gl);
    private readonly PictureTarget _smoothed = new(gl);
    private readonly List<Vector4> _places = [];

    public void Begin() => _places.Clear();

    /// <summary>Looks at a rectangle of the window: left, bottom, right and top in pixels.</summary>
    public void Add(Vector4 place) => _places.Add(place);

    /// <summary>The opacity that a thing has to leave behind, of 255.</summary>
    public static byte Mark(int number, bool outlined) => (byte)(number % Numbers + (outlined ? 0 : Numbers));

    public void Draw(PictureTarget picture)
    {
        if (_places.Count == 0)
            return;
        var (width, height) = (picture.Target.Width, picture.Target.Height);
        _cover.Clear();
        _cells.Find(_places, new(1, 1, width - 1, height - 1), _cover); // Beyond the picture is nothing to compare with.
        gl.Disable(EnableCap.DepthTest);
        // A plain copy would have the processor wait for all that is still being drawn.
        _smoothed.Resize(width, height);
        Pass(_smooth, picture.Colour, _smoothed.Target);
        Pass(_bring, _smoothed.Colour, picture.Target);
        gl.Enable(EnableCap.DepthTest);
    }

    public void Dispose() => _smoothed.Dispose();

    private void Pass(ShaderProgram program, GpuTexture from, RenderTarget to)
    {
        to.Bind();
        from.Bind(0);
        program.Use();
        program.Set("picture", 0);
        program.Set("size", new Vector3(to.Width, to.Height, 0));
        _cover.Draw();
    }
}
