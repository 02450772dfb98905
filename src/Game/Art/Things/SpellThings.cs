/*
 * Builds one small model for each spell, using extension methods that add solids to a MeshBuilder
 * in a space with y up and the viewer on the +z side. Plain parts are added straight away, while
 * tilted or repeated ones go inside At or Turned scopes, which nest and end when disposed. Some
 * models borrow Heart from Faces and Shine from Harvest, and flat ones get a face through FaceOn
 * with very large radii. Glow belongs to the builder and outlasts a shape, so the methods that set
 * it put it back to 0 before they return.
 */
using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>What each spell is served as, for pictures.</summary>
public static class SpellThings
{
    public static void SmokeScreen(this MeshBuilder m)
    {
        (float X, float Y, float Z, float Size, Rgb Grey)[] puffs =
        [
            (-0.34f, 0.34f, 0, 0.34f, 0xA8A4B8), (0.36f, 0.36f, 0, 0.36f, 0xB8B4C8), (0, 0.3f, 0.16f, 0.36f, 0xCFCBDC),
            (-0.12f, 0.66f, 0, 0.34f, 0xDCD8E8), (0.2f, 0.72f, -0.05f, 0.28f, 0xEEEAF6),
        ];
        foreach (var (x, y, z, size, grey) in puffs)
            m.Ball(x, y, z, size, size * 0.9f, size, grey, 3);
        // Both eyes are set against the front puff, the one at z 0.16, so they have to move with
        // it.
        m.Eye(-0.12f, 0.5f, 0.46f, 0.09f);
        m.Eye(0.14f, 0.5f, 0.46f, 0.09f);
    }

    public static void CandiedCrust(this MeshBuilder m)
    {
        // Starts at 0.6, well inside the apple, whose top is 0.84, so no end of the stick shows.
        m.Tube(new(0, 0.6f, 0), new(0, 1.25f, 0), 0.04f, 0.04f, 7, Cloth);
        m.Ball(0, 0.42f, 0, 0.44f, 0.42f, 0.42f, 0xE8203A, 3);
        m.Lathe(0, 0.02f, 0, [(0.2f, 0), (0.38f, 0.16f), (0.43f, 0.34f), (0.4f, 0.36f)], 16, 0xD89040, true);
        // Twelve crumbs in turns of 2.4 radians, on four levels from 0.1 to 0.31, keep to the
        // height of the crust and look unordered.
        for (int i = 0; i < 12; i++)
            m.Ball(MathF.Cos(i * 2.4f) * 0.38f, 0.1f + i % 4 * 0.07f, MathF.Sin(i * 2.4f) * 0.38f, 0.06f, 0.05f, 0.06f, 0xF6D8A0, 0);
        m.Shine(-0.16f, 0.62f, 0.34f, 0.08f);
    }

    public static void SugarShield(this MeshBuilder m)
    {
        Vector2[] outline = [new(0, -0.56f), new(0.34f, -0.25f), new(0.44f, 0.12f), new(0.42f, 0.42f),
            new(0, 0.52f), new(-0.42f, 0.42f), new(-0.44f, 0.12f), new(-0.34f, -0.25f)];
        using var _upright = m.At(0, 0.5f, 0);
        m.Extrude(outline, 0.14f, 0xFF9EC0);
        // The outline is centred on 0, so a scale of 0.8 leaves a pink border all round. The white
        // part is 0.22 thick against 0.14, so it stands out of the pink. ConvertAll makes a new
        // array and leaves outline as it was.
        m.Extrude(Array.ConvertAll(outline, point => point * 0.8f), 0.22f, 0xFFFFFF);
        // Placed within the shield's own scope, so its height is 0.5 - 0.12 = 0.38. Its depth of
        // 0.12 is just past half of the white part's 0.22.
        using (m.At(0, -0.12f, 0.12f, 0, 0.5f))
            m.Heart(0xFF7FA8);
    }

