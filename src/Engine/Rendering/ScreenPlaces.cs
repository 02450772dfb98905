using System.Numerics;
using System.Runtime.CompilerServices;
using Velmor.Engine.Models;

namespace Velmor.Engine.Rendering;

/// <summary>Finds where corners and their shadows fall on the screen of a camera without perspective.</summary>
internal struct ScreenPlaces
{
    private readonly float _slack, _time;
    private readonly Vector2 _size;
    private readonly Vector3 _sun;

    // Each row takes a coordinate of the world to the screen, and to that of what lies straight below it on the ground.
    private readonly Vector4 _x, _z, _origin, _alongSun;
    private readonly Vector2 _y;
    private float _ground;

    /// <param name="size">What the camera fills, in pixels.</param>
    /// <param name="samples">Smoothing of edges: looks at places that are not in the middle of a pixel.</param>
    public ScreenPlaces(in Matrix4x4 viewProjection, Vector2 size, int samples, Vector3 sun, float time)
    {
        (_size, _sun, _time) = (size, sun, time);
        _slack = samples > 0 ? 0.5f : 0.01f; // The driver rounds corners to parts of a pixel.
        var half = size / 2;
        var x = new Vector2(viewProjection.M11, viewProjection.M12) * half;
        var z = new Vector2(viewProjection.M31, viewProjection.M32) * half;
        var origin = (new Vector2(viewProjection.M41, viewProjection.M42) + Vector2.One) * half;
        _y = new Vector2(viewProjection.M21, viewProjection.M22) * half;
        var along = (x * sun.X + z * sun.Z) / sun.Y;
        (_x, _z, _origin) = (new(x.X, x.Y, x.X, x.Y), new(z.X, z.Y, z.X, z.Y), new(origin.X, origin.Y, origin.X, origin.Y));
        _alongSun = new(0, 0, along.X, along.Y);
    }

    /// <param name="ground">The height that shadows fall on.</param>
    /// <param name="world">Is filled with the place of each corner in the world.</param>
    /// <param name="pixels">Is filled with that on the screen, and that of the shadow.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Find(ReadOnlySpan<MeshVertex> corners, ReadOnlySpan<Matrix4x4> bones, bool hasBones, float ground, Span<Vector4> world, Span<Vector4> pixels)
    {
        _ground = ground + 0.03f;
        var (up, origin) = (new Vector4(_y, 0, 0), _origin + new Vector4(0, 0, _y.X * _ground, _y.Y * _ground));
        for (int i = 0; i < corners.Length; i++)
        {
            ref readonly var corner = ref corners[i];
            ref readonly var bone = ref bones[hasBones ? corner.Bone : 0];
            var place = bone.X * corner.Position.X + bone.Y * corner.Position.Y + bone.Z * corner.Position.Z + bone.W;
            if (corner.Sway > 0)
                place += Sway(place, corner.Sway / 16f);
            world[i] = place;
            pixels[i] = _x * place.X + up * place.Y + _z * place.Z + origin - _alongSun * MathF.Max(place.Y - ground, 0);
        }
    }

    public readonly Vector3 ShadowOf(Vector3 place) =>
        (place - _sun * (MathF.Max(place.Y - _ground + 0.03f, 0) / _sun.Y)) with { Y = _ground };

    /// <summary>Whether a face looks this way and is where a pixel may see it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public readonly bool Shows(Vector2 a, Vector2 b, Vector2 c)
    {
        if ((b.X - a.X) * (c.Y - a.Y) <= (b.Y - a.Y) * (c.X - a.X))
            return false;
        var (min, max) = (Vector2.Min(a, Vector2.Min(b, c)) - new Vector2(0.5f + _slack), Vector2.Max(a, Vector2.Max(b, c)) - new Vector2(0.5f - _slack));
        // Between them lies the middle of a pixel, which is within the picture.
        var last = new Vector2(MathF.Floor(max.X), MathF.Floor(max.Y));
        if (last.X < min.X || last.Y < min.Y || max.X < 0 || max.Y < 0 || min.X >= _size.X || min.Y >= _size.Y)
            return false;
        // Most faces of small figures have but one such pixel beside them, and half of these miss it.
        return _slack > 0.1f || last.X - 1 >= min.X || last.Y - 1 >= min.Y || Covers(a, b, c, last + new Vector2(0.5f));
    }

    /// <summary>Whether a place lies within a face, or so near that rounding may bring it there.</summary>
    private static bool Covers(Vector2 a, Vector2 b, Vector2 c, Vector2 place) =>
        IsLeftOf(a, b, place) && IsLeftOf(b, c, place) && IsLeftOf(c, a, place);

    private static bool IsLeftOf(Vector2 from, Vector2 to, Vector2 place)
    {
        const float Rounding = 0.01f;
        var (along, at) = (to - from, place - from);
        return along.X * at.Y - along.Y * at.X >= -Rounding * (MathF.Abs(along.X) + MathF.Abs(along.Y));
    }

    /// <summary>As plants and flags do in the wind.</summary>
    private readonly Vector4 Sway(Vector4 place, float sway)
    {
        float x = MathF.Sin(_time * 1.7f + place.X * 0.7f + place.Z * 0.9f) * sway * 0.06f;
        return new(x, 0, MathF.Cos(_time * 1.3f + (place.X + x) * 0.5f) * sway * 0.03f, 0);
    }
}
