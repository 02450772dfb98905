/*
 * Builds an airship as one mesh, with a propeller attached as a separate turning part. The hull is
 * a tube of rings along an arched spine: On gives a point on its skin, and Spine the centre line
 * beneath it. Basket, ropes, wings and pot are fixed solids placed to meet that hull, so a change
 * to the curve means checking them too.
 */
using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>A croissant that flies on king soup. Its bow points to +x, the basket's floor is at y = 0.</summary>
public static class Airship
{
    /// <summary>
    /// Sides counts the faces around the hull; the two sides of the ship come from Fittings.Sides,
    /// hence its full name below.
    /// </summary>
    private const int Rings = 15, Sides = 14;

    public static void CroissantAirship(this MeshBuilder m)
    {
        for (int ring = 0; ring < Rings; ring++)
        {
            // Each layer of dough overlaps the one further out.
            var crust = ((Rgb)0xE8A24A).Mix(0xB86A26, ring % 2 == 0 ? 0.15f : 0.5f);
            // A layer starts at 1.09 of the thickness and ends at 0.97, so each ring shows a step.
            // The spine's point marks the inside.
            for (int side = 0; side < Sides; side++)
                m.Quad(On(ring, side, 1.09f), On(ring, side + 1, 1.09f), On(ring + 1, side + 1, 0.97f),
                    On(ring + 1, side, 0.97f), Spine((ring + 0.5f) / Rings), crust);
        }
        foreach (int side in Fittings.Sides)
        {
            m.Tube(new(side * 0.5f, 0.55f, 0.3f), new(side * 0.85f, 1.7f, 0.4f), 0.03f, 0.03f, 5, DarkWood);
            m.Tube(new(side * 0.5f, 0.55f, -0.3f), new(side * 0.85f, 1.7f, -0.4f), 0.03f, 0.03f, 5, DarkWood);
            // Wings of wafer.
            m.Box(0.1f, 2.1f, side * 1.35f, 0.95f, 0.09f, 1.5f, 0xF7DCA0, 0.03f);
            for (int rib = 0; rib < 4; rib++)
                m.Box(0.1f, 2.16f, side * (0.85f + rib * 0.34f), 0.95f, 0.06f, 0.06f, 0xD9A458);
        }
        m.TaperedBox(0, 0, 0, 1.25f, 0.72f, 1.45f, 0.86f, 0.6f, LightWood, 0.06f);
        m.Box(0, 0.34f, 0, 1.44f, 0.09f, 0.87f, Red);
        m.Ball(-0.25f, 0.7f, 0, 0.34f, 0.26f, 0.3f, 0xFFC233, 2);
        // The pot that drives it.
        m.Cylinder(0.35f, 0.55f, 0, 0.2f, 0.24f, 0.3f, 12, Iron);
        m.Tube(new(-0.7f, 0.35f, 0), new(-1.05f, 0.35f, 0), 0.07f, 0.07f, 6, DarkIron);
        // Built around its own origin so that it spins about its hub, then attached at the shaft's
        // end.
        var propeller = new MeshBuilder();
        propeller.Box(0, -0.55f, 0, 0.05f, 1.1f, 0.17f, Steel, 0.02f);
        propeller.Box(0, -0.08f, 0, 0.05f, 0.17f, 1.1f, Steel, 0.02f);
        m.Attach(-1.08f, 0.35f, 0, new TurningPart(propeller.Build(), Vector3.UnitX, 700));
    }

    private static Vector3 Spine(float along)
    {
        // Runs from -1 to 1. Squared, it lowers both tips by 0.62, from 2.35 to 1.73.
        float across = along * 2 - 1;
        return new(across * 2.1f, 2.35f - across * across * 0.62f, 0);
    }

    private static Vector3 On(int ring, int side, float swollen)
    {
        // The margin of 0.04 keeps the sine above zero at the tips, where Pow would turn a
        // negative into NaN; they stay about 0.18 thick, against 0.86 amidships.
        float along = ring / (float)Rings, thick = MathF.Pow(MathF.Sin(MathF.PI * (0.04f + along * 0.92f)), 0.75f) * 0.86f * swollen;
        // The remainder makes side 14 the same point as side 0, which closes the seam exactly.
        var (sin, cos) = MathF.SinCos(side % Sides * MathF.Tau / Sides);
        return Spine(along) + new Vector3(0, cos * thick, sin * thick);
    }
}
