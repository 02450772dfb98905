using System.Numerics;
using System.Runtime.InteropServices;

namespace Velmor.Engine.Models;

/// <summary>
/// Composes a mesh from simple solids. Everything stands on its y: a box at y = 0 has its foot there.
/// Place parts with <see cref="At"/> and <see cref="Turned"/>, whose scope ends with their <c>using</c>.
/// Angles are degrees; colours darken towards the foot of each solid, so that parts stand out from each other.
/// </summary>
public sealed partial class MeshBuilder
{
    private readonly List<MeshVertex> _corners = new(4096);
    private readonly Stack<Matrix4x4> _outer = new();
    private readonly List<(Matrix4x4 Place, LivePart Part)> _liveParts = [];
    private Matrix4x4 _placing = Matrix4x4.Identity;
    private Matrix4x4 _normalPlacing = Matrix4x4.Identity;
    private uint _random = 12345;
    private float _swayAmount, _swayFoot;

    /// <summary>The bone that moves the following parts (see <see cref="Skeleton"/>).</summary>
    public int Bone { get; set; }

    /// <summary>Light that the following parts give off; 1 doubles their colour.</summary>
    public float Glow { get; set; }

    /// <summary>How far the colour of each following solid strays at random, so that stones and boards differ.</summary>
    public float ColourSpread { get; set; }

    /// <summary>How much darker a solid is at its foot.</summary>
    public float FootShade { get; set; } = 0.16f;

    /// <summary>How many times rounder the following parts are, for a picture that is seen from close by.</summary>
    public int Roundness { get; set; } = 1;

    public Surface Surface { get; set; }

    /// <summary>Moves, then turns about the upright axis and scales what follows, until the result is disposed.</summary>
    public Scope At(float x, float y, float z, float turn = 0, float scale = 1) =>
        Placed(Matrix4x4.CreateScale(scale) * Matrix4x4.CreateRotationY(Radians(turn)) * Matrix4x4.CreateTranslation(x, y, z));

    /// <summary>Moves what follows and turns it about all three axes: x first, then z, then y.</summary>
    public Scope Turned(float x, float y, float z, float turnX, float turnY, float turnZ) =>
        Placed(Matrix4x4.CreateRotationX(Radians(turnX)) * Matrix4x4.CreateRotationZ(Radians(turnZ))
            * Matrix4x4.CreateRotationY(Radians(turnY)) * Matrix4x4.CreateTranslation(x, y, z));

    public Scope Scaled(float x, float y, float z) => Placed(Matrix4x4.CreateScale(x, y, z));

    public Scope Placed(Matrix4x4 matrix)
    {
        _outer.Push(_placing);
        Place(matrix * _placing);
        return new(this);
    }

    public readonly struct Scope(MeshBuilder builder) : IDisposable
    {
        public void Dispose() => builder.Place(builder._outer.Pop());
    }

    /// <summary>Lets wind move what follows, until the result is disposed: the more, the higher it is above a height.</summary>
    public SwayScope Swaying(float above, float amount)
    {
        _swayFoot = Vector3.Transform(new(0, above, 0), _placing).Y;
        _swayAmount = amount;
        return new(this);
    }

    public readonly struct SwayScope(MeshBuilder builder) : IDisposable
    {
        public void Dispose() => builder._swayAmount = 0;
    }

    private void Place(Matrix4x4 matrix)
    {
        _placing = matrix;
        Matrix4x4.Invert(matrix, out var inverse);
        _normalPlacing = Matrix4x4.Transpose(inverse);
    }

    /// <summary>Starts the random numbers anew: the same seed builds the same shape.</summary>
    public void Seed(int seed) => _random = (uint)seed * 747796405 + 1;

    public float Random()
    {
        _random = _random * 1664525 + 1013904223;
        return (_random >> 8) / 16777216f;
    }

    public float Random(float from, float to) => from + (to - from) * Random();

    /// <summary>A flat face whose outside is the side away from <paramref name="inside"/>.</summary>
    public void Triangle(Vector3 a, Vector3 b, Vector3 c, Vector3 inside, Rgb colourA, Rgb colourB, Rgb colourC)
    {
        a = Vector3.Transform(a, _placing);
        b = Vector3.Transform(b, _placing);
        c = Vector3.Transform(c, _placing);
        var normal = Vector3.Cross(b - a, c - a);
        float length = normal.Length();
        if (length < 1e-9f)
            return;
        normal /= length;
        if (Vector3.Dot(normal, (a + b + c) / 3 - Vector3.Transform(inside, _placing)) < 0)
        {
            normal = -normal;
            (b, c) = (c, b);
            (colourB, colourC) = (colourC, colourB);
        }
        Corner(a, normal, colourA);
        Corner(b, normal, colourB);
        Corner(c, normal, colourC);
    }

