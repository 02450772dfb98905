/*
 * Gathers textured quads in an array and sends them to OpenGL in one indexed draw. Begin sets the
 * camera and the program; Facing, Flat and Line then turn their arguments into a middle, two half
 * axes and a piece of the shape atlas, which Quad writes as four corners. Flush uploads and draws
 * what has gathered, reports the places if somebody listens, and empties the array. The program
 * must stay in use from Begin to the last Flush, as a full array is also drawn midway.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;
using SkiaSharp;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Gpu;
using Velmor.Engine.Ui;

namespace Velmor.Engine.Rendering;

/// <summary>Collects flat things and draws them with few calls. Colours are multiplied with their opacity, so light can be added in the same call.</summary>
internal sealed unsafe class SpriteBatch
{
    /// <summary>
    /// Quads in one draw: 4096 of them take 16384 corners and 24576 indices.
    /// </summary>
    private const int Most = 4096;

    // A quarter of the atlas for each shape.
    private const int ShapeSize = 128;

    /// <summary>
    /// The fields must keep this order without gaps: 12 bytes of place, 8 of texture and 4 of
    /// colour, as the constructor's offsets 0, 12 and 20 rely on it.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private record struct Corner(Vector3 Place, Vector2 Texture, uint Colour);

    private readonly GL _gl;
    private readonly ShaderProgram _program;
    private readonly GpuTexture _shapes;
    private readonly Corner[] _corners = new Corner[Most * 4];
    private readonly uint _layout, _buffer;
    /// <summary>
    /// Counts corners, not quads, and is a multiple of four between calls.
    /// </summary>
    private int _count;
    private Vector3 _right, _up, _towardsEye;
    private Action<Vector4>? _drawn;

    public SpriteBatch(GL gl)
    {
        _gl = gl;
        _program = new ShaderProgram(gl, "sprite.vert", "sprite.frag");
        _shapes = PaintShapes();
        _layout = gl.GenVertexArray();
        gl.BindVertexArray(_layout);
        _buffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        uint size = (uint)sizeof(Corner);
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, size, (void*)0);
        gl.VertexAttribPointer(5, 2, VertexAttribPointerType.Float, false, size, (void*)12);
        gl.VertexAttribPointer(3, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)20);
        foreach (uint place in new uint[] { 0, 3, 5 })
            gl.EnableVertexAttribArray(place);

        // The two triangles of a quad share its first and third corner: quad 1 gives 4, 5, 6 and
        // 4, 6, 7. This pattern never changes, so it is uploaded only once.
        int[] indices = new int[Most * 6];
        for (int i = 0; i < Most; i++)
            ((ReadOnlySpan<int>)[i * 4, i * 4 + 1, i * 4 + 2, i * 4, i * 4 + 2, i * 4 + 3]).CopyTo(indices.AsSpan(i * 6));
        // The vertex array remembers this binding, so Flush need not bind the indices again; it
        // has to be made before the vertex array is let go below.
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, gl.GenBuffer());
        gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, indices, BufferUsageARB.StaticDraw);
        gl.BindVertexArray(0);
    }

    /// <param name="drawn">Hears the place of each thing in the camera's plane: its middle and half size.</param>
    public void Begin(in Matrix4x4 viewProjection, Vector3 right, Vector3 up, Vector3 towardsEye, Action<Vector4>? drawn)
    {
        (_right, _up, _towardsEye, _drawn) = (right, up, towardsEye, drawn);
        _program.Use();
        _program.Set("viewProjection", viewProjection);
        _program.Set("picture", 0);
    }

    public void Facing(SpriteShape shape, Vector3 place, float radius, float angle, Rgb colour, float opacity, bool additive = false)
    {
        var (x, y, size) = Source(shape);
        FacingQuad(place, new(radius), angle, x, y, size, Packed(colour, opacity, additive));
    }

    public void Flat(SpriteShape shape, Vector3 place, float radius, Rgb colour, float opacity, bool additive = false)
    {
        var (x, y, size) = Source(shape);
        Quad(place + new Vector3(0, 0.05f, 0), new(radius, 0, 0), new(0, 0, -radius), x, y, size, Packed(colour, opacity, additive));
    }

    /// <summary>
    /// The width runs across both the line and the view direction, so it shows in full however the
    /// line slants. A line that points at the eye or has no length gives no such direction and is
    /// left out.
    /// </summary>
    public void Line(Vector3 from, Vector3 to, float width, Rgb colour, float opacity)
    {
        var along = to - from;
        var across = Vector3.Cross(along, _towardsEye);
        if (across.LengthSquared() < 1e-10f)
            return;
        var (x, y, size) = Source(SpriteShape.Disc);
        // The middle of the disc is plain.
        Quad((from + to) / 2 + _towardsEye * 0.05f, along / 2, Vector3.Normalize(across) * width / 2,
            x + size * 0.45f, y + size * 0.45f, size * 0.1f, Packed(colour, opacity, false));
    }

    public void Flush()
    {
        if (_count == 0)
            return;
        _shapes.Bind(0);
        _gl.BindVertexArray(_layout);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        _gl.BufferData<Corner>(BufferTargetARB.ArrayBuffer, _corners.AsSpan(0, _count), BufferUsageARB.StreamDraw);
        _gl.DrawElements(PrimitiveType.Triangles, (uint)_count / 4 * 6, DrawElementsType.UnsignedInt, null);
        // The corners are read once more here, so the count may be cleared only afterwards.
        for (int first = 0; first < _count && _drawn is not null; first += 4)
            _drawn(InPlane(_corners.AsSpan(first, 4)));
        _count = 0;
    }

    /// <summary>
    /// Encloses a quad by projecting its corners onto the camera's axes. A square of half size 1,
    /// turned by 45 degrees in the view plane, thus reports about 1.41 both ways.
    /// </summary>
    private Vector4 InPlane(ReadOnlySpan<Corner> corners)
    {
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var corner in corners)
        {
            var place = new Vector2(Vector3.Dot(corner.Place, _right), Vector3.Dot(corner.Place, _up));
            (min, max) = (Vector2.Min(min, place), Vector2.Max(max, place));
        }
        return new((min + max) / 2, (max.X - min.X) / 2, (max.Y - min.Y) / 2);
    }

    private void FacingQuad(Vector3 place, Vector2 halfSize, float angle, float x, float y, float size, uint colour)
    {
        var (sin, cos) = MathF.SinCos(angle);
        // Nearer by its own size, so that it does not sink into the ground; without perspective nobody sees that.
        Quad(place + _towardsEye * MathF.Max(halfSize.X, halfSize.Y) * 0.8f,
            (_right * cos + _up * sin) * halfSize.X, (_up * cos - _right * sin) * halfSize.Y, x, y, size, colour);
    }

    /// <summary>
    /// Takes half axes, not full ones. The array's length is a multiple of four, so testing for an
    /// exactly full one before writing leaves room for all four corners.
    /// </summary>
    private void Quad(Vector3 middle, Vector3 right, Vector3 up, float x, float y, float size, uint colour)
    {
        if (_count == _corners.Length)
            Flush();
        _corners[_count++] = new(middle - right + up, new(x, y), colour);
        _corners[_count++] = new(middle - right - up, new(x, y + size), colour);
        _corners[_count++] = new(middle + right - up, new(x + size, y + size), colour);
        _corners[_count++] = new(middle + right + up, new(x + size, y), colour);
    }

    /// <summary>
    /// Scales the colour by the opacity and puts alpha in the top byte. Opacity 0.5 gives alpha
    /// 128, while additive things get 0, so that blending of premultiplied colours takes nothing
    /// from what lies behind.
    /// </summary>
    private static uint Packed(Rgb colour, float opacity, bool additive)
    {
        opacity = Math.Clamp(opacity, 0, 1);
        return ((colour * opacity).Packed & 0xFFFFFF) | (additive ? 0 : (uint)(opacity * 255 + 0.5f) << 24);
    }

    /// <summary>
    /// Finds a shape's quarter from its number, two to a row: 3 gives (0.5, 0.5). Numbers beyond 3
    /// would fall outside the atlas.
    /// </summary>
    private static (float X, float Y, float Size) Source(SpriteShape shape) => ((int)shape % 2 * 0.5f, (int)shape / 2 * 0.5f, 0.5f);

    private GpuTexture PaintShapes()
    {
        using var surface = PaintSurface.Create(ShapeSize * 2, ShapeSize * 2);
        foreach (var shape in Enum.GetValues<SpriteShape>())
        {
            var (x, y, _) = Source(shape);
            surface.Canvas.Save();
            // Source measures in parts of the whole atlas, so 0.5 becomes 192 pixels, the middle
            // of the second quarter; PaintShape draws around that point.
            surface.Canvas.Translate((x * 2 + 0.5f) * ShapeSize, (y * 2 + 0.5f) * ShapeSize);
            PaintShape(surface.Canvas, shape);
            surface.Canvas.Restore();
        }
        using var image = surface.Snapshot();
        var shapes = GpuTexture.From(_gl, image);
        shapes.TakeNearestSize();
        return shapes;
    }

    private static void PaintShape(SKCanvas canvas, SpriteShape shape)
    {
        const float Radius = ShapeSize / 2 - 2;
        using var white = new SKPaint { Color = SKColors.White, IsAntialias = true };
        switch (shape)
        {
            case SpriteShape.Glow:
                // Falls faster than a straight line would: halfway out alpha is 73, not 127, and
                // at the rim it is 0.
                SKColor[] fading = [.. Enumerable.Range(0, 9).Select(i => SKColors.White.WithAlpha((byte)(255 * MathF.Pow(1 - i / 8f, 1.8f))))];
                white.Shader = SKShader.CreateRadialGradient(SKPoint.Empty, Radius, fading, SKShaderTileMode.Clamp);
                canvas.DrawCircle(0, 0, Radius, white);
                break;
            case SpriteShape.Puff:
                white.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 3);
                foreach (var (x, y, radius) in new[] { (0f, 0f, 40f), (-24, 6, 26), (24, 8, 26), (-6, -24, 26), (16, -16, 24) })
                    canvas.DrawCircle(x, y, radius, white);
                using (var shade = new SKPaint
                {
                    Color = new(0x90, 0x90, 0xA8, 120),
                    IsAntialias = true,
                    MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 8),
                })
                    canvas.DrawOval(2, 28, 36, 14, shade);
                break;
            case SpriteShape.Ring:
                white.IsStroke = true;
                white.StrokeWidth = 6;
                canvas.DrawCircle(0, 0, Radius - 4, white);
                // Before its blur this second stroke covers 40 to 58 pixels from the middle, a
                // soft inner edge to the sharp one's 55 to 61.
                white.StrokeWidth = 18;
                white.Color = SKColors.White.WithAlpha(90);
                white.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4);
                canvas.DrawCircle(0, 0, Radius - 13, white);
                break;
            case SpriteShape.Disc:
                canvas.DrawCircle(0, 0, Radius, white);
                break;
        }
    }
}
