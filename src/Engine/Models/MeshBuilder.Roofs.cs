/*
 * Builds tiled roofs. The gable, hip and cone roofs work out the corners of their slopes and hand
 * each slope to TiledSlope, which lays it in rows of separate quads. Corners are given left to
 * right as seen from outside, because that order decides which way a slope faces. Each tile laid
 * draws from Random(), so for a given seed the order of the slopes decides their shades. Plain
 * faces then close the undersides.
 */
using System.Numerics;

namespace Velmor.Engine.Models;

public sealed partial class MeshBuilder
{
    /// <summary>One slope of a roof from overlapping tiles; the corners run along the eaves, then back along the ridge.</summary>
    public void TiledSlope(Vector3 eavesLeft, Vector3 eavesRight, Vector3 ridgeRight, Vector3 ridgeLeft,
        Rgb colour, float rowHeight = 0.46f, float tileWidth = 0.5f, float lift = 0.05f, float spread = 0.09f)
    {
        // Points outwards only while the eaves run left to right seen from outside; reversed, the
        // tiles would sink below the slope and face inwards. The eaves must have some length, as
        // both cross products depend on it.
        var normal = Vector3.Cross(eavesRight - eavesLeft, ridgeLeft - eavesLeft);
        if (normal.LengthSquared() < 1e-6f)
            normal = Vector3.Cross(eavesRight - eavesLeft, ridgeRight - eavesLeft);
        normal = Vector3.Normalize(normal);
        int rows = Math.Max(2, (int)MathF.Round(((eavesLeft + eavesRight) / 2 - (ridgeRight + ridgeLeft) / 2).Length() / rowHeight));

        for (int row = 0; row < rows; row++)
        {
            // Each row reaches 2% of the slope past the foot of the next one, so that no gap opens
            // between them; the last row stops at the ridge.
            float low = (float)row / rows, high = MathF.Min(1, (row + 1f) / rows + 0.02f);
            var lowLeft = Vector3.Lerp(eavesLeft, ridgeLeft, low);
            var lowRight = Vector3.Lerp(eavesRight, ridgeRight, low);
            var highLeft = Vector3.Lerp(eavesLeft, ridgeLeft, high);
            var highRight = Vector3.Lerp(eavesRight, ridgeRight, high);
            int tiles = Math.Max(1, (int)MathF.Round((lowRight - lowLeft).Length() / tileWidth));
            float shift = (row & 1) * 0.5f;
            // Runs one tile further than fits, because odd rows start half a tile early: with 4
            // tiles the first covers 0 to 0.125 and the fifth 0.875 to 1. In even rows the fifth
            // has no width and is skipped.
            for (int tile = 0; tile <= tiles; tile++)
            {
                float from = Math.Clamp((tile - shift) / tiles, 0, 1), to = Math.Clamp((tile + 1 - shift) / tiles, 0, 1);
                if (to - from < 0.01f)
                    continue;
                var own = colour * ((1 + (Random() - 0.5f) * 2 * spread) * (0.92f + 0.14f * low));
                // Lifting the lower edge alone makes each tile lean over the top of the row below.
                var a = Vector3.Lerp(lowLeft, lowRight, from) + normal * lift;
                var b = Vector3.Lerp(lowLeft, lowRight, to) + normal * lift;
                var c = Vector3.Lerp(highLeft, highRight, to);
                var d = Vector3.Lerp(highLeft, highRight, from);
                // The point one normal beneath the tile marks the inside. The dark upper edge
                // reads as the shadow of the next row.
                Quad(a, b, c, d, (a + b + c + d) / 4 - normal, own * 1.10f, own * 1.10f, own * 0.74f, own * 0.74f);
            }
        }
    }

    /// <summary>A roof with two slopes and a ridge along x, standing on walls whose top is at y = 0.</summary>
    public void GableRoof(float width, float depth, float height, Rgb roof, Rgb wall, Rgb trim, float overhang = 0.3f, float thickness = 0.12f)
    {
        // Continues the slope below the wall top: depth 4, height 2 and overhang 0.3 put the eaves
        // at -0.3.
        float eaves = -overhang * height / (depth / 2);
        float halfX = width / 2 + overhang, halfZ = depth / 2 + overhang;
        var inside = new Vector3(0, height * 0.4f, 0);
        for (int side = -1; side <= 1; side += 2)
        {
            // Negating x along with z keeps left and right correct from outside on both slopes.
            TiledSlope(new(-side * halfX, eaves + thickness, side * halfZ), new(side * halfX, eaves + thickness, side * halfZ),
                new(side * halfX, height + thickness, 0), new(-side * halfX, height + thickness, 0), roof);
            Triangle(new(side * width / 2, 0, -depth / 2), new(side * width / 2, 0, depth / 2),
                new(side * width / 2, height, 0), inside, wall * 0.95f, wall * 0.95f, wall * 1.05f);
            for (int front = -1; front <= 1; front += 2)
                BargeBoard(new(side * halfX, eaves - 0.02f, front * halfZ), new(side * halfX, height - 0.02f, 0), side, thickness + 0.1f, trim);
        }
        Box(0, height + thickness - 0.02f, 0, width + overhang * 2 + 0.06f, 0.16f, 0.26f, roof * 0.82f, 0.05f);
        // The inside point lies above the roof, which turns these faces downwards.
        for (int front = -1; front <= 1; front += 2)
            Quad(new(-halfX, eaves, front * halfZ), new(halfX, eaves, front * halfZ),
                new(halfX, height, 0), new(-halfX, height, 0), new(0, height * 2, 0), trim * 0.5f);
    }

