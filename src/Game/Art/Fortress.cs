using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>What stands on fight fields. The gate faces +x.</summary>
public static class Fortress
{
    public static void Gate(this MeshBuilder m, Rgb team)
    {
        foreach (int side in Sides)
        {
            using (m.At(0, 0, side * 1.75f))
                m.GateTower(team);
            using (m.At(-0.1f, 0, side * 4.3f))
            using (m.Scaled(1, 1, 0.78f))
                m.WallPiece(team);
        }
        m.Box(0, 2.0f, 0, 1.3f, 1.15f, 2.2f, Stone, 0.05f);
        m.Box(0.05f, 3.15f, 0, 1.45f, 0.18f, 2.0f, Brick, 0.04f);
        for (int i = -1; i <= 1; i++)
            m.Box(0.62f, 3.3f, i * 0.62f, 0.24f, 0.3f, 0.34f, Stone, 0.04f);
        m.GateWing(team);
        m.Box(0.68f, 2.2f, 0, 0.05f, 0.85f, 0.95f, team, 0.01f);
        m.Box(0.71f, 2.45f, 0, 0.04f, 0.36f, 0.36f, Gold, 0.02f);
        m.Box(0.72f, 3.0f, 0, 0.08f, 0.08f, 1.15f, DarkWood, 0.02f);
    }

    private static void GateTower(this MeshBuilder m, Rgb team)
    {
        m.Lathe(0, -0.1f, 0, [(1.02f, 0), (0.94f, 0.5f), (0.88f, 3.1f), (1.06f, 3.3f), (1.06f, 3.75f), (0.86f, 3.75f), (0.86f, 3.55f), (0, 3.55f)], 16, Stone);
        m.Seed(6);
        m.ColourSpread = 0.08f;
        for (int i = 0; i < 16; i++)
        {
            float angle = i * 2.4f;
            m.Box(MathF.Cos(angle) * 0.9f, 0.35f + i % 6 * 0.46f, MathF.Sin(angle) * 0.9f, 0.12f, 0.2f, 0.42f, Brick, 0.03f, -angle * 180 / MathF.PI);
        }
        m.ColourSpread = 0;
        m.Battlements(0.95f, 3.7f, 8, Stone);
        m.Cylinder(0, 3.6f, 0, 0.62f, 0.60f, 0.75f, 12, Wall);
        m.ConeRoof(0, 4.3f, 0, 0.95f, 1.45f, 12, team);
        m.Knob(0, 5.8f, 0, 0.11f);
        m.Flag(0, 5.75f, 0, 0.95f, team, 0.7f);
        m.Glow = 0.5f;
        m.Box(0.88f, 1.9f, 0, 0.08f, 0.5f, 0.24f, 0xFFD070, 0.02f);
        m.Glow = 0;
    }

    private static void GateWing(this MeshBuilder m, Rgb team)
    {
        m.Box(0.3f, 0, 0, 0.5f, 2.05f, 1.75f, 0x6B4226, 0.03f);
        for (int i = -3; i <= 3; i++)
            m.Box(0.56f, 0, i * 0.24f, 0.06f, 2.0f, 0.2f, i % 2 == 0 ? 0x96602F : 0x8A5528, 0.02f);
        foreach (float y in new[] { 0.35f, 1.0f, 1.6f })
            m.Box(0.61f, y, 0, 0.05f, 0.13f, 1.75f, DarkIron, 0.01f);
        using (m.Turned(0.66f, 1.15f, 0, 0, 0, -90))
        {
            m.Glow = 0.2f;
            m.Cylinder(0, 0, 0, 0.3f, 0.3f, 0.07f, 14, Gold, 0.02f);
            m.Cylinder(0, 0.05f, 0, 0.2f, 0.2f, 0.06f, 14, team, 0.02f);
            m.Glow = 0;
        }
    }

    private static void WallPiece(this MeshBuilder m, Rgb team)
    {
        m.Seed(9);
        m.Box(0, -0.1f, 0, 0.95f, 1.75f, 4.5f, Stone, 0.04f);
        m.ColourSpread = 0.08f;
        for (int i = 0; i < 18; i++)
            m.Box(0.48f, 0.1f + i % 4 * 0.38f, -2.0f + i / 4 * 0.95f + i % 2 * 0.2f, 0.06f, 0.24f, 0.5f, Brick, 0.03f);
        m.ColourSpread = 0;
        for (int i = 0; i < 6; i++)
            m.Box(0.28f, 1.6f, -1.9f + i * 0.76f, 0.32f, 0.36f, 0.42f, Stone, 0.04f);
        m.Box(0.5f, 0.5f, -0.2f, 0.05f, 0.8f, 0.62f, team, 0.01f);
        m.Box(0.52f, 1.25f, -0.2f, 0.07f, 0.07f, 0.78f, DarkWood);
    }

    /// <summary>The height of the bridge above its ends, from 0 to 1 along its way.</summary>
    public static float BridgeRise(float along) => 0.42f * MathF.Sin(Math.Clamp(along, 0, 1) * MathF.PI);

    /// <summary>An arched wooden bridge along x; its ends lie at y = 0.</summary>
    public static void Bridge(this MeshBuilder m, float length = 3.6f, float width = 2.2f)
    {
        const int Boards = 16;
        m.Seed(2);
        m.ColourSpread = 0.07f;
        for (int i = 0; i < Boards; i++)
        {
            float along = (i + 0.5f) / Boards, slope = MathF.Atan(MathF.Cos(along * MathF.PI) * 0.42f * MathF.PI / length);
            using (m.Turned(-length / 2 + along * length, BridgeRise(along) - 0.09f, 0, 0, 0, slope * 180 / MathF.PI))
                m.Box(0, 0, 0, length / Boards + 0.01f, 0.16f, width, 0xD9A266, 0.03f);
        }
        m.ColourSpread = 0;
        float rail = width / 2 + 0.02f;
        foreach (int side in Sides)
        {
            for (int i = 0; i <= 4; i++)
            {
                float x = -length / 2 + i / 4f * length, y = BridgeRise(i / 4f);
                m.Box(x, y - 0.1f, side * rail, 0.2f, 0.72f, 0.2f, i % 4 == 0 ? Stone : Wood, 0.04f);
                if (i % 4 == 0)
                    m.Knob(x, y + 0.67f, side * rail, 0.13f);
            }
            for (int i = 0; i < 8; i++)
            {
                float from = i / 8f, to = (i + 1) / 8f;
                m.Tube(new(-length / 2 + from * length, BridgeRise(from) + 0.45f, side * rail), new(-length / 2 + to * length, BridgeRise(to) + 0.45f, side * rail), 0.055f, 0.055f, 5, LightWood);
            }
            foreach (float x in new[] { -0.55f, 0.55f })
                m.Box(x, -1.9f, side * 0.75f, 0.3f, 2.0f, 0.3f, DarkStone, 0.04f);
        }
    }
}
