using System.Numerics;
using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Rendering;

/// <summary>
/// The faces of the scenery that reach a pixel of one small picture. Without a graphics card a single core looks at every
/// face that is drawn, and half a tile shows a third of those whose models touch it.
/// </summary>
internal sealed class PickedFaces(GL gl, MeshStore meshes)
{
    // Up to so many pixels across, light is worked out for a face's corners alone: a processor fills blocks of sixteen
    // pixels, and leaves and roof tiles would have each of them lit again and again.
    private const float Small = 10;

    private sealed class Part(GL gl)
    {
        public StreamBuffer Buffer { get; } = new(gl);

        public List<(KeptModel Model, int First, int Count)> Runs { get; } = [];

        public int[] Indices = new int[1024];

        public int Count, First;
    }

    private readonly Part _large = new(gl), _small = new(gl);
    private Vector4[] _world = [], _pixels = [];

    public void Begin()
    {
        foreach (var part in new[] { _large, _small })
        {
            part.Runs.Clear();
            part.Count = 0;
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Add(KeptModel model, in ScreenPlaces places)
    {
        var (corners, faces) = (model.Mesh.Vertices, model.Mesh.Indices);
        if (_world.Length < corners.Length)
            (_world, _pixels) = (new Vector4[corners.Length], new Vector4[corners.Length]);
        foreach (var part in new[] { _large, _small })
        {
            part.First = part.Count;
            if (part.Indices.Length < part.Count + faces.Length)
                Array.Resize(ref part.Indices, Math.Max(part.Count + faces.Length, part.Indices.Length * 2));
        }

        var finder = places;
        finder.Find(corners, [model.World], hasBones: false, ground: 0, _world, _pixels);
        for (int i = 0; i + 2 < faces.Length; i += 3)
        {
            var (a, b, c) = (faces[i], faces[i + 1], faces[i + 2]);
            var (first, second, third) = (_pixels[a].AsVector2(), _pixels[b].AsVector2(), _pixels[c].AsVector2());
            if (!finder.Shows(first, second, third))
                continue;
            var size = Vector2.Max(first, Vector2.Max(second, third)) - Vector2.Min(first, Vector2.Min(second, third));
            var part = MathF.Max(size.X, size.Y) <= Small && corners[a].Surface != Surface.Ground ? _small : _large;
            (part.Indices[part.Count], part.Indices[part.Count + 1], part.Indices[part.Count + 2]) = (a, b, c);
            part.Count += 3;
        }
        foreach (var part in new[] { _large, _small })
        {
            if (part.Count > part.First)
                part.Runs.Add((model, part.First, part.Count - part.First));
        }
    }

    /// <param name="small">Those whose corners alone are lit, or the others.</param>
    public void Draw(bool small, Action<KeptModel> prepare)
    {
        var part = small ? _small : _large;
        if (part.Count == 0)
            return;
        gl.BindVertexArray(0);
        part.Buffer.Fill<int>(BufferTargetARB.ArrayBuffer, part.Indices.AsSpan(0, part.Count));
        foreach (var (model, first, count) in part.Runs)
        {
            prepare(model);
            meshes.Draw(model.Mesh, part.Buffer.Id, first, count);
        }
    }
}
