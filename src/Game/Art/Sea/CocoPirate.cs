using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>The captain of the pirates: a hard nut with a butter knife. Faces +z, as troops do.</summary>
public static class CocoPirates
{
    private static readonly Rgb s_shell = 0xB87C4A, s_cloth = 0xE4473B;

    public static void CocoPirate(this MeshBuilder m)
    {
        var body = new Vector3(0.46f, 0.44f, 0.43f);
        m.ShortLegs(s_shell, 0x3A2C30);
        m.Egg(0.74f, body, s_shell, segments: 18, rows: 9);
        m.Stripes(0.74f, body, 9, 0.025f, 0x7E4C2C);
        m.FaceOn(0.74f, body, 0.80f, mood: Mood.Sly, lids: 0x5A3424);
        // The patch on one eye, its string around the head.
        using (m.Turned(0.15f, 0.81f, 0.42f, 90, 18, 0))
            m.Cylinder(0, 0, 0, 0.145f, 0.12f, 0.07f, 12, 0x2E2632);
        m.Lathe(0, 0.93f, -0.01f, [(0.43f, 0), (0.42f, 0.1f), (0.3f, 0.25f), (0, 0.31f)], 18, s_cloth, true);
        foreach (var dot in new Vector3[] { new(-0.24f, 1.02f, 0.33f), new(0, 1.1f, 0.34f), new(0.24f, 1.02f, 0.33f) })
            m.Ball(dot.X, dot.Y, dot.Z, 0.05f, 0.05f, 0.04f, White, 1);
        m.Tube(new(-0.38f, 0.98f, -0.05f), new(-0.64f, 0.8f, 0), 0.08f, 0.03f, 7, s_cloth);
        m.Tube(new(-0.38f, 0.98f, -0.05f), new(-0.58f, 0.68f, 0.06f), 0.07f, 0.03f, 7, s_cloth * 0.85f);
        m.ThinArms(s_shell, 0x6F4226, 0.4f);
        // Butter has no chance.
        m.Box(0.54f, 0.5f, 0.2f, 0.09f, 0.22f, 0.09f, DarkWood, 0.02f);
        m.Box(0.54f, 0.7f, 0.2f, 0.24f, 0.05f, 0.12f, Gold, 0.01f);
        m.Box(0.56f, 0.74f, 0.2f, 0.15f, 0.52f, 0.04f, Steel, 0.02f);
        m.Ball(0.58f, 1.26f, 0.2f, 0.085f, 0.09f, 0.02f, Steel, 2);
    }
}
