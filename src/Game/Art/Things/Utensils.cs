/*
 * Adds kitchen tools to a MeshBuilder, drawing the long ones along y and letting a scope opened
 * first tilt the whole tool. Leaning supplies the tilt shared by spoon, knife, fork and spatula,
 * and Handle the grip shared by knife, chopper and spatula. The scope has to be opened before the
 * first shape and held to the end of the method, or parts would be left untilted.
 */
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>The tools of a cook, for pictures; the finer ones in gold.</summary>
public static class Utensils
{
    /// <summary>
    /// The caller must keep the returned scope in a using, since the tilt lasts as long as the
    /// scope. The shift of -0.3 brings the tool, which leans towards +x, back over the middle.
    /// </summary>
    private static MeshBuilder.Scope Leaning(this MeshBuilder m) => m.Turned(-0.3f, 0, 0, 0, 0, -34);

    /// <summary>
    /// Runs from y = 0 to the given length. Callers start the next part 0.02 below that end, such
    /// as the knife's guard at 0.44 on a grip of 0.46, so a new length means moving what sits on
    /// it.
    /// </summary>
    private static void Handle(this MeshBuilder m, Rgb colour, float length = 0.62f)
    {
        m.Lathe(0, 0, 0, [(0.05f, 0), (0.085f, 0.04f), (0.07f, length * 0.5f), (0.085f, length * 0.9f), (0.04f, length)], 9, colour, true);
        m.Ball(0, 0.03f, 0, 0.09f, 0.07f, 0.09f, Gold, 1);
    }

    public static void Spoon(this MeshBuilder m, Rgb metal)
    {
        using var _leaning = m.Leaning();
        m.Lathe(0, 0, 0, [(0.06f, 0), (0.075f, 0.05f), (0.045f, 0.5f), (0.05f, 0.75f)], 8, metal * 0.9f, true);
        m.Ball(0, 0.98f, 0, 0.22f, 0.3f, 0.08f, metal, 2);
        // Reaches z = 0.10 against the larger ball's 0.08, so this darker one shows only in front
        // and reads as the hollow.
        m.Ball(0, 0.98f, 0.06f, 0.15f, 0.22f, 0.04f, metal * 0.78f, 2);
    }

    public static void Knife(this MeshBuilder m, Rgb blade, Rgb grip)
    {
        using var _leaning = m.Leaning();
        m.Handle(grip, 0.46f);
        m.Box(0, 0.44f, 0, 0.22f, 0.07f, 0.12f, Gold, 0.02f);
        using (m.At(0.02f, 0.5f, 0))
            m.Extrude([new(-0.1f, 0), new(0.14f, 0), new(0.14f, 0.46f), new(-0.06f, 0.78f), new(-0.1f, 0.74f)], 0.05f, blade, White);
    }

    public static void Fork(this MeshBuilder m, Rgb metal)
    {
        using var _leaning = m.Leaning();
        m.Lathe(0, 0, 0, [(0.06f, 0), (0.075f, 0.05f), (0.045f, 0.45f), (0.055f, 0.7f)], 8, metal * 0.9f, true);
        m.TaperedBox(0, 0.66f, 0, 0.1f, 0.06f, 0.42f, 0.06f, 0.2f, metal, 0.02f);
        for (int tine = -1; tine <= 1; tine++)
            m.TaperedBox(tine * 0.16f, 0.84f, 0, 0.09f, 0.06f, 0.05f, 0.04f, 0.4f, metal, 0.015f);
    }

    public static void Chopper(this MeshBuilder m, Rgb blade)
    {
        using var _leaning = m.Turned(-0.25f, 0, 0, 0, 0, -28);
        m.Handle(DarkWood, 0.48f);
        m.Box(0.12f, 0.46f, 0, 0.52f, 0.66f, 0.07f, blade, 0.025f);
        m.Box(0.4f, 0.46f, 0, 0.07f, 0.66f, 0.05f, White);
        m.Ball(0, 0.98f, 0.03f, 0.05f, 0.05f, 0.03f, Dark, 1);
    }

