using System.Numerics;
using SkiaSharp;
using Velmor.Engine.Models;
using Velmor.Rules.Fight.Arenas;

namespace Velmor.Fight.Scenery;

/// <summary>The pieces of ground that a field's river leaves: one or two, with uneven edges and cliffs around.</summary>
internal sealed class FieldLand
{
    public const float HalfWidth = 19.8f, HalfDepth = 9.9f;
    private const int Rows = 44, Fringe = 22;

    private readonly Arena _arena;

    public FieldLand(Arena arena)
    {
        _arena = arena;
        Pieces = arena.Rivers.Count == 0
            ? [Outline(_ => -HalfWidth, _ => HalfWidth)]
            : [Outline(_ => -HalfWidth, z => RiverAt(z) - arena.Rivers[0].Width / 2), Outline(z => RiverAt(z) + arena.Rivers[0].Width / 2, _ => HalfWidth)];
    }

    /// <summary>Each runs along its left edge from back to front, along the front, its right edge and the back.</summary>
    public Vector2[][] Pieces { get; }

    /// <summary>The middle of the river at a depth in the scene.</summary>
    public float RiverAt(float z)
    {
        var course = _arena.Rivers[0].Course;
        for (int i = 1; i < course.Count; i++)
        {
            var (from, to) = (course[i - 1], course[i]);
            if (-z > to.Y && i < course.Count - 1)
                continue;
            float share = Math.Clamp((-z - from.Y) / (to.Y - from.Y), 0, 1);
            return from.X + (to.X - from.X) * share * share * (3 - 2 * share);
        }
        return course[^1].X;
    }

    /// <summary>Whether something that stands here would hang over the river.</summary>
    public bool IsInRiver(float x, float z) => _arena.Rivers.Count > 0 && MathF.Abs(x - RiverAt(z)) < _arena.Rivers[0].Width / 2 + 0.5f;

    public static SKPath PathOf(Vector2[] piece)
    {
        var path = new SKPath();
        path.AddPoly([.. piece.Select(point => new SKPoint(point.X, point.Y))]);
        return path;
    }

    public void Build(MeshBuilder m, Vector2[] piece, FieldTheme theme)
    {
        m.Surface = Surface.Ground;
        for (int row = 0; row < Rows; row++)
        {
            Vector3 Left(int r) => Up(piece[r], FightField.GroundHeight);
            Vector3 Right(int r) => Up(piece[Rows + 1 + Fringe + Rows - r], FightField.GroundHeight);
            m.Quad(Left(row), Right(row), Right(row + 1), Left(row + 1), new(0, -99, 0), Rgb.White);
        }
        foreach (int start in new[] { Rows, piece.Length / 2 + Rows })
        {
            // Between the straight end of the rows and the uneven edge; the corners belong to both.
            for (int i = 0; i <= Fringe; i++)
            {
                Vector2 a = piece[start + i], b = piece[(start + i + 1) % piece.Length];
                float end = start == Rows ? HalfDepth : -HalfDepth;
                m.Quad(Up(a, FightField.GroundHeight), Up(b, FightField.GroundHeight),
                    new(b.X, FightField.GroundHeight, end), new(a.X, FightField.GroundHeight, end), new(0, -99, 0), Rgb.White);
            }
        }
        m.Surface = Surface.Plain;
        m.Seed(piece.Length + (int)piece[0].X);
        float ground = FightField.GroundHeight;
        bool soft = theme.Floor is Floor.Grass;
        (float Out, float Height, Rgb Colour, float Rough)[] rings = soft
            ?
            [
                (0.09f, ground - 0.05f, theme.Rim, 0.02f), (0.12f, ground - 0.22f, theme.Ground * 0.85f, 0.05f), (0, ground - 0.25f, 0x8A6A48, 0.02f),
                (0.1f, 0.4f, theme.Cliff, 0.09f), (0.34f, -0.2f, theme.Cliff * 0.92f, 0.12f),
            ]
            : theme.Floor is Floor.Planks
                ?
                [
                    (0.12f, ground - 0.02f, theme.Rim, 0), (0.12f, ground - 0.28f, theme.Cliff, 0),
                    (0.02f, 0.2f, theme.Cliff * 1.2f, 0), (-0.15f, -0.5f, theme.Cliff * 0.8f, 0),
                ]
                :
                [
                    (0.1f, ground - 0.06f, theme.Rim, 0.03f), (0.2f, 0.3f, theme.Cliff, 0.12f), (0.35f, -0.6f, theme.Cliff * 0.7f, 0.16f),
                    (0.3f, -2.6f, theme.HasSea ? theme.Cliff : theme.Background, 0.1f),
                ];
        var previous = Array.ConvertAll(piece, point => Up(point, ground));
        foreach (var (outwards, height, colour, rough) in rings)
        {
            var next = new Vector3[piece.Length];
            for (int i = 0; i < piece.Length; i++)
            {
                var along = piece[(i + 1) % piece.Length] - piece[(i + piece.Length - 1) % piece.Length];
                var away = Vector2.Normalize(new(-along.Y, along.X));
                next[i] = Up(piece[i] + away * (outwards + m.Random(-rough, rough)), height + m.Random(-rough, rough) * 0.4f);
            }
            for (int i = 0; i < piece.Length; i++)
            {
                int j = (i + 1) % piece.Length;
                var middle = (previous[i] + next[j]) / 2;
                var inside = new Vector3((piece[0].X + piece[2 * Rows + 1 + Fringe].X) / 2, -1, Math.Clamp(middle.Z, -HalfDepth + 2, HalfDepth - 2));
                if (i >= Rows && i <= Rows + Fringe || i >= 2 * Rows + 1 + Fringe)
                    inside = new(middle.X, -1, 0);
                var shade = colour * (1 + (m.Random() - 0.5f) * (rough > 0.04f ? 0.16f : 0.05f));
                m.Triangle(previous[i], previous[j], next[j], inside, shade, shade, shade * 0.92f);
                m.Triangle(previous[i], next[j], next[i], inside, shade * 0.97f, shade * 0.9f, shade * 0.9f);
            }
            previous = next;
        }
    }

    private static Vector3 Up(Vector2 place, float height) => new(place.X, height, place.Y);

    private Vector2[] Outline(Func<float, float> left, Func<float, float> right)
    {
        bool straight = _arena.Theme == "ship";
        float Depth(int row) => -HalfDepth + 2 * HalfDepth * row / Rows;
        float Uneven(float z, float phase) => straight ? 0 : MathF.Sin(z * 1.7f + phase) * 0.08f + MathF.Sin(z * 3.9f + phase * 2) * 0.05f;
        Vector2 Left(int row) => new(left(Depth(row)) + Uneven(Depth(row), 1), Depth(row));
        Vector2 Right(int row) => new(right(Depth(row)) + Uneven(Depth(row), 4), Depth(row));
        IEnumerable<Vector2> Between(Vector2 from, Vector2 to) => Enumerable.Range(1, Fringe).Select(i =>
        {
            var point = Vector2.Lerp(from, to, i / (Fringe + 1f));
            float bulge = straight ? 0 : 0.22f + Uneven(point.X, 2) * 2.2f;
            return point with { Y = point.Y + MathF.Sign(point.Y) * bulge };
        });
        return
        [
            .. Enumerable.Range(0, Rows + 1).Select(Left), .. Between(Left(Rows), Right(Rows)),
            .. Enumerable.Range(0, Rows + 1).Reverse().Select(Right), .. Between(Right(0), Left(0)),
        ];
    }
}
