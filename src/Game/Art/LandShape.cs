using System.Numerics;
using SkiaSharp;
using Velmor.Engine.Models;

namespace Velmor.Art;

/// <summary>One ring of a cliff: how far out and how high it runs, and how rough the rock below the ring before it is.</summary>
/// <param name="Colour">Null continues the painting of the ground.</param>
public readonly record struct CliffRing(float Outwards, float Height, Rgb? Colour = null, float Rough = 0);

/// <summary>A piece of land with a soft, uneven outline around its middle, and a flat top.</summary>
public sealed record LandShape(Vector2 Centre, Vector2 Radii, float Height, int Seed)
{
    /// <summary>2 makes an ellipse, more a rectangle with round corners.</summary>
    public float Squareness { get; init; } = 2.6f;

    /// <summary>Sizes of ever shorter waves along the outline, as shares of the radius.</summary>
    public float[] Waves { get; init; } = [0.03f, 0.03f, 0.02f];

    public float RadiusAt(float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        float sum = MathF.Pow(MathF.Abs(cos) / Radii.X, Squareness) + MathF.Pow(MathF.Abs(sin) / Radii.Y, Squareness);
        float radius = MathF.Pow(sum, -1 / Squareness), uneven = 1;
        for (int i = 0; i < Waves.Length; i++)
            uneven += Waves[i] * MathF.Sin(angle * (i + 2) + Seed * 1.7f + i * 2.1f);
        return radius * uneven;
    }

    /// <summary>A place on the outline, or some way out from it.</summary>
    public Vector2 Edge(float angle, float outwards = 0)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return Centre + new Vector2(cos, sin) * (RadiusAt(angle) + outwards);
    }

    /// <summary>Whether a place lies on the land, at least this far from the edge.</summary>
    public bool Contains(Vector2 place, float fromEdge = 0)
    {
        var from = place - Centre;
        return from.Length() < RadiusAt(MathF.Atan2(from.Y, from.X)) - fromEdge;
    }

    public SKPath Outline(float outwards = 0)
    {
        const int Points = 160;
        var path = new SKPath();
        path.AddPoly([.. Enumerable.Range(0, Points).Select(i => Edge(i * MathF.Tau / Points, outwards)).Select(p => new SKPoint(p.X, p.Y))]);
        return path;
    }

    public void Build(MeshBuilder m, int points, params ReadOnlySpan<CliffRing> cliffs)
    {
        Top(m, points);
        Cliffs(m, points, cliffs);
    }

    private void Top(MeshBuilder m, int points)
    {
        m.Surface = Surface.Ground;
        for (int i = 0; i < points; i++)
        {
            Vector2 a = Edge(i * MathF.Tau / points), b = Edge((i + 1) % points * MathF.Tau / points);
            m.Triangle(new(Centre.X, Height, Centre.Y), new(a.X, Height, a.Y), new(b.X, Height, b.Y), new(Centre.X, -99, Centre.Y), Rgb.White);
        }
        m.Surface = Surface.Plain;
    }

    private void Cliffs(MeshBuilder m, int points, ReadOnlySpan<CliffRing> rings)
    {
        m.Seed(Seed + 9);
        var previous = Ring(m, points, rings[0]);
        foreach (var ring in rings[1..])
        {
            var next = Ring(m, points, ring);
            m.Surface = ring.Colour is null ? Surface.Ground : Surface.Plain;
            for (int i = 0; i < points; i++)
            {
                int j = (i + 1) % points;
                Vector3 a = previous[i], b = previous[j], c = next[j], d = next[i];
                var middle = (a + b + c + d) / 4;
                var inside = middle - Vector3.Normalize(new(middle.X - Centre.X, 0.6f, middle.Z - Centre.Y)) * 2;
                var colour = ring.Colour is { } rock ? rock * (1 + (m.Random() - 0.5f) * (ring.Rough > 0 ? 0.16f : 0.05f)) : Rgb.White;
                m.Triangle(a, b, c, inside, colour, colour, colour * 0.93f);
                m.Triangle(a, c, d, inside, colour * 0.97f, colour * 0.9f, colour * 0.9f);
            }
            previous = next;
        }
        m.Surface = Surface.Plain;
    }

    private Vector3[] Ring(MeshBuilder m, int points, CliffRing ring)
    {
        var places = new Vector3[points];
        for (int i = 0; i < points; i++)
        {
            var place = Edge(i * MathF.Tau / points, ring.Outwards + (m.Random() - 0.5f) * 2 * ring.Rough);
            places[i] = new(place.X, ring.Height + (m.Random() - 0.5f) * ring.Rough * 0.8f, place.Y);
        }
        return places;
    }
}