    public void Triangle(Vector3 a, Vector3 b, Vector3 c, Vector3 inside, Rgb colour) =>
        Triangle(a, b, c, inside, colour, colour, colour);

    /// <summary>A flat face with four corners, given around its edge.</summary>
    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 inside, Rgb colour) =>
        Quad(a, b, c, d, inside, colour, colour, colour, colour);

    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 inside, Rgb colourA, Rgb colourB, Rgb colourC, Rgb colourD)
    {
        Triangle(a, b, c, inside, colourA, colourB, colourC);
        Triangle(a, c, d, inside, colourA, colourC, colourD);
    }

    /// <summary>A face of a round thing: lit as if it were bent between its corners.</summary>
    private void RoundTriangle(in Point a, Point b, Point c)
    {
        var (placeA, placeB, placeC) =
            (Vector3.Transform(a.Position, _placing), Vector3.Transform(b.Position, _placing), Vector3.Transform(c.Position, _placing));
        var (normalA, normalB, normalC) = (Direction(a.Normal), Direction(b.Normal), Direction(c.Normal));
        var across = Vector3.Cross(placeB - placeA, placeC - placeA);
        if (across.LengthSquared() < 1e-14f)
            return;
        Corner(placeA, normalA, a.Colour);
        if (Vector3.Dot(across, normalA + normalB + normalC) < 0)
        {
            Corner(placeC, normalC, c.Colour);
            Corner(placeB, normalB, b.Colour);
        }
        else
        {
            Corner(placeB, normalB, b.Colour);
            Corner(placeC, normalC, c.Colour);
        }
    }

    private readonly record struct Point(Vector3 Position, Vector3 Normal, Rgb Colour);

    private Vector3 Direction(Vector3 normal) => Vector3.Normalize(Vector3.TransformNormal(normal, _normalPlacing));

    private void Corner(Vector3 position, Vector3 normal, Rgb colour) => _corners.Add(new MeshVertex
    {
        Position = position,
        Normal = normal,
        Colour = colour.Packed,
        Bone = (byte)Bone,
        Sway = (byte)Math.Clamp((position.Y - _swayFoot) * _swayAmount * 16, 0, 255),
        Glow = (byte)Math.Clamp(Glow * 100, 0, 255),
        Surface = Surface,
    });

    /// <summary>The colour of a solid at a height between its foot (0) and its top (1).</summary>
    private Rgb Shaded(Rgb colour, float height) => colour * (1 - FootShade + FootShade * 1.35f * height);

    private Rgb Strayed(Rgb colour) => ColourSpread <= 0 ? colour : colour * (1 + (Random() - 0.5f) * 2 * ColourSpread);

    private static float Radians(float degrees) => degrees * MathF.PI / 180;

    /// <summary>Attaches something that moves by itself, such as a mill's wings: see <see cref="LivePart"/>.</summary>
    public void Attach(float x, float y, float z, LivePart part) =>
        _liveParts.Add((Matrix4x4.CreateTranslation(x, y, z) * _placing, part));

    /// <summary>Moves corners that are already built, as for a head that should be larger.</summary>
    public void Reshape(Func<MeshVertex, Vector3> move)
    {
        foreach (ref var corner in CollectionsMarshal.AsSpan(_corners))
            corner.Position = move(corner);
    }

    /// <summary>
    /// Finishes the mesh. For what never turns, name the directions towards camera and sun:
    /// faces that can never be seen, or never throw a shadow, are left out.
    /// </summary>
    public Mesh Build(Vector3? towardsCamera = null, Vector3? towardsSun = null) =>
        MeshWelder.Weld(CollectionsMarshal.AsSpan(_corners), towardsCamera, towardsSun);

    /// <summary>Finishes the mesh together with the parts that move by themselves.</summary>
    public Prefab BuildPrefab(Skeleton? skeleton = null) => new(Build(), skeleton, [.. _liveParts]);

    /// <summary>What was attached so far, each with its place in the builder's outermost space.</summary>
    public IReadOnlyList<(Matrix4x4 Place, LivePart Part)> LiveParts => _liveParts;
}
