/*
 * Draws the speakers' heads around an origin at the neck, so a caller can place one alone or on a
 * body. SpeakerHead picks the method for the character; each starts with the common Head, which
 * gets skin, lid colour and expression, and then lays hair, hat and beard over it. The methods
 * themselves ask only whether the expression is Talking, to move a beard or moustache; a blink is
 * left to Head.
 */
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>One face for each character, whether it looks out of a corner or stands in the picture.</summary>
internal static class SpeakerHeads
{
    public static void SpeakerHead(this MeshBuilder m, Character character, Expression expression = Expression.Resting)
    {
        // There is no default case, so a value without a case adds no shapes and raises no error.
        switch (character)
        {
            case Character.Lucy: m.Lucy(expression); break;
            case Character.GeneralGreen: m.GeneralGreen(expression); break;
            case Character.Samuel: m.Samuel(expression); break;
            case Character.Mike: m.Mike(expression); break;
            case Character.Karlos: m.Karlos(expression); break;
        }
    }

    /// <summary>Red plaits, freckles and a small cook's hat.</summary>
    private static void Lucy(this MeshBuilder m, Expression expression)
    {
        Rgb hair = 0xE0662E;
        m.Head(Skin, lids: 0xB8502A, expression: expression);
        m.Ball(0, 0.68f, -0.1f, 0.54f, 0.42f, 0.46f, hair, 3);
        m.Ball(-0.22f, 0.92f, 0.26f, 0.26f, 0.14f, 0.2f, hair * 1.08f, 2);
        m.Ball(0.2f, 0.93f, 0.26f, 0.28f, 0.14f, 0.2f, hair, 2);
        foreach (int side in Sides)
        {
            // Three beads form a plait: they go down from 0.42 by 0.16 each, move outwards and
            // shrink from 0.12 to 0.08. The middle one is a tenth darker, so that the beads stand
            // apart.
            for (int i = 0; i < 3; i++)
                m.Ball(side * (0.56f + i * 0.03f), 0.42f - i * 0.16f, 0, 0.12f - i * 0.02f, 0.11f, 0.12f - i * 0.02f, hair * (1 - i % 2 * 0.1f), 2);
            m.Ball(side * 0.62f, -0.02f, 0, 0.07f, 0.06f, 0.07f, Teal, 1);
            m.Ball(side * 0.33f, 0.4f, 0.34f, 0.09f, 0.05f, 0.05f, 0xF59A80, 2);
        }
        m.ChefHat(0.98f, 0.7f);
    }

    /// <summary>A pea in a peaked cap, with the moustache of an old soldier.</summary>
    private static void GeneralGreen(this MeshBuilder m, Expression expression)
    {
        m.Head(0x8CC84A, lids: 0x4E8A2A, expression: expression);
        m.Ball(0, 0.42f, 0.5f, 0.1f, 0.09f, 0.09f, 0x9ED85A, 2);
        // The moustache rises with every word.
        float lift = expression == Expression.Talking ? 0.07f : 0;
        // Both ends get the same lift, so the moustache moves without changing its slope.
        foreach (int side in Sides)
            m.Tube(new(side * 0.03f, 0.31f + lift, 0.48f), new(side * 0.34f, 0.36f + lift, 0.36f), 0.085f, 0.02f, 9, White);
        // Five points make four bands, coloured from the bottom up: the gold one is the hatband.
        m.Lathe(0, 0.82f, -0.03f, [(0.45f, 0), (0.45f, 0.1f), (0.6f, 0.28f), (0.54f, 0.36f), (0, 0.38f)],
            18, 0x4A7A3C, false, [Gold, 0x4A7A3C, 0x5A8E48, 0x5A8E48]);
        m.Box(0, 0.79f, 0.4f, 0.68f, 0.06f, 0.32f, 0x2B3A2C, 0.02f);
        // At this height the cap's radius is about 0.55 and its axis lies at -0.03, so its front
        // is near 0.52. The star is set at 0.53 to stay in front of the cloth.
        using (m.At(0, 1.04f, 0.53f))
            m.Star(0.13f, 0.07f, 0.05f, Gold);
    }

