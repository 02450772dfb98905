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
    private readonly StreamBuffer _buffer = new(gl);
    private readonly List<(KeptModel Model, int First, int Count)> _runs = [];
    private int[] _indices = new int[1024];
    private Vector4[] _world = [], _pixels = [];
    private int _count;

    public void Begin()
    {
        _runs.Clear();
        _count = 0;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Add(KeptModel model, in ScreenPlaces places)
    {
        var (corners, faces) = (model.Mesh.Vertices, model.Mesh.Indices);
        if (_world.Length < corners.Length)
            (_world, _pixels) = (new Vector4[corners.Length], new Vector4[corners.Length]);
        if (_indices.Length < _count + faces.Length)
            Array.Resize(ref _indices, Math.Max(_count + faces.Length, _indices.Length * 2));

        var finder = places;
        finder.Find(corners, [model.World], hasBones: false, ground: 0, _world, _pixels);
        int first = _count;
        for (int i = 0; i + 2 < faces.Length; i += 3)
        {
            var (a, b, c) = (faces[i], faces[i + 1], faces[i + 2]);
            if (!finder.Shows(_pixels[a].AsVector2(), _pixels[b].AsVector2(), _pixels[c].AsVector2()))
                continue;
            (_indices[_count], _indices[_count + 1], _indices[_count + 2]) = (a, b, c);
            _count += 3;
        }
        if (_count > first)
            _runs.Add((model, first, _count - first));
    }

    public void Draw(Action<KeptModel> prepare)
    {
        if (_count == 0)
            return;
        gl.BindVertexArray(0);
        _buffer.Fill<int>(BufferTargetARB.ArrayBuffer, _indices.AsSpan(0, _count));
        foreach (var (model, first, count) in _runs)
        {
            prepare(model);
            meshes.Draw(model.Mesh, _buffer.Id, first, count);
        }
    }
}
