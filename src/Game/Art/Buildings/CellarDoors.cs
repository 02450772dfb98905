/*
 * Shapes two entrances to the cellars by turning a profile of radius and height pairs into a round
 * body and then adding a mine mouth. Both bodies are centred at z -0.2, so the cream, the candle
 * and the cuts in the crust are laid out around that line and must move with it.
 */
using Velmor.Engine.Models;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>The ways below the island: a slice of layer cake with a mine in it, and a bread oven that somebody lives in.</summary>
public static class CellarDoors
{
    public static void CakeCellar(this MeshBuilder m)
    {
        Rgb sponge = 0xE0AC6A, cream = 0xFFF3DC, jam = 0xC83A2A, icing = 0x6A3A24;
        // Ten points make nine strips, and bands gives a colour to each from the foot up, so a
        // point added to the profile needs a colour as well. The fourth, jam, is the narrow ledge
        // from 0.56 to 0.58.
        m.Lathe(0, 0, -0.2f, [(1.16f, 0), (1.14f, 0.42f), (1.18f, 0.44f), (1.18f, 0.56f),
            (1.1f, 0.58f), (1.08f, 0.98f), (1.14f, 1), (1.12f, 1.2f), (0.96f, 1.3f), (0, 1.34f)],
            24, icing, bands: [sponge, cream, cream, jam, sponge, sponge, icing, icing, icing]);
        for (int i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 7 + 0.3f);
            m.Ball(sin * 0.82f, 1.34f, cos * 0.82f - 0.2f, 0.17f, 0.14f, 0.17f, cream, 1);
        }
        m.Cylinder(0, 1.3f, -0.2f, 0.07f, 0.07f, 0.55f, 8, Blossom);
        m.Glow = 0.9f;
        m.Lathe(0, 1.86f, -0.2f, [(0.05f, 0), (0.1f, 0.1f), (0, 0.32f)], 8, 0xFFB040);
        m.Glow = 0;
        m.MineMouth(0, 0.86f, Wood);
    }

    public static void BreadOven(this MeshBuilder m)
    {
        Rgb crust = 0xB87438, burnt = 0x6A4230;
        m.Lathe(0, 0, -0.2f, [(1.2f, 0), (1.24f, 0.35f), (1.1f, 0.85f), (0.75f, 1.2f), (0, 1.36f)], 22, crust, bands: [burnt, crust, crust, 0xD8954E]);
        foreach (float z in (ReadOnlySpan<float>)[-0.65f, -0.2f, 0.25f])
            m.Box(0, 1.17f, z, 0.9f, 0.16f, 0.14f, 0xF0CC8A, 0.03f, 24);
        m.Box(0.72f, 0.9f, -0.6f, 0.34f, 0.9f, 0.34f, burnt);
        m.Attach(0.72f, 1.9f, -0.6f, new SmokePart(0xB09088, 1));
        m.MineMouth(0, 0.88f, DarkIron);
    }
}
