/*
 * Keeps one copy of each drawn mesh on the graphics card. Both Draw methods go through Bind, which
 * uploads the mesh on first use, stamps the time and leaves its vertex layout bound for the draw
 * call. EndFrame reads those stamps and frees copies that have gone undrawn for long enough; a
 * mesh drawn again later is simply uploaded anew.
 */
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;
using Velmor.Engine.Models;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Rendering.Gpu;

/// <summary>Copies meshes to the graphics card when they are first drawn and frees those that nobody draws any more.</summary>
internal sealed unsafe class MeshStore(GL gl)
{
    private const double SecondsKept = 15, SecondsBetweenLooks = 5;

    private sealed class Copy
    {
        public uint Layout, Vertices, Indices;
        public double LastDrawn;
    }

    /// <summary>
    /// Keys are compared by reference: two meshes with equal content get a copy each, and changing
    /// a mesh after its upload does not reach the card.
    /// </summary>
    private readonly Dictionary<Mesh, Copy> _copies = new(ReferenceEqualityComparer.Instance as IEqualityComparer<Mesh>);
    private double _nextLook;

    public void Draw(Mesh mesh, bool asShadow = false)
    {
        int count = asShadow ? mesh.ShadowIndices.Length : mesh.Indices.Length;
        if (count == 0)
            return;
        Bind(mesh);
        // Shadow indices follow the ordinary ones in the same buffer, so with 300 ordinary indices
        // they begin at byte 1200.
        gl.DrawElements(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedInt, (void*)(asShadow ? mesh.Indices.Length * sizeof(int) : 0));
    }

    /// <summary>Draws some of the faces, which stand in another buffer.</summary>
    public void Draw(Mesh mesh, uint indices, int first, int count)
    {
        var copy = Bind(mesh);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices);
        gl.DrawElements(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedInt, (void*)(first * sizeof(int)));
        // The index buffer binding is part of the vertex layout, so without putting it back the
        // other Draw would take its indices from the foreign buffer.
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, copy.Indices);
    }

    public void EndFrame()
    {
        if (Time.RealNow < _nextLook)
            return;
        _nextLook = Time.RealNow + SecondsBetweenLooks;
        // A copy last drawn at second 100 goes at the first look after 115. ToArray finishes the
        // search before the loop removes entries.
        foreach (var (mesh, copy) in _copies.Where(pair => pair.Value.LastDrawn < Time.RealNow - SecondsKept).ToArray())
        {
            gl.DeleteVertexArray(copy.Layout);
            gl.DeleteBuffer(copy.Vertices);
            gl.DeleteBuffer(copy.Indices);
            _copies.Remove(mesh);
        }
    }

    private Copy Bind(Mesh mesh)
    {
        if (!_copies.TryGetValue(mesh, out var copy))
            _copies[mesh] = copy = Upload(mesh);
        copy.LastDrawn = Time.RealNow;
        gl.BindVertexArray(copy.Layout);
        return copy;
    }

    private Copy Upload(Mesh mesh)
    {
        var copy = new Copy { Layout = gl.GenVertexArray(), Vertices = gl.GenBuffer(), Indices = gl.GenBuffer() };
        gl.BindVertexArray(copy.Layout);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, copy.Vertices);
        gl.BufferData<MeshVertex>(BufferTargetARB.ArrayBuffer, mesh.Vertices, BufferUsageARB.StaticDraw);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, copy.Indices);
        int size = mesh.Indices.Length * sizeof(int);
        gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)(size + mesh.ShadowIndices.Length * sizeof(int)), null, BufferUsageARB.StaticDraw);
        gl.BufferSubData<int>(BufferTargetARB.ElementArrayBuffer, 0, mesh.Indices);
        gl.BufferSubData<int>(BufferTargetARB.ElementArrayBuffer, size, mesh.ShadowIndices);

        Attribute(0, 3, VertexAttribPointerType.Float, false, nameof(MeshVertex.Position));
        Attribute(1, 3, VertexAttribPointerType.Short, true, nameof(MeshVertex.NormalX));
        Attribute(2, 3, VertexAttribPointerType.Byte, true, nameof(MeshVertex.OutlineX));
        Attribute(3, 4, VertexAttribPointerType.UnsignedByte, true, nameof(MeshVertex.Colour));
        gl.VertexAttribIPointer(4, 4, VertexAttribIType.UnsignedByte, MeshVertex.Size, (void*)Marshal.OffsetOf<MeshVertex>(nameof(MeshVertex.Bone)));
        gl.EnableVertexAttribArray(4);
        return copy;
    }

    private void Attribute(uint place, int count, VertexAttribPointerType type, bool normalised, string field)
    {
        gl.VertexAttribPointer(place, count, type, normalised, MeshVertex.Size, (void*)Marshal.OffsetOf<MeshVertex>(field));
        gl.EnableVertexAttribArray(place);
    }
}
