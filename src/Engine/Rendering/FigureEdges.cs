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

    // In a crowd many things touch the same cells, which are drawn once.
    private const int Cell = 16;

    private readonly ShaderProgram _program = new(gl, "edges.vert", "edges.frag");
    private readonly FlatQuad _quad = new(gl);
    private readonly List<Vector4> _places = [];
    private bool[] _touched = [];
    private GpuTexture? _copy;

    public void Begin() => _places.Clear();

    /// <summary>Looks at a rectangle of the window: left, bottom, right and top in pixels.</summary>
    public void Add(Vector4 place) => _places.Add(place);

    /// <summary>The opacity that a thing has to leave behind.</summary>
    public static float Mark(int number, bool outlined) => (number % Numbers + (outlined ? 0 : Numbers)) / 255f;

    public void Draw(RenderTarget picture)
    {
        if (_places.Count == 0)
            return;
        var (min, max) = (new Vector2(picture.Width, picture.Height), Vector2.Zero);
        foreach (var place in _places)
        {
            min = Vector2.Min(min, new(place.X, place.Y));
            max = Vector2.Max(max, new(place.Z, place.W));
        }
        // Whole cells, and what lies beside them.
        int left = Math.Max(0, (int)min.X - Cell), bottom = Math.Max(0, (int)min.Y - Cell);
        int right = Math.Min(picture.Width, (int)max.X + Cell + 1), top = Math.Min(picture.Height, (int)max.Y + Cell + 1);
        if (right <= left || top <= bottom)
            return;
        if (_copy?.Width != picture.Width || _copy.Height != picture.Height)
        {
            _copy?.Dispose();
            _copy = GpuTexture.Empty(gl, picture.Width, picture.Height);
        }
        _copy.Bind(0);
        gl.CopyTexSubImage2D(TextureTarget.Texture2D, 0, left, bottom, left, bottom, (uint)(right - left), (uint)(top - bottom));

        gl.Disable(EnableCap.DepthTest);
        _program.Use();
        _program.Set("picture", 0);
        _program.Set("size", new Vector3(picture.Width, picture.Height, 0));
        int across = (picture.Width + Cell - 1) / Cell, down = (picture.Height + Cell - 1) / Cell;
        Touch(across, down);
        for (int y = 0; y < down; y++)
        {
            for (int x = 0; x < across; x++)
            {
                int first = x;
                while (x < across && _touched[y * across + x])
                    x++;
                if (x == first)
                    continue;
                // Beyond the picture is nothing to compare with.
                _program.Set("place", Vector4.Clamp(new Vector4(first, y, x, y + 1) * Cell, Vector4.One, new(picture.Width - 1, picture.Height - 1, picture.Width - 1, picture.Height - 1)));
                _quad.Draw();
            }
        }
        gl.Enable(EnableCap.DepthTest);
    }

    public void Dispose() => _copy?.Dispose();

    private void Touch(int across, int down)
    {
        if (_touched.Length != across * down)
            _touched = new bool[across * down];
        Array.Clear(_touched);
        foreach (var place in _places)
        {
            int left = Math.Max(0, (int)place.X / Cell), right = Math.Min(across - 1, (int)place.Z / Cell);
            for (int y = Math.Max(0, (int)place.Y / Cell); y <= Math.Min(down - 1, (int)place.W / Cell) && right >= left; y++)
                Array.Fill(_touched, true, y * across + left, right - left + 1);
        }
    }
}
