/*
 * Builds the basic solids and passes their faces to Triangle, Quad and RoundTriangle. Boxes go
 * through Tapered, while posts and bars go through Lathe, Tube by way of Cylinder. Flat faces
 * carry a point inside the solid that settles which side is out; round ones carry a normal at each
 * corner instead. Most solids open a placement for the length of the call, but Extrude and Star
 * build straight into the current one. Where colours stray, each solid draws from the shared
 * random numbers, so adding or reordering solids changes the later ones for the same seed.
 */
using System.Numerics;

namespace Velmor.Engine.Models;

public sealed partial class MeshBuilder
{
    /// <summary>A box whose foot is centred on the given place; bevelled edges catch the light.</summary>
    public void Box(float x, float y, float z, float width, float height, float depth, Rgb colour, float bevel = 0, float turn = 0)
    {
        // Tapered takes the depth before the height, unlike this method. Equal sizes at foot and
        // top give upright sides.
        using (At(x, y, z, turn))
            Tapered(width, depth, width, depth, height, colour, bevel);
    }

    /// <summary>A box whose top has another size than its foot.</summary>
    public void TaperedBox(float x, float y, float z, float width, float depth, float topWidth, float topDepth, float height,
        Rgb colour, float bevel = 0, float turn = 0)
    {
        using (At(x, y, z, turn))
            Tapered(width, depth, topWidth, topDepth, height, colour, bevel);
    }

    private void Tapered(float width, float depth, float topWidth, float topDepth, float height, Rgb colour, float bevel)
    {
        var own = Strayed(colour);
        float halfX = width / 2, halfY = height / 2, halfZ = depth / 2;
        // Keeps the bevel below the smallest half size, so that the flat faces never shrink to
        // nothing: a box 0.1 high has a half height of 0.05 and allows at most 0.045.
        float b = MathF.Min(bevel, MathF.Min(halfX, MathF.Min(halfY, halfZ)) * 0.9f);
        var inside = new Vector3(0, halfY, 0);

        // Takes a point measured from the middle of the untapered box, moves the foot to y = 0 and
        // scales x and z by height. With width 2 and topWidth 1, a point at x = 1 halfway up lands
        // on 0.75. The height must not be zero, since it divides here and in ColourAt.
        Vector3 Shape(float px, float py, float pz)
        {
            float up = (py + halfY) / height;
            float scaleX = width > 0 ? 1 + (topWidth / width - 1) * up : 1;
            float scaleZ = depth > 0 ? 1 + (topDepth / depth - 1) * up : 1;
            return new(px * scaleX, py + halfY, pz * scaleZ);
        }

        Rgb ColourAt(Vector3 point, float brightness) => Shaded(own, point.Y / height) * brightness;

        void Face(Vector3 p, Vector3 q, Vector3 r, Vector3 s, float brightness = 1)
        {
            p = Shape(p.X, p.Y, p.Z);
            q = Shape(q.X, q.Y, q.Z);
            r = Shape(r.X, r.Y, r.Z);
            s = Shape(s.X, s.Y, s.Z);
            Quad(p, q, r, s, inside, ColourAt(p, brightness), ColourAt(q, brightness), ColourAt(r, brightness), ColourAt(s, brightness));
        }

        for (int side = -1; side <= 1; side += 2)
        {
            Face(new(side * halfX, -halfY + b, -halfZ + b), new(side * halfX, halfY - b, -halfZ + b),
                new(side * halfX, halfY - b, halfZ - b), new(side * halfX, -halfY + b, halfZ - b));
            // Without a bevel the face at the foot is left out; with one it is built, since the
            // bevel lifts the sides off the ground.
            if (side > 0 || b > 0)
                Face(new(-halfX + b, side * halfY, -halfZ + b), new(halfX - b, side * halfY, -halfZ + b),
                    new(halfX - b, side * halfY, halfZ - b), new(-halfX + b, side * halfY, halfZ - b));
            Face(new(-halfX + b, -halfY + b, side * halfZ), new(-halfX + b, halfY - b, side * halfZ),
                new(halfX - b, halfY - b, side * halfZ), new(halfX - b, -halfY + b, side * halfZ));
        }
        if (b <= 0)
            return;

        // Joins the inset faces with a strip along each of the 12 edges and a triangle at each of
        // the 8 corners. The signs change meaning between strips: sx stands for z in the second,
        // and sy for z in the third.
        for (int sx = -1; sx <= 1; sx += 2)
        {
            for (int sy = -1; sy <= 1; sy += 2)
            {
                float light = sy > 0 ? 1.1f : 0.95f;
                Face(new(sx * halfX, sy * (halfY - b), -halfZ + b), new(sx * halfX, sy * (halfY - b), halfZ - b),
                    new(sx * (halfX - b), sy * halfY, halfZ - b), new(sx * (halfX - b), sy * halfY, -halfZ + b), light);
                Face(new(-halfX + b, sy * (halfY - b), sx * halfZ), new(halfX - b, sy * (halfY - b), sx * halfZ),
                    new(halfX - b, sy * halfY, sx * (halfZ - b)), new(-halfX + b, sy * halfY, sx * (halfZ - b)), light);
                Face(new(sx * halfX, -halfY + b, sy * (halfZ - b)), new(sx * halfX, halfY - b, sy * (halfZ - b)),
                    new(sx * (halfX - b), halfY - b, sy * halfZ), new(sx * (halfX - b), -halfY + b, sy * halfZ), 1.06f);
                for (int sz = -1; sz <= 1; sz += 2)
                {
                    // Each point lies on one of the three faces that meet here, at the ends of the
                    // three strips, so the triangle closes the hole between them.
                    var p = Shape(sx * halfX, sy * (halfY - b), sz * (halfZ - b));
                    var q = Shape(sx * (halfX - b), sy * halfY, sz * (halfZ - b));
                    var r = Shape(sx * (halfX - b), sy * (halfY - b), sz * halfZ);
                    Triangle(p, q, r, inside, ColourAt(p, light), ColourAt(q, light), ColourAt(r, light));
                }
            }
        }
    }

