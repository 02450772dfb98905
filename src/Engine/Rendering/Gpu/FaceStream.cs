using Silk.NET.OpenGL;

namespace Velmor.Engine.Rendering.Gpu;

/// <summary>Faces that are put together anew for each frame.</summary>
internal sealed unsafe class FaceStream<TCorner> where TCorner : unmanaged
{
    private readonly GL _gl;
    private readonly uint _layout, _cornerBuffer, _indexBuffer;
    private TCorner[] _corners = new TCorner[1024];
    private int[] _indices = new int[1024];
    private int _cornersHeld, _indicesHeld;

    public FaceStream(GL gl)
    {
        _gl = gl;
        (_layout, _cornerBuffer, _indexBuffer) = (gl.GenVertexArray(), gl.GenBuffer(), gl.GenBuffer());
        gl.BindVertexArray(_layout);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indexBuffer);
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
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _cornerBuffer);
        _gl.VertexAttribPointer(place, numbers, type, type == VertexAttribPointerType.UnsignedByte, (uint)sizeof(TCorner), (void*)offset);
        _gl.EnableVertexAttribArray(place);
        _gl.BindVertexArray(0);
    }

    public void Clear() => (Corners, Indices) = (0, 0);

    /// <summary>Makes room for a mesh, so that adding to it need not look.</summary>
    public void Expect(int corners, int indices)
    {
        if (Corners + corners > _corners.Length)
            Array.Resize(ref _corners, Math.Max(Corners + corners, _corners.Length * 2));
        if (Indices + indices > _indices.Length)
            Array.Resize(ref _indices, Math.Max(Indices + indices, _indices.Length * 2));
    }

    /// <summary>Answers its number for the faces.</summary>
    public int Add(in TCorner corner)
    {
        _corners[Corners] = corner;
        return Corners++;
    }

    public void AddFace(int a, int b, int c)
    {
        (_indices[Indices], _indices[Indices + 1], _indices[Indices + 2]) = (a, b, c);
        Indices += 3;
    }

    public void Upload()
    {
        if (Indices == 0)
            return;
        _gl.BindVertexArray(_layout);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _cornerBuffer);
        Fill<TCorner>(BufferTargetARB.ArrayBuffer, _corners.AsSpan(0, Corners), ref _cornersHeld);
        Fill<int>(BufferTargetARB.ElementArrayBuffer, _indices.AsSpan(0, Indices), ref _indicesHeld);
    }

    public void Draw(int first, int count)
    {
        if (count == 0)
            return;
        _gl.BindVertexArray(_layout);
        _gl.DrawElements(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedInt, (void*)(first * sizeof(int)));
    }

    /// <summary>Fills the room that is there already: new memory costs more than what is written to it.</summary>
    private void Fill<T>(BufferTargetARB buffer, Span<T> values, ref int held) where T : unmanaged
    {
        if (values.Length > held)
        {
            held = values.Length + values.Length / 2;
            _gl.BufferData(buffer, (nuint)(held * sizeof(T)), null, BufferUsageARB.StreamDraw);
        }
        _gl.BufferSubData<T>(buffer, 0, values);
    }
}
