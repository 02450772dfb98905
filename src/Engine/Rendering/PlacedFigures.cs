/*
 * Works out on the processor where each corner of the figures lies, drops the faces that would not
 * be seen and collects the rest in two streams, one for figures and one for shadows. Begin empties
 * everything for a new picture, Add takes one model at a time, and DrawShadows and Draw upload a
 * stream and draw it. The arrays for the model at hand are shared by all steps of Add and
 * overwritten by the next model. Nothing is locked, so drawing, or reading Seen, has to wait until
 * the last Add has returned.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Gpu;
using Velmor.Engine.Rendering.Views;

namespace Velmor.Engine.Rendering;

/// <summary>
/// Figures and their shadows, placed by the program itself. Without a graphics card a single core looks at every corner that
/// is drawn, while the others wait for it: so it gets only the faces that reach a pixel, and all of them at once.
/// </summary>
internal sealed class PlacedFigures
{
    /// <summary>
    /// Goes to the graphics card as it lies in memory: place at byte 0, normal at 12, glow at 24,
    /// colour at 28. The constructor describes the attributes with these offsets, so a change here
    /// needs one there.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private readonly record struct Corner(Vector3 Place, Vector3 Normal, float Glow, uint Colour);

    /// <summary>Faces that are drawn alike.</summary>
    private readonly record struct Run(Vector4 Tint, bool IsSolid, int First, int Count);

    private readonly GL _gl;
    private readonly ShaderProgram _program, _shadowProgram;
    private readonly FaceStream<Corner> _faces;
    private readonly FaceStream<Vector3> _shadows;
    private readonly List<Run> _runs = [];
    private readonly Matrix4x4[] _bones = new Matrix4x4[Skeleton.MostBones];
    private readonly List<(Vector4 Figure, Vector4? Shadow, bool IsSolid)> _seen = [];
    private ScreenPlaces _places;

    // For each corner of the model at hand: its place in the world, that on the screen beside its shadow's, and its number
    // among those that are drawn.
    private Vector4[] _world = [], _pixels = [];
    private int[] _numbers = [];

    public PlacedFigures(GL gl)
    {
        _gl = gl;
        _program = new(gl, "placed.vert", "placed.frag", "CLOUDS", "QUICK");
        _shadowProgram = new(gl, "shadow.vert", "shadow.frag");
        _faces = new(gl);
        _faces.Describe(0, 3, VertexAttribPointerType.Float, 0);
        _faces.Describe(1, 4, VertexAttribPointerType.Float, 12); // And the glow.
        _faces.Describe(3, 4, VertexAttribPointerType.UnsignedByte, 28);
        _shadows = new(gl);
        _shadows.Describe(0, 3, VertexAttribPointerType.Float, 0);
    }

    /// <summary>Where each figure and its shadow lie: left, bottom, right and top in pixels.</summary>
    public IReadOnlyList<(Vector4 Figure, Vector4? Shadow, bool IsSolid)> Seen => _seen;

    public void Begin(in ScreenPlaces places)
    {
        _seen.Clear();
        _places = places;
        _runs.Clear();
        _faces.Clear();
        _shadows.Clear();
    }

    /// <param name="opacity">What the model leaves in the picture's opacity; its own where it shines through.</param>
    public void Add(ModelView view, byte opacity)
    {
        var mesh = view.Mesh!;
        int first = _faces.Indices;
        // Has to come first: it fills _world, _pixels and _bones, from which the faces, the shadow
        // and the rectangle are made.
        Place(mesh, view);
        AddFaces(mesh, view.Skeleton is not null, opacity);
        if (view.CastsShadow)
            AddShadow(mesh);
        AddPlace(mesh.Vertices.Length, view);

        // Indices are only ever appended, so this run begins where the one before ended, and two
        // that look alike can be joined by adding their counts: 300 and then 120 become one call
        // of 420. Only the last run is compared, which keeps the order in which models were added.
        var run = new Run(view.Tint, view.Opacity >= 1, first, _faces.Indices - first);
        if (_runs.Count > 0 && (_runs[^1].Tint, _runs[^1].IsSolid) == (run.Tint, run.IsSolid))
            _runs[^1] = _runs[^1] with { Count = _runs[^1].Count + run.Count };
        else
            _runs.Add(run);
    }

    public void DrawShadows(in Matrix4x4 viewProjection)
    {
        _shadowProgram.Use();
        _shadowProgram.Set("viewProjection", viewProjection);
        _shadows.Upload();
        _shadows.Draw(0, _shadows.Indices);
    }

    public void Draw(Action<ShaderProgram> setLight)
    {
        setLight(_program);
        _faces.Upload();
        foreach (var run in _runs)
        {
            if (run.IsSolid)
                _gl.Disable(EnableCap.Blend);
            else
                _gl.Enable(EnableCap.Blend);
            // Solid figures write their mark into the picture's opacity. Those that shine through
            // use theirs for blending alone and leave what is stored there.
            _gl.ColorMask(true, true, true, run.IsSolid);
            _program.Set("tint", run.Tint);
            _faces.Draw(run.First, run.Count);
        }
    }

    private void Place(Mesh mesh, ModelView view)
    {
        // The arrays only grow, to a power of two: 1500 corners make room for 2048. Behind the
        // current model's corners lie leftovers of others, so each loop must stop at the mesh's
        // own length.
        if (_world.Length < mesh.Vertices.Length)
        {
            int room = (int)BitOperations.RoundUpToPowerOf2((uint)mesh.Vertices.Length);
            (_world, _pixels, _numbers) = (new Vector4[room], new Vector4[room], new int[room]);
        }
        var world = view.Node.WorldMatrix;
        // A model without a skeleton uses this one matrix for all its corners.
        _bones[0] = world;
        if (view.Skeleton is { } skeleton)
        {
            skeleton.Pose(view.Motion, _bones);
            for (int i = 0; i < skeleton.Bones; i++)
                _bones[i] *= world;
        }
        _places.Find(mesh.Vertices, _bones, view.Skeleton is not null, view.ShadowHeight ?? world.M42, _world, _pixels);
    }

    private void AddPlace(int corners, ModelView view)
    {
        // X and Y belong to the figure, Z and W to its shadow, so one pass finds both rectangles.
        // All corners count, even those whose faces are not drawn.
        var (min, max) = (new Vector4(float.MaxValue), new Vector4(float.MinValue));
        foreach (var pixel in _pixels.AsSpan(0, corners))
            (min, max) = (Vector4.Min(min, pixel), Vector4.Max(max, pixel));
        const float Edge = 2; // Its outline, too.
        Vector4? shadow = view.CastsShadow ? new(min.Z - Edge, min.W - Edge, max.Z + Edge, max.W + Edge) : null;
        _seen.Add((new(min.X - Edge, min.Y - Edge, max.X + Edge, max.Y + Edge), shadow, view.Opacity >= 1));
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void AddFaces(Mesh mesh, bool hasBones, byte opacity)
    {
        _faces.Expect(mesh.Vertices.Length, mesh.Indices.Length);
        // -1 means that the corner is not in the stream yet. NumberOf adds it when the first
        // visible face needs it and later faces share it; corners of hidden faces alone never get
        // in.
        Array.Fill(_numbers, -1, 0, mesh.Vertices.Length);
        var indices = mesh.Indices;
        for (int i = 0; i + 2 < indices.Length; i += 3)
        {
            var (a, b, c) = (indices[i], indices[i + 1], indices[i + 2]);
            if (_places.Shows(_pixels[a].AsVector2(), _pixels[b].AsVector2(), _pixels[c].AsVector2()))
                _faces.AddFace(NumberOf(a), NumberOf(b), NumberOf(c));
        }

        int NumberOf(int corner)
        {
            ref int number = ref _numbers[corner];
            if (number < 0)
            {
                ref readonly var vertex = ref mesh.Vertices[corner];
                // The vertex's own top byte is replaced by the opacity: colour 0x11223344 with
                // opacity 0x80 becomes 0x80223344.
                number = _faces.Add(new(_world[corner].AsVector3(), Vector3.TransformNormal(vertex.Normal, _bones[hasBones ? vertex.Bone : 0]),
                    vertex.Glow / 100f, vertex.Colour & 0xFFFFFF | (uint)opacity << 24));
            }
            return number;
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void AddShadow(Mesh mesh)
    {
        _shadows.Expect(mesh.Vertices.Length, mesh.ShadowIndices.Length);
        // The numbers left by AddFaces count corners in the other stream and mean nothing in this
        // one.
        Array.Fill(_numbers, -1, 0, mesh.Vertices.Length);
        var indices = mesh.ShadowIndices;
        for (int i = 0; i + 2 < indices.Length; i += 3)
        {
            var (a, b, c) = (indices[i], indices[i + 1], indices[i + 2]);
            // Judged by where the shadow falls, not the figure: a figure outside the picture can
            // still cast its shadow into it.
            if (_places.Shows(Shadow(a), Shadow(b), Shadow(c)))
                _shadows.AddFace(NumberOf(a), NumberOf(b), NumberOf(c));
        }

        Vector2 Shadow(int corner) => new(_pixels[corner].Z, _pixels[corner].W);

        int NumberOf(int corner)
        {
            ref int number = ref _numbers[corner];
            if (number < 0)
                number = _shadows.Add(_places.ShadowOf(_world[corner].AsVector3()));
            return number;
        }
    }
}