    /// <summary>
    /// A turned solid: the profile runs from foot to top, each point a radius and a height.
    /// Soft profiles are lit without creases; <paramref name="bands"/> colours the stretches between the points.
    /// </summary>
    public void Lathe(float x, float y, float z, ReadOnlySpan<(float Radius, float Height)> profile,
        int segments, Rgb colour, bool soft = false, Rgb[]? bands = null)
    {
        // Drawn even when bands replace this colour, so passing bands does not shift the random
        // numbers that follow. The bands themselves do not stray.
        var own = Strayed(colour);
        float low = float.MaxValue, high = float.MinValue;
        foreach (var (_, height) in profile)
            (low, high) = (MathF.Min(low, height), MathF.Max(high, height));
        // The lower limit avoids dividing by zero when the whole profile lies at one height, as
        // for a flat disc.
        float span = MathF.Max(0.001f, high - low);
        segments *= Roundness;

        Span<Vector2> slopes = stackalloc Vector2[profile.Length - 1];
        for (int i = 0; i < slopes.Length; i++)
        {
            var along = new Vector2(profile[i + 1].Radius - profile[i].Radius, profile[i + 1].Height - profile[i].Height);
            // Turns the stretch a quarter to get its outward normal: straight up (0, 1) gives (1,
            // 0), and a lid running in to the axis (-1, 0) gives (0, 1). This is why the profile
            // must run from foot to top. Two equal points have no direction and take a sideways
            // one.
            slopes[i] = along.LengthSquared() > 0 ? Vector2.Normalize(new(along.Y, -along.X)) : Vector2.UnitX;
        }

        using var _place = At(x, y, z);
        for (int i = 0; i < slopes.Length; i++)
        {
            var (lower, upper) = (profile[i], profile[i + 1]);
            // Soft profiles share the averaged normal of both stretches at a point, which hides
            // the crease; the two ends keep their own. The tiny addition keeps Normalize from
            // receiving zero when the two normals cancel out.
            var lowerSlope = soft && i > 0 ? Vector2.Normalize(slopes[i - 1] + slopes[i] + new Vector2(1e-5f, 0)) : slopes[i];
            var upperSlope = soft && i < slopes.Length - 1 ? Vector2.Normalize(slopes[i] + slopes[i + 1] + new Vector2(1e-5f, 0)) : slopes[i];
            // Stretches beyond the last band reuse its colour, so the array needs at least one
            // entry.
            var band = bands is null ? own : bands[Math.Min(i, bands.Length - 1)];
            var lowerColour = Shaded(band, (lower.Height - low) / span);
            var upperColour = Shaded(band, (upper.Height - low) / span);

            Point On((float Radius, float Height) point, Vector2 slope, Rgb shade, int segment)
            {
                // The remainder makes the last column repeat the first exactly, so its corners can
                // merge when the mesh is welded.
                var (sin, cos) = MathF.SinCos(segment % segments * MathF.Tau / segments);
                return new(new(cos * point.Radius, point.Height, sin * point.Radius), new(cos * slope.X, slope.Y, sin * slope.X), shade);
            }

            for (int k = 0; k < segments; k++)
            {
                var a = On(lower, lowerSlope, lowerColour, k);
                var c = On(upper, upperSlope, upperColour, k + 1);
                // A panel is two triangles. Where one end lies on the axis, the triangle with its
                // edge there has no area and is skipped.
                if (lower.Radius > 0)
                    RoundTriangle(a, On(lower, lowerSlope, lowerColour, k + 1), c);
                if (upper.Radius > 0)
                    RoundTriangle(a, c, On(upper, upperSlope, upperColour, k));
            }
        }
    }