    /// <summary>A trader with a turban, and the cheeks of somebody who tastes all that he sells.</summary>
    private static void Samuel(this MeshBuilder m, Expression expression)
    {
        m.Head(0xC88A5A, lids: 0x3A2A28, expression: expression);
        m.Ball(0, 0.47f, 0.49f, 0.09f, 0.07f, 0.08f, 0xD69A6A, 2);
        foreach (int side in Sides)
            m.Ball(side * 0.33f, 0.39f, 0.34f, 0.09f, 0.055f, 0.05f, 0xDE8A68, 2);
        // Talking lowers the beard by 0.05, like a jaw that opens.
        m.Ball(0, expression == Expression.Talking ? 0.02f : 0.07f, 0.27f, 0.27f, 0.17f, 0.18f, 0x3A2A28, 2);
        m.Lathe(0, 0.78f, 0, [(0.46f, 0), (0.58f, 0.12f), (0.52f, 0.3f), (0.3f, 0.46f), (0, 0.5f)],
            18, Purple, true, [Purple, Purple * 1.15f, Purple, Purple * 1.15f]);
        m.Ball(0, 0.98f, 0.52f, 0.1f, 0.12f, 0.06f, Gold, 2);
        // The feather starts inside the gold gem drawn before it, which hides its root.
        m.Leaf(new(0, 1.04f, 0.48f), 0.4f, 0, 80, White);
    }

    /// <summary>A flyer with goggles.</summary>
    private static void Mike(this MeshBuilder m, Expression expression)
    {
        m.Head(Skin, lids: 0x7A4A28, expression: expression);
        m.Ball(0, 0.72f, -0.06f, 0.54f, 0.42f, 0.49f, 0x8A5430, 3);
        foreach (int side in Sides)
        {
            // The turn tips the cylinders' upright axis forwards and swings the two glasses apart.
            // Rim and lens share it, so they stay in line; the lens ends at 0.06 + 0.06 = 0.12 and
            // stands 0.02 out of the rim.
            using (m.Turned(side * 0.2f, 0.92f, 0.38f, 65, side * 14, 0))
            {
                m.Cylinder(0, 0, 0, 0.18f, 0.18f, 0.1f, 14, Gold);
                m.Cylinder(0, 0.06f, 0, 0.13f, 0.13f, 0.06f, 14, 0x8FE0F4);
            }
            m.Ball(side * 0.13f, 0.38f, 0.46f, 0.14f, 0.05f, 0.06f, 0x7A4A28, 2);
        }
        m.Tube(new(-0.4f, 0.06f, 0.1f), new(0.4f, 0.06f, 0.1f), 0.14f, 0.14f, 10, White);
    }

    /// <summary>A harbour master with a striped cap, a white beard, and before both the moustache that his ship has on its sail.</summary>
    private static void Karlos(this MeshBuilder m, Expression expression)
    {
        m.Head(0xE8A878, lids: 0x8A8A94, expression: expression);
        // Beard and moustache part while he talks: the beard sinks by 0.08 and the moustache rises
        // by 0.05, so the gap grows by 0.13.
        m.Ball(0, expression == Expression.Talking ? 0.06f : 0.14f, 0.2f, 0.42f, 0.24f, 0.3f, 0xD4D4DC, 2);
        m.Ball(0, 0.45f, 0.5f, 0.1f, 0.09f, 0.09f, 0xF0B488, 2);
        float lift = expression == Expression.Talking ? 0.05f : 0;
        foreach (int side in Sides)
        {
            m.Ball(side * 0.13f, 0.32f + lift, 0.48f, 0.15f, 0.09f, 0.08f, Dark, 2);
            m.Tube(new(side * 0.2f, 0.31f + lift, 0.48f), new(side * 0.52f, 0.3f + lift, 0.36f), 0.085f, 0.06f, 9, Dark);
            // Begins at the point and thickness at which the tube before it ends, so the moustache
            // bends upwards without a break. Change both together.
            m.Tube(new(side * 0.52f, 0.3f + lift, 0.36f), new(side * 0.66f, 0.46f + lift, 0.32f), 0.06f, 0.02f, 8, Dark);
        }
        // The top, at 1.2, is also where SpeakerFigures seats the gull.
        m.Lathe(0, 0.76f, -0.02f, [(0.5f, 0), (0.52f, 0.12f), (0.46f, 0.24f), (0.32f, 0.38f), (0, 0.44f)], 18, Teal, true, [Teal, White, Teal, White]);
        m.Ball(0, 1.22f, 0, 0.1f, 0.1f, 0.1f, Red, 2);
    }
}
