/*
 * Builds the lava river as a strip of coloured quads that follows the bends of the land, with
 * emitters for embers along it. Create makes the node, and Build fills its mesh row by row and
 * adds the fall at the front. On and Heat depend only on column and depth, so neighbouring quads
 * agree on the place and colour of their shared corners.
 */
using System.Numerics;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Fight.Scenery;

/// <summary>A glowing river with embers above it.</summary>
internal static class Lava
{
    public static Node Create(FieldLand land, float width)
    {
        var river = Prefab.From(m => Build(m, land, width)).CreateNode("Lava", ModelRole.Scenery);
        // Gives five emitters, at -7, -3.5, 0, 3.5 and 7, each on the river's middle line.
        for (float z = -7; z <= 7; z += 3.5f)
        {
            river.AddChild(new Node("Embers")
            {
                Position = new(land.RiverAt(z), 0.4f, z),
                Components =
                {
                    new ParticleEmitter
                    {
                        Rate = 2.5f,
                        Style = new()
                        {
                            Additive = true, Life = (1.2f, 2.4f), Spread = new(1.2f, 0.1f, 1.6f), Velocity = (new(-0.2f, 0.7f, -0.1f), new(0.3f, 1.5f, 0.1f)),
                            Size = (0.07f, 0.15f), Growth = 0.3f, Colour = 0xFFD060, EndColour = 0xFF4010,
                        },
                    },
                },
            });
        }
        return river;
    }

    private static void Build(MeshBuilder m, FieldLand land, float width)
    {
        const int Across = 7;
        const int Rows = 38, CoolRows = 3;
        // The strip reaches 0.35 beyond the land at both ends, and Step divides that length into
        // exactly Rows rows.
        const float End = FieldLand.HalfDepth + 0.35f, Step = 2 * End / Rows;
        m.Glow = 0.6f;
        for (int row = 0; row < Rows; row++)
        {
            float z = -End + row * Step;
            for (int i = 0; i < Across; i++)
                m.Quad(On(i, z), On(i + 1, z), On(i + 1, z + Step), On(i, z + Step), new(0, -9, 0),
                    Heat(i, z), Heat(i + 1, z), Heat(i + 1, z + Step), Heat(i, z + Step));
        }
        // At the front it falls into the dark.
        for (int i = 0; i < Across; i++)
        {
            // The fall starts from the corners of the last row, so no gap opens at the bend, and
            // darkens to the colour in which the river begins.
            Vector3 left = On(i, End), right = On(i + 1, End), down = new(0, -3.4f, 0.1f);
            m.Quad(left, right, right + down, left + down, new(0, -1, 0), Heat(i, End), Heat(i + 1, End), 0x5A1408, 0x5A1408);
        }
        m.Glow = 0;

        // Columns 0 to 7 run from one bank to the other around the river's middle. The width is
        // 0.5 over the given one until two rows before the end, then shrinks to 0.4 under it.
        Vector3 On(int column, float depth) => new(land.RiverAt(depth) + (column / (float)Across - 0.5f) * WidthAt(depth), 0.1f, depth);

        // The last stretch is as narrow as the gap that it falls through.
        float WidthAt(float depth) => width + 0.5f - 0.9f * Math.Clamp((depth - End) / (2 * Step) + 1, 0, 1);

        static Rgb Heat(int column, float depth)
        {
            // It comes out of the dark.
            float cool = Math.Clamp(1 - (depth + End) / (CoolRows * Step), 0, 1);
            // edge is 0 in the middle and 1 at the banks; flow lies between -2 and 2 and shifts
            // the mix by up to 0.5. With no flow a bank is mixed 0.6 towards the redder colour.
            // cool then darkens the result: fully at the first row's start, two thirds one row on,
            // not at all after three.
            float edge = MathF.Abs(column / (float)Across - 0.5f) * 2, flow = MathF.Sin(depth * 2.3f + column * 1.9f) + MathF.Sin(depth * 1.1f - column * 2.7f);
            return ((Rgb)0xFFB42C).Mix(0xE63C0E, Math.Clamp(edge * 0.6f + flow * 0.25f, 0, 1)).Mix(0x5A1408, cool);
        }
    }
}