    /// <summary>A round post, or a cone where the radius at the top differs.</summary>
    public void Cylinder(float x, float y, float z, float radius, float topRadius, float height, int segments, Rgb colour, float bevel = 0)
    {
        // The last point on the axis closes the top with a lid. Nothing closes the foot, so it is
        // open from below.
        if (bevel > 0)
            Lathe(x, y, z, [(radius, 0), (topRadius, height - bevel), (topRadius - bevel, height), (0, height)], segments, colour);
        else
            Lathe(x, y, z, [(radius, 0), (topRadius, height), (0, height)], segments, colour);
    }

    /// <summary>A round bar between two points.</summary>
    public void Tube(Vector3 from, Vector3 to, float radius, float endRadius, int segments, Rgb colour)
    {
        // The two points must differ, because the length divides the direction.
        float length = (to - from).Length();
        var along = (to - from) / length;
        // A nearly upright bar is crossed with x instead of y, since a cross product with a
        // parallel axis would vanish.
        var right = Vector3.Normalize(Vector3.Cross(MathF.Abs(along.Y) > 0.99f ? Vector3.UnitX : Vector3.UnitY, along));
        var forward = Vector3.Cross(right, along);
        // The rows are where the x, y and z axes go, followed by the origin. The cylinder's foot
        // thus lands on from and its top on to, which leaves the from end open and gives it the
        // foot shade.
        using (Placed(new Matrix4x4(
            right.X, right.Y, right.Z, 0, along.X, along.Y, along.Z, 0, forward.X, forward.Y, forward.Z, 0, from.X, from.Y, from.Z, 1)))
        {
            Cylinder(0, 0, 0, radius, endRadius, length, segments, colour);
        }
    }

