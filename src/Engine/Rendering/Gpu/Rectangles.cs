/*
 * Collects rectangles as corner points and sends them all to the card in Draw. The list outlives a
 * draw, so Clear must come before a new set is added, or the old rectangles are drawn again with
 * it.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Velmor.Engine.Rendering.Gpu;

/// <summary>Many rectangles that are drawn with one call.</summary>
internal sealed unsafe class Rectangles
{
    private readonly GL _gl;
    private readonly uint _layout, _buffer;
    private readonly List<Vector2> _corners = [];

    public Rectangles(GL gl)
    {
        _gl = gl;
        (_layout, _buffer) = (gl.GenVertexArray(), gl.GenBuffer());
        gl.BindVertexArray(_layout);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        // Place 6 is where ShaderProgram binds the attribute "corner".
        gl.VertexAttribPointer(6, 2, VertexAttribPointerType.Float, false, (uint)sizeof(Vector2), (void*)0);
        gl.EnableVertexAttribArray(6);
        gl.BindVertexArray(0);
    }

    public void Clear() => _corners.Clear();

    /// <param name="place">Left, bottom, right and top.</param>
    public void Add(Vector4 place)
    {
        var (leftBottom, rightBottom, leftTop, rightTop) =
            (new Vector2(place.X, place.Y), new Vector2(place.Z, place.Y), new Vector2(place.X, place.W), new Vector2(place.Z, place.W));
        // Two triangles, both counterclockwise while right exceeds left and top exceeds bottom.
        // Without an index buffer the diagonal's corners appear twice, which makes six a
        // rectangle.
        _corners.AddRange([leftBottom, rightBottom, leftTop, leftTop, rightBottom, rightTop]);
    }

    public void Draw()
    {
        _gl.BindVertexArray(_layout);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        _gl.BufferData<Vector2>(BufferTargetARB.ArrayBuffer, CollectionsMarshal.AsSpan(_corners), BufferUsageARB.StreamDraw);
        _gl.DrawArrays(PrimitiveType.Triangles, 0, (uint)_corners.Count);
    }
}
