/*
 * Puts the standing things of a field into a SceneryBuilder. Add fits an obstacle's mesh to its
 * outline, while AddEdges and AddRails dress the borders; FightField.Create calls AddRails for a
 * floor of planks and AddEdges for the others. Decorate turns a name into a mesh and serves both
 * the edges and the arena's own decorations. Arena places get their y negated to become the
 * scene's z.
 */
using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Rules.Fight.Arenas;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Fight.Scenery;

/// <summary>What stands on fight fields, by the names that arenas use.</summary>
internal static class FieldProps
{
    /// <summary>Something in the way; it fills the outline that units walk around.</summary>
    public static void Add(SceneryBuilder props, Obstacle obstacle)
    {
        // The search for the bounding box starts from the first point, so the outline must have
        // one. Points (1,1), (3,1), (3,2) give middle (2,1.5) and size (2,1), placed at z -1.5.
        // The box follows the axes, so a slanted outline gets one larger than itself.
        var (least, most) = (obstacle.Outline[0], obstacle.Outline[0]);
        foreach (var point in obstacle.Outline)
            (least, most) = (Vector2.Min(least, point), Vector2.Max(most, point));
        var (middle, size) = ((least + most) / 2, most - least);
        props.Add(middle.X, FightField.GroundHeight, -middle.Y, 0, m => m.Block(obstacle.Kind, size.X, size.Y));
    }

    /// <summary>Fills the strips behind and before the fight, where nobody walks.</summary>
    public static void AddEdges(SceneryBuilder props, FieldTheme theme, FieldLand land)
    {
        // A fixed seed gives the same edges on each build.
        var random = new Random(5);
        for (float x = -18.6f; x < 18.6f; x += 1.15f)
        {
            foreach (int side in Sides)
            {
                // The shift in x is at most 0.7 of a step of 1.15, so neighbours on one side stay
                // at least 0.45 apart.
                float px = x + random.NextSingle() * 0.7f, pz = side * (9.2f + random.NextSingle() * 0.5f), size = 0.6f + random.NextSingle() * 0.4f;
                // Negative z is the far side, where tall things hide nobody.
                string[] kinds = side < 0 ? theme.Behind : theme.Before;
                string kind = kinds[random.Next(kinds.Length)];
                // Tested only after all random draws, so a river leaves gaps without moving the
                // other pieces.
                if (!land.IsInRiver(px, pz))
                    props.Add(px, FightField.GroundHeight, pz, 0, m => Decorate(m, kind, size));
            }
        }
    }

    /// <summary>The low wall along a ship's deck.</summary>
    public static void AddRails(SceneryBuilder props)
    {
        foreach (int side in Sides)
        {
            for (float x = -19; x < 19; x += 2)
            {
                // x + 1 is the middle of a panel. Those at -2, 0 and 2 are left out, which opens
                // the rail from -3 to 3.
                if (MathF.Abs(x + 1) < 2.4f)
                    continue;
                // The for loop has one x for all its rounds, so a lambda that ran later would see
                // its last value. The copy belongs to this round alone.
                float left = x;
                props.Add(left, side * 9.6f, m =>
                {
                    m.Box(left + 1, 0.85f, side * 9.65f, 2, 0.6f, 0.16f, 0xB4743F);
                    // The extra 0.02 in length makes neighbouring panels overlap, so that no slit
                    // shows at the joints.
                    m.Box(left + 1, 1.45f, side * 9.65f, 2.02f, 0.12f, 0.3f, LightWood);
                    m.Box(left, 0.8f, side * 9.6f, 0.2f, 0.85f, 0.3f, DarkWood);
                });
            }
        }
    }

    public static void Decorate(MeshBuilder m, string kind, float size)
    {
        // The scaling lasts until the method returns, so each case can build around the origin at
        // its normal size.
        using var _size = m.At(0, 0, 0, 0, size);
        switch (kind)
        {
            case "tree": m.Tree(0, 0, 0); break;
            case "pine": m.Tree(0, 0, 0, 1, Nature.TreeKind.Fir); break;
            case "blossom": m.Tree(0, 0, 0, 1, Nature.TreeKind.Blossom); break;
            case "palm": m.Palm(0, 0, 0); break;
            case "bush": m.Bush(0, 0, 0, 1, Palette.Leaf, Cream); break;
            case "fern": m.Fern(); break;
            case "flowers": m.Flowers(); break;
            case "mushroom": m.Mushrooms(); break;
            case "rock": m.Boulder(0, 0, 0); break;
            case "basalt": m.Columns(0x5C4A52, 0.8f); break;
            case "stalagmite": m.Spikes(0x8C84A4, 0.9f); break;
            case "crystal": m.Crystals(); break;
            case "ember": m.Ember(); break;
            case "vent": m.Vent(); break;
            case "bones": m.Bones(); break;
            case "lamp": m.Lamp(0, 0, 0); break;
            case "lantern" or "torch" or "brazier": m.Fire(kind == "brazier"); break;
            case "barrel": m.Barrel(0, 0, 0); break;
            case "crate": m.Crate(0, 0, 0, 0.6f); break;
            case "chest": m.Chest(); break;
            case "cart": m.Cart(); break;
            case "cannon": m.Cannon(); break;
            case "anchor": m.Anchor(); break;
            case "rope": m.Rope(); break;
            case "flag": m.Flag(0, 0, 0, 2.2f, Gold); break;
            case "fence": m.Fence(new(-0.9f, 0, 0), new(0.9f, 0, 0)); break;
            case "haystack": m.HayBale(0, 0, 0); break;
            case "signpost": m.Signpost(); break;
            case "shell": m.Shell(); break;
            case "umbrella": m.Umbrella(); break;
            case "totem": m.Totem(); break;
            case "cottage": m.House(0xD8693E); break;
            // An unknown name becomes a boulder without an error, so a misspelt one in a theme or
            // an arena shows only as a rock.
            default: m.Boulder(0, 0, 0); break;
        }
    }
}
