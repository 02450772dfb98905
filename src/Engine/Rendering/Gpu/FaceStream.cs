/*
 * Gathers corners and triangle indices in arrays, then sends them to the graphics card in one go.
 * Describe sets up the layout once for each value in a corner. After that a frame runs Clear,
 * Expect before each mesh, Add and AddFace, Upload, and then Draw for any range of the indices.
 * The arrays outlive Clear, so later frames reuse their room.
 */
using Silk.NET.OpenGL;

namespace Velmor.Engine.Rendering.Gpu;

/// <summary>Faces that are put together anew for each frame.</summary>
internal sealed unsafe class FaceStream<TCorner> where TCorner : unmanaged
{
    private readonly GL _gl;
    private readonly uint _layout;
    private readonly StreamBuffer _cornerBuffer, _indexBuffer;
    private TCorner[] _corners = new TCorner[1024];
    private int[] _indices = new int[1024];

    public FaceStream(GL gl)
    {
        _gl = gl;
        (_layout, _cornerBuffer, _indexBuffer) = (gl.GenVertexArray(), new(gl), new(gl));
        gl.BindVertexArray(_layout);
        // The layout itself keeps the index buffer's binding, so this has to happen while it is
        // bound.
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indexBuffer.Id);
        gl.BindVertexArray(0);
    }

    public int Corners { get; private set; }

    /// <summary>Three for each face.</summary>
    public int Indices { get; private set; }

    /// <param name="place">Where the program expects it.</param>
    /// <param name="offset">Where it begins within a corner, in bytes.</param>
    public void Describe(uint place, int numbers, VertexAttribPointerType type, int offset)
    {
        _gl.BindVertexArray(_layout);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _cornerBuffer.Id);
        // Bytes are scaled, so that 255 reaches the shader as 1; other types arrive with their
        // values unchanged. The stride is the whole corner.
        _gl.VertexAttribPointer(place, numbers, type, type == VertexAttribPointerType.UnsignedByte, (uint)sizeof(TCorner), (void*)offset);
        _gl.EnableVertexAttribArray(place);
        _gl.BindVertexArray(0);
    }

    public void Clear() => (Corners, Indices) = (0, 0);

    /// <summary>Makes room for a mesh, so that adding to it need not look.</summary>
    public void Expect(int corners, int indices)
    {
        // Doubling keeps copies rare, and the larger need wins: with 1000 corners held and 100
        // expected, 1100 exceeds 1024 and the array grows to 2048.
        if (Corners + corners > _corners.Length)
            Array.Resize(ref _corners, Math.Max(Corners + corners, _corners.Length * 2));
        if (Indices + indices > _indices.Length)
            Array.Resize(ref _indices, Math.Max(Indices + indices, _indices.Length * 2));
    }

    /// <summary>Answers its number for the faces.</summary>
    public int Add(in TCorner corner)
    {
        // Nothing grows here: without enough room from Expect, the array throws.
        _corners[Corners] = corner;
        return Corners++;
    }

    /// <summary>
    /// Takes the numbers that Add returned, which count from the last Clear and not from the start
    /// of a mesh.
    /// </summary>
    public void AddFace(int a, int b, int c)
    {
        (_indices[Indices], _indices[Indices + 1], _indices[Indices + 2]) = (a, b, c);
        Indices += 3;
    }

    public void Upload()
    {
        if (Indices == 0)
            return;
        // Binding an index buffer changes the layout that is bound, so ours must be in place
        // before the fill.
        _gl.BindVertexArray(_layout);
        _cornerBuffer.Fill<TCorner>(BufferTargetARB.ArrayBuffer, _corners.AsSpan(0, Corners));
        _indexBuffer.Fill<int>(BufferTargetARB.ElementArrayBuffer, _indices.AsSpan(0, Indices));
    }

    public void Draw(int first, int count)
    {
        if (count == 0)
            return;
        _gl.BindVertexArray(_layout);
        // The first index is counted in indices, but OpenGL wants bytes: 6, the start of the third
        // face, becomes 24.
        _gl.DrawElements(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedInt, (void*)(first * sizeof(int)));
    }
}