    public static void Garlic(this MeshBuilder m)
    {
        for (int i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 7);
            // The cloves are wider, 0.24, than the ring they stand on, 0.2, so they meet in the
            // middle and leave no hole.
            m.Ball(cos * 0.2f, 0.34f, sin * 0.2f, 0.24f, 0.34f, 0.24f, i % 2 == 0 ? 0xFFF8F0 : 0xF0E0EC, 2);
        }
        m.Lathe(0, 0.5f, 0, [(0.24f, 0), (0.1f, 0.22f), (0.07f, 0.55f), (0, 0.56f)], 9, 0xF4E8D8, true);
        // Raised only once the bulb is done, so the green puffs shine and the garlic does not.
        m.Glow = 0.3f;
        foreach (int side in Sides)
        {
            m.Ball(side * 0.6f, 0.6f, 0.1f, 0.14f, 0.1f, 0.1f, 0xA8E06A, 2);
            m.Ball(side * 0.72f, 0.84f, 0, 0.09f, 0.07f, 0.07f, 0xC0F080, 2);
        }
        m.Glow = 0;
    }

    public static void ChickenSoup(this MeshBuilder m)
    {
        m.Bowl(0xFFF0D0, 0xFFC850, 0xFF8A2A);
        // One turn holds meat, bone and knobs together, so the drumstick can be moved or tilted
        // here as a whole.
        using (m.Turned(-0.2f, 0.44f, 0.1f, 0, 0, 28))
        {
            m.Ball(0, 0.12f, 0, 0.2f, 0.24f, 0.18f, 0xD88A40, 2);
            m.Tube(new(0, 0.28f, 0), new(0, 0.6f, 0), 0.05f, 0.05f, 7, White);
            foreach (int side in Sides)
                m.Ball(side * 0.05f, 0.62f, 0, 0.07f, 0.06f, 0.06f, White, 1);
        }
    }

    public static void Stew(this MeshBuilder m)
    {
        m.Pot(0x4A5468);
        using (m.At(0, 0.06f, 0.42f, 0, 0.38f))
            m.Heart(0x7AE06A);
    }

    public static void Syrup(this MeshBuilder m)
    {
        m.Lathe(0, 0, 0, [(0.66f, 0), (0.6f, 0.08f), (0, 0.1f)], 18, 0xD8801E, true);
        m.Lathe(-0.05f, 0.06f, -0.05f,
            [(0.28f, 0), (0.34f, 0.12f), (0.28f, 0.56f), (0.1f, 0.72f), (0.1f, 0.88f), (0.15f, 0.9f), (0.15f, 1.0f), (0, 1.0f)], 16, 0xF09A28, true);
        // The label shares the bottle's centre, -0.05 in x and z, and is slightly wider: 0.345
        // where the glass is about 0.33. Move the bottle and the label and red dot must follow.
        m.Lathe(-0.05f, 0.26f, -0.05f, [(0.345f, 0), (0.32f, 0.24f)], 16, Cloth);
        m.Ball(-0.05f, 0.38f, 0.27f, 0.09f, 0.09f, 0.03f, Red, 1);
        m.Ball(0.42f, 0.12f, 0.24f, 0.14f, 0.08f, 0.14f, 0xFFB84A, 2);
    }

    public static void SpaghettiNest(this MeshBuilder m)
    {
        for (int strand = 0; strand < 7; strand++)
        {
            // Declared inside the loop because it uses strand: higher strands make smaller rings,
            // from radius 0.5 down to 0.2, while the sine makes them wave up and down by 0.09.
            Vector3 On(int i)
            {
                float angle = i * 0.75f + strand * 0.9f, radius = 0.5f - strand * 0.05f;
                return new(MathF.Cos(angle) * radius, 0.14f + strand * 0.07f + MathF.Sin(i * 1.7f + strand) * 0.09f, MathF.Sin(angle) * radius);
            }
            // Nine steps of 0.75 come to 6.75 radians, a little over a full turn of 6.28, so the
            // ends of each ring pass one another and leave no gap.
            for (int i = 0; i < 9; i++)
                m.Tube(On(i), On(i + 1), 0.06f, 0.06f, 7, strand % 2 == 0 ? 0xFFDF8A : 0xF2C868);
        }
        foreach (var (x, y, turn) in new[] { (-0.3f, 0.7f, 18f), (0.25f, 0.8f, -16f) })
        {
            using (m.Turned(x, y - 0.3f, 0, 0, 0, turn))
                m.Tube(Vector3.Zero, new(0, 0.62f, 0), 0.06f, 0.05f, 7, 0xFFDF8A);
        }
        m.Ball(0, 0.62f, 0.1f, 0.18f, 0.17f, 0.18f, 0x8A4A2A, 2);
    }

    public static void BrainFreeze(this MeshBuilder m)
    {
        m.Box(0, -0.15f, 0, 0.13f, 0.4f, 0.08f, LightWood, 0.02f);
        // Starts at 0.2, below the end of the stick at 0.25, so the stick is held inside the ice.
        m.Box(0, 0.2f, 0, 0.66f, 0.8f, 0.3f, 0x6AD0F4, 0.13f);
        m.Box(0, 0.72f, 0, 0.68f, 0.3f, 0.32f, 0xE4F8FF, 0.13f);
        // Radii of 9 make the face almost flat, to suit a block. The ice is 0.3 deep, so its front
        // is at 0.15 and 0.16 puts the features just before it.
        m.FaceOn(0.5f, new(9, 9, 0.16f), 0.56f, 0.15f, 0.1f, Mood.Worried, 0x3A9AC8);
        foreach (var (x, y) in new[] { (-0.5f, 0.9f), (0.5f, 0.8f), (0.52f, 0.3f) })
        {
            // Three bars through one point, at 0, 60 and 120 degrees, make the six arms of a
            // snowflake.
            for (int arm = 0; arm < 3; arm++)
            {
                using (m.Turned(x, y, 0, 0, 0, arm * 60))
                    m.Box(0, -0.11f, 0, 0.045f, 0.22f, 0.04f, White);
            }
        }
    }

    public static void Broccoli(this MeshBuilder m)
    {
        m.Lathe(0, 0, 0, [(0.24f, 0), (0.2f, 0.3f), (0.34f, 0.56f)], 12, 0xA8D86A, true);
        // Flat again by means of the 9s; 0.21 is just over the stalk's radius of 0.2 at this
        // height.
        m.FaceOn(0.3f, new(9, 9, 0.21f), 0.34f, 0.1f, 0.085f, Mood.Grim, 0x4A8A30);
        foreach (var (x, y, z, size) in new[]
        {
            (-0.36f, 0.66f, 0f, 0.27f), (0.36f, 0.66f, 0f, 0.27f), (0f, 0.66f, 0.18f, 0.27f),
            (-0.18f, 0.88f, 0f, 0.27f), (0.2f, 0.88f, 0f, 0.27f), (0f, 1.02f, 0f, 0.22f),
        })
            m.Ball(x, y, z, size, size * 0.9f, size, 0x3F9A3C, 2, true, 0.06f);
    }

    public static void Sandwich(this MeshBuilder m)
    {
        using var _turned = m.Turned(0, 0.1f, 0, 12, -25, 0);
        Vector2[] slice = [new(-0.55f, -0.35f), new(0.55f, -0.35f), new(0, 0.5f)];
        (float Height, float Thick, float Size, Rgb Colour)[] layers =
        [
            (0, 0.16f, 1, 0xF0CC8A), (0.13f, 0.07f, 1.08f, 0x7ACB4A), (0.21f, 0.1f, 1.02f, 0x9A5CD0),
            (0.3f, 0.07f, 1.06f, 0xFFD23F), (0.42f, 0.16f, 1, 0xF0CC8A),
        ];
        foreach (var (height, thick, size, colour) in layers)
        {
            // The slice is drawn upright, so a turn of 90 lays it flat and its thickness runs up
            // the stack. Each layer scales a fresh copy, so sizes do not build up; the fillings,
            // at 1.02 to 1.08, stick out past the bread.
            using (m.Turned(0, height, 0, 90, 0, 0))
                m.Extrude(Array.ConvertAll(slice, point => point * size), thick, colour, colour * 0.85f);
        }
        m.Eye(-0.14f, 0.3f, 0.36f, 0.09f);
        m.Eye(0.14f, 0.3f, 0.36f, 0.09f);
    }

    public static void Espresso(this MeshBuilder m)
    {
        m.Cylinder(0, 0, 0, 0.6f, 0.62f, 0.06f, 20, White);
        // The outline climbs the outside, crosses the rim and drops to the coffee at 0.42, so cup
        // and contents are one lathe. Its six points make five bands, each with its own colour.
        m.Lathe(0, 0.06f, 0, [(0.2f, 0), (0.36f, 0.2f), (0.38f, 0.5f), (0.33f, 0.5f), (0.32f, 0.42f), (0, 0.42f)],
            18, 0xE4553B, false, [0xC0402C, 0xE4553B, White, 0x8A4A2A, 0x5A2E1C]);
        m.Tube(new(0.34f, 0.46f, 0), new(0.58f, 0.4f, 0), 0.05f, 0.05f, 7, 0xE4553B);
        // Starts where the tube above ends, at x 0.58, so the two make a bent handle.
        m.Tube(new(0.58f, 0.4f, 0), new(0.34f, 0.2f, 0), 0.05f, 0.05f, 7, 0xE4553B);
        using (m.At(-0.02f, 0.52f, 0, 0, 0.6f))
            m.Bolt();
    }

    public static void SugarRush(this MeshBuilder m)
    {
        m.Tube(new(0.06f, 0, 0), new(0, 0.6f, 0), 0.045f, 0.045f, 7, White);
        m.Disc(0.76f, 0.4f, 0.18f, 0xFF5A90, White, 22);
        // Lays the rings flat against the lollipop. The disc is 0.18 thick, so its face is at 0.09
        // and the rings start just in front, at 0.1.
        using (m.Turned(0, 0.76f, 0.1f, 90, 0, 0))
        {
            m.Lathe(0, 0, 0, [(0.28f, 0), (0.2f, 0.02f)], 18, 0xFFE23A);
            m.Cylinder(0, 0, 0, 0.13f, 0.12f, 0.03f, 14, 0x5CCBE0);
        }
        foreach (int side in Sides)
        {
            for (int feather = 0; feather < 3; feather++)
            {
                // Each feather is set 0.2 out from the pivot, so the turn swings it about its
                // root. The angles are 78, 52 and 26 degrees from upright, and the feathers
                // shorten from 0.24 to 0.18.
                using (m.Turned(side * 0.42f, 0.7f, -0.05f, 0, 0, side * (feather * 26 - 78)))
                    m.Ball(0, 0.2f, 0, 0.08f, 0.24f - feather * 0.03f, 0.05f, White, 2);
            }
        }
    }

    public static void Prawn(this MeshBuilder m)
    {
        const int Pieces = 8;
        static Vector3 On(int i)
        {
            // The angle goes from -0.5 to 3.5 radians over the eight pieces, which curls the body
            // into an open hook. On(0) is the head end, and the head, eye and feelers are all
            // placed from it.
            var (sin, cos) = MathF.SinCos(i * 0.5f - 0.5f);
            return new(cos * 0.4f - 0.05f, 0.5f + sin * 0.42f, 0);
        }
        // Each piece begins 0.002 wider than the last one ends, 0.202 after 0.2, so the body
        // tapers almost smoothly while the colours mark the rings.
        for (int i = 0; i < Pieces; i++)
            m.Tube(On(i), On(i + 1), 0.22f - i * 0.018f, 0.2f - i * 0.018f, 10, i % 2 == 0 ? 0xB8C85A : 0xE89A70);
        m.Ball(On(0).X, On(0).Y, 0, 0.23f, 0.23f, 0.22f, 0xB8C85A, 2);
        m.Eye(On(0).X - 0.02f, On(0).Y + 0.08f, 0.2f, 0.08f);
        foreach (int feeler in Sides)
            m.Tube(On(0), new(0.75f, 0.05f + feeler * 0.12f, 0.1f), 0.02f, 0.01f, 4, 0xE4553B);
        m.Glow = 0.2f;
        foreach (var (x, y) in new[] { (-0.1f, 1.1f), (0.16f, 1.2f), (0.4f, 1.08f) })
            m.Ball(x, y, 0, 0.08f, 0.12f, 0.06f, 0xA8E06A, 1);
        m.Glow = 0;
    }

    public static void RollerSkate(this MeshBuilder m)
    {
        // Lasts to the end of the method, so the whole skate is turned and the parts below can be
        // placed as if it pointed straight ahead.
        using var _turned = m.At(0, 0, 0, 55);
        m.Box(0, 0.26f, 0, 0.4f, 0.09f, 1.05f, White, 0.02f);
        m.TaperedBox(0, 0.34f, 0.02f, 0.38f, 1.0f, 0.34f, 0.82f, 0.26f, Red, 0.07f);
        m.Box(0, 0.5f, -0.2f, 0.36f, 0.5f, 0.44f, Red, 0.08f);
        m.Box(0, 0.96f, -0.2f, 0.42f, 0.1f, 0.5f, White, 0.04f);
        for (int lace = 0; lace < 3; lace++)
            m.Box(0, 0.58f + lace * 0.13f, 0.06f - lace * 0.02f, 0.26f, 0.04f, 0.06f, White);
        // Sides serves twice, once for front and back and once for left and right, which gives the
        // four wheels.
        foreach (int end in Sides)
        {
            foreach (int side in Sides)
            {
                using (m.Turned(side * 0.16f, 0.14f, end * 0.34f, 0, 0, -90))
                {
                    m.Cylinder(0, -0.07f, 0, 0.15f, 0.15f, 0.14f, 12, Gold);
                    // The hub is 0.16 long and starts at -0.08, against 0.14 and -0.07 for the
                    // wheel, so it stands out by 0.01 on both faces.
                    m.Cylinder(0, -0.08f, 0, 0.06f, 0.06f, 0.16f, 8, Dark);
                }
            }
        }
        m.Ball(0, 0.3f, 0.56f, 0.12f, 0.1f, 0.08f, Blue, 1);
    }
}
