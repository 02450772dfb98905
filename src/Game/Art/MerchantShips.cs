using Velmor.Engine.Models;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>The ships that one knows by their sails from across the square. They face +z, as all ships do.</summary>
public static class MerchantShips
{
    /// <summary>The middle of the foresail's belly, which everybody sees first.</summary>
    private const float SailHeight = 2.1f, Sail = 2.26f;

    /// <summary>A bitten cookie on the sail.</summary>
    public static void OwnShip(this MeshBuilder m)
    {
        m.TradeShip(0xFFF4DC, Red);
        m.Ball(0, SailHeight, Sail, 0.5f, 0.5f, 0.12f, 0xD89848, 2);
        foreach (var (x, y) in new[] { (-0.2f, 0.16f), (0.14f, 0.22f), (0.22f, -0.12f), (-0.08f, -0.24f), (-0.3f, -0.08f) })
            m.Ball(x, SailHeight + y, Sail + 0.1f, 0.075f, 0.075f, 0.04f, 0x5A3020, 1);
        m.Ball(0.42f, SailHeight + 0.36f, Sail + 0.06f, 0.18f, 0.18f, 0.1f, 0xFFF4DC, 1);
    }

    /// <summary>So full of food that the soup has to travel on the roof.</summary>
    public static void SamuelShip(this MeshBuilder m)
    {
        m.TradeShip(0xF6EAFF, Purple);
        using (m.At(0, 1.66f, -2, 0, 0.85f))
            m.Pot(Gold);
        (float X, float Z, Rgb Colour)[] fruits =
            [(0.42f, -0.2f, 0xEE3A2A), (-0.45f, -0.1f, 0xFF9A2E), (0.1f, -0.95f, 0x6FB53C), (-0.5f, -1.2f, 0xEE3A2A), (0.55f, -1.1f, 0xFFD23F)];
        foreach (var (x, z, colour) in fruits)
            m.Ball(x, 1.15f, z, 0.24f, 0.23f, 0.24f, colour, 1);
    }

    /// <summary>The moustache comes first, also on the sail.</summary>
    public static void KarlosShip(this MeshBuilder m)
    {
        m.TradeShip(0xE4FFF8, Teal);
        foreach (int side in Fittings.Sides)
        {
            m.Ball(side * 0.19f, SailHeight, Sail + 0.05f, 0.25f, 0.17f, 0.1f, Dark, 1);
            m.Tube(new(side * 0.32f, SailHeight - 0.02f, Sail + 0.04f), new(side * 0.7f, SailHeight, Sail - 0.08f), 0.12f, 0.08f, 7, Dark);
            m.Tube(new(side * 0.7f, SailHeight, Sail - 0.08f), new(side * 0.82f, SailHeight + 0.3f, Sail - 0.14f), 0.08f, 0.03f, 7, Dark);
        }
        m.Ball(0, 1.75f, -2, 0.4f, 0.4f, 0.4f, Gold, 1);
    }

    /// <summary>No two patches match; he knows a guy who sews.</summary>
    public static void MikeShip(this MeshBuilder m)
    {
        m.TradeShip(0xE9D2A0, 0xB5753A);
        (float X, float Y, float Size, Rgb Colour)[] patches =
            [(-0.4f, 2.4f, 0.4f, Teal), (0.42f, 1.9f, 0.46f, Red), (-0.36f, 1.75f, 0.32f, Blue), (0.3f, 2.55f, 0.28f, Gold)];
        foreach (var (x, y, size, colour) in patches)
            m.Box(x, y - size / 2, Sail - 0.06f, size, size, 0.1f, colour, 0.02f, x * 24);
        m.Cylinder(0.35f, 0.9f, -0.75f, 0.04f, 0.04f, 1.5f, 6, DarkWood);
        m.Cylinder(0.35f, 2.1f, -0.75f, 0.95f, 0.05f, 0.4f, 8, Orange);
        m.Crate(-0.45f, 0.72f, -1.2f, 0.46f, 24);
    }
}