    public static void RollingPin(this MeshBuilder m)
    {
        using var _leaning = m.Turned(0, 0.45f, 0, 0, 0, -58);
        m.Cylinder(0, -0.42f, 0, 0.2f, 0.2f, 0.84f, 14, LightWood, 0.04f);
        foreach (int end in Sides)
        {
            // Cylinders grow upwards from y, so the lower grip starts at -0.66 to end at -0.42,
            // where the roller begins.
            m.Cylinder(0, end > 0 ? 0.42f : -0.66f, 0, 0.07f, 0.07f, 0.24f, 9, Wood);
            m.Ball(0, end * 0.68f, 0, 0.1f, 0.08f, 0.1f, Red, 1);
        }
    }

    public static void Pot(this MeshBuilder m, Rgb metal)
    {
        m.Lathe(0, 0, 0, [(0.4f, 0), (0.46f, 0.06f), (0.46f, 0.46f), (0.5f, 0.5f)], 18, metal, true);
        m.Lathe(0, 0.5f, 0, [(0.5f, 0), (0.44f, 0.1f), (0.2f, 0.2f), (0, 0.22f)], 18, metal * 1.12f, true);
        m.Ball(0, 0.77f, 0, 0.09f, 0.08f, 0.09f, DarkWood, 1);
        foreach (int side in Sides)
            m.Box(side * 0.54f, 0.3f, 0, 0.2f, 0.1f, 0.26f, metal * 0.75f, 0.04f);
        m.Shine(-0.24f, 0.34f, 0.38f, 0.06f);
    }

    public static void Ladle(this MeshBuilder m, Rgb metal)
    {
        using var _leaning = m.Turned(0.25f, 0.05f, 0, 0, 0, 26);
        // The last two points turn back inwards below the rim, which closes the bowl with a
        // shallow dip.
        m.Lathe(0, 0, 0, [(0, 0), (0.26f, 0.1f), (0.32f, 0.3f), (0.26f, 0.28f), (0, 0.22f)], 14, metal, true);
        m.Tube(new(0.28f, 0.28f, 0), new(0.22f, 1.05f, 0), 0.045f, 0.04f, 7, metal * 0.92f);
        m.Tube(new(0.22f, 1.05f, 0), new(0.04f, 1.14f, 0), 0.04f, 0.035f, 7, metal * 0.92f);
    }

    public static void ChefHat(this MeshBuilder m, float y = 0, float size = 1)
    {
        // Height and scale apply to the whole hat, so it can be set on heads of different sizes.
        using var _place = m.At(0, y, 0, 0, size);
        m.Cylinder(0, 0, 0, 0.34f, 0.36f, 0.34f, 16, White, 0.02f);
        m.Cylinder(0, 0.04f, 0, 0.365f, 0.37f, 0.09f, 16, Red);
        foreach (var (x, up, z) in new[] { (-0.24f, 0.5f, 0.06f), (0.24f, 0.5f, 0.06f), (0f, 0.52f, 0.2f), (0f, 0.54f, -0.2f), (0f, 0.68f, 0f) })
            m.Ball(x, up, z, 0.26f, 0.24f, 0.26f, White, 2);
    }

    public static void Spatula(this MeshBuilder m, Rgb metal, Rgb grip)
    {
        using var _leaning = m.Leaning();
        m.Handle(grip, 0.44f);
        m.Box(0, 0.42f, 0, 0.07f, 0.26f, 0.05f, metal * 0.9f);
        m.TaperedBox(0, 0.66f, 0, 0.3f, 0.05f, 0.42f, 0.04f, 0.5f, metal, 0.02f);
        // The slots are dark strips, not holes: they reach z = 0.035, just beyond the face of the
        // blade.
        for (int slot = -1; slot <= 1; slot++)
            m.Box(slot * 0.1f, 0.76f, 0.02f, 0.045f, 0.28f, 0.03f, Dark);
    }
}