    private void BargeBoard(Vector3 foot, Vector3 top, int side, float height, Rgb colour)
    {
        var up = new Vector3(0, height, 0);
        var inwards = new Vector3(-side * 0.18f, 0, 0);
        // The middle of the board's cross-section, halfway along it, so that all four faces turn
        // away from it.
        var inside = (foot + top) / 2 - new Vector3(side * 0.09f, -height / 2, 0);
        Quad(foot, top, top + up, foot + up, inside, colour);
        Quad(foot + up, top + up, top + inwards + up, foot + inwards + up, inside, colour * 1.1f);
        Quad(foot, top, top + inwards, foot + inwards, inside, colour * 0.7f);
        Quad(foot, foot + up, foot + inwards + up, foot + inwards, inside, colour * 0.9f);
    }

    /// <summary>A roof with four slopes; without a ridge length it ends in a point.</summary>
    public void HipRoof(float width, float depth, float height, Rgb roof, float overhang = 0.3f, float ridge = 0, Rgb? trim = null)
    {
        float halfX = width / 2 + overhang, halfZ = depth / 2 + overhang;
        Vector3 frontLeft = new(-halfX, 0, halfZ), frontRight = new(halfX, 0, halfZ), backRight = new(halfX, 0, -halfZ), backLeft = new(-halfX, 0, -halfZ);
        Vector3 ridgeLeft = new(-ridge / 2, height, 0), ridgeRight = new(ridge / 2, height, 0);
        TiledSlope(frontLeft, frontRight, ridgeRight, ridgeLeft, roof);
        // Both ridge corners coincide here, so the slope narrows to a triangle and higher rows
        // hold fewer tiles.
        TiledSlope(frontRight, backRight, ridgeRight, ridgeRight, roof);
        TiledSlope(backRight, backLeft, ridgeLeft, ridgeRight, roof);
        TiledSlope(backLeft, frontLeft, ridgeLeft, ridgeLeft, roof);
        if (trim is { } bar)
        {
            var lift = new Vector3(0, 0.05f, 0);
            foreach (var (corner, top) in new[] { (frontLeft, ridgeLeft), (frontRight, ridgeRight), (backRight, ridgeRight), (backLeft, ridgeLeft) })
                Tube(corner + lift, top + lift, 0.07f, 0.07f, 5, bar);
        }
        Quad(frontLeft, frontRight, backRight, backLeft, new(0, height, 0), (trim ?? 0x6B4A30) * 0.55f);
    }

    /// <summary>A tiled cone that flares at its foot, for towers.</summary>
    public void ConeRoof(float x, float y, float z, float radius, float height, int segments, Rgb roof)
    {
        using var _place = At(x, y, z);
        // The foot covers 45% of the radius in 38% of the height, so it is flatter than the part
        // above.
        float bend = radius * 0.55f, bendHeight = height * 0.38f;
        var top = new Vector3(0, height, 0);
        for (int i = 0; i < segments; i++)
        {
            Vector3 On(int segment, float distance, float up)
            {
                // The negative angle makes rising segments run left to right from outside, as
                // TiledSlope needs. The remainder brings the last edge back to exactly the first.
                var (sin, cos) = MathF.SinCos(-(segment % segments) * MathF.Tau / segments);
                return new(cos * distance, up, sin * distance);
            }
            TiledSlope(On(i, radius, 0), On(i + 1, radius, 0), On(i + 1, bend, bendHeight), On(i, bend, bendHeight), roof, 0.3f, 0.6f, 0.045f, 0.07f);
            TiledSlope(On(i, bend, bendHeight), On(i + 1, bend, bendHeight), top, top, roof, 0.3f, 0.6f, 0.045f, 0.07f);
            Triangle(On(i, radius, 0), On(i + 1, radius, 0), Vector3.Zero, top, roof * 0.4f);
        }
    }
}