    /// <summary>
    /// A ball with its middle at the given place. Detail 0 has 20 faces, each step four times as many.
    /// <paramref name="rough"/> moves the corners at random; faceted balls (not smooth) are stones.
    /// </summary>
    public void Ball(float x, float y, float z, float radiusX, float radiusY, float radiusZ,
        Rgb colour, int detail = 1, bool smooth = true, float rough = 0, float shade = 0.22f)
    {
        var own = Strayed(colour);
        var radii = new Vector3(radiusX, radiusY, radiusZ);
        // Any Roundness above 1 adds a single step of detail, unlike Lathe, which multiplies its
        // segments.
        var (points, faces) = Sphere.OfDetail(detail + (Roundness > 1 ? 1 : 0));
        Span<Vector3> places = stackalloc Vector3[points.Length];
        // Corners are moved before the faces are built, so neighbouring faces still meet. A rough
        // of 0.1 scales each by 0.9 to 1.1.
        for (int i = 0; i < points.Length; i++)
            places[i] = points[i] * radii * (1 + (rough > 0 ? (Random() - 0.5f) * 2 * rough : 0));
        Rgb ColourAt(Vector3 point) => own * (1 - shade + shade * 1.4f * (point.Y + 1) / 2);

        using var _place = At(x, y, z);
        for (int i = 0; i < faces.Length; i += 3)
        {
            int a = faces[i], b = faces[i + 1], c = faces[i + 2];
            if (smooth)
            {
                // Dividing by the radii gives the normal of a stretched ball: the more it is
                // flattened along an axis, the more its normals lean that way. Roughness does not
                // affect them.
                RoundTriangle(
                    new(places[a], points[a] / radii, ColourAt(points[a])),
                    new(places[b], points[b] / radii, ColourAt(points[b])),
                    new(places[c], points[c] / radii, ColourAt(points[c])));
            }
            else
            {
                float light = 1 + (Random() - 0.5f) * 0.1f;
                Triangle(places[a], places[b], places[c], Vector3.Zero, ColourAt(points[a]) * light, ColourAt(points[b]) * light, ColourAt(points[c]) * light);
            }
        }
    }

    /// <summary>A board cut along a convex outline in the x-y plane, its thickness centred on z = 0.</summary>
    public void Extrude(ReadOnlySpan<Vector2> outline, float thickness, Rgb colour, Rgb? edge = null)
    {
        var face = Strayed(colour);
        var rim = edge ?? face * 0.9f;
        // The average of the corners lies inside a convex outline, so it serves both as the hub of
        // the two faces and as the inside point for the rim.
        var middle = Vector2.Zero;
        foreach (var point in outline)
            middle += point / outline.Length;
        for (int i = 0; i < outline.Length; i++)
        {
            var (a, b) = (outline[i], outline[(i + 1) % outline.Length]);
            float half = thickness / 2;
            Quad(new(a, -half), new(b, -half), new(b, half), new(a, half), new(middle, 0), rim);
            for (int side = -1; side <= 1; side += 2)
                Triangle(new(middle, side * half), new(a, side * half), new(b, side * half), new(middle, 0), face);
        }
    }

    /// <summary>A raised star that stands in the x-y plane around the origin.</summary>
    public void Star(float radius, float innerRadius, float thickness, Rgb colour, int points = 5)
    {
        for (int i = 0; i < points * 2; i++)
        {
            Vector3 Tip(int n)
            {
                // Even corners are tips and odd ones notches. With 5 points they lie 36 degrees
                // apart, and the first tip points straight up.
                var (sin, cos) = MathF.SinCos(n * MathF.PI / points + MathF.PI / 2);
                return new Vector3(cos, sin, 0) * (n % 2 == 0 ? radius : innerRadius);
            }
            var face = colour * (i % 2 == 0 ? 1.08f : 0.88f);
            // The middle is raised and the rim has no thickness, so alternating shades make each
            // arm look folded along its ridge.
            Triangle(Tip(i), Tip(i + 1), new(0, 0, thickness), Vector3.Zero, face, face, face * 1.05f);
            Triangle(Tip(i), Tip(i + 1), new(0, 0, -thickness), Vector3.Zero, face);
        }
    }
}
