/*
 * Plants the home meadow first, then each islet, then the shores, by drawing random places and
 * keeping those that pass the checks. One random source with a fixed seed runs through all of it,
 * which is why the result repeats. One more or one fewer draw, or another order of calls,
 * therefore moves everything planted afterwards. Models are handed to the builder as callbacks
 * that draw in island coordinates.
 */
using System.Numerics;
using Velmor.Art;
using static Velmor.Art.Palette;
using static Velmor.Island.Scenery.IslandMap;

namespace Velmor.Island.Scenery;

/// <summary>Scatters trees, bushes and stones where nothing else stands; always the same ones.</summary>
internal static class IslandPlants
{
    private const float CellarRoom = 1.7f;

    private static readonly Nature.TreeKind[] s_homeTrees =
        [Nature.TreeKind.Round, Nature.TreeKind.Round, Nature.TreeKind.Fir, Nature.TreeKind.Blossom, Nature.TreeKind.Autumn];

    public static void Add(SceneryBuilder props)
    {
        var random = new Random(7);
        Plant(props, random, Meadow, s_homeTrees, trees: 60, bushes: 90);
        foreach (var area in Areas)
            Plant(props, random, area.Land, area.Trees, trees: 14, bushes: 20);
        AddBeach(props, random);
    }

    private static float Between(Random random, float from, float to) => from + random.NextSingle() * (to - from);

    private static void Plant(SceneryBuilder props, Random random, LandShape land, Nature.TreeKind[] kinds, int trees, int bushes)
    {
        var taken = new List<Vector2>();
        // The counts are upper limits: crowded land may run out of tries first.
        for (int tries = 0; tries < 3000 && taken.Count < trees + bushes; tries++)
        {
            // Trees choose first, while there is room. From try 2000 on only bushes are tried, and
            // they may fill places that trees did not get.
            bool isTree = taken.Count < trees && tries < 2000;
            var place = land.Centre + new Vector2(Between(random, -1, 1), Between(random, -1, 1)) * (land.Radii + Vector2.One);
            // The terrace check applies to the home meadow alone, since && binds tighter than ||.
            // Trees need more room than bushes in each of the other checks.
            if (!land.Contains(place, isTree ? 0.55f : 0.3f) || land == Meadow && Terrace.Contains(place, -0.5f) || !IsFree(place, isTree ? 0.3f : 0)
                || taken.Exists(other => Vector2.Distance(other, place) < (isTree ? 1.0f : 0.65f)))
                continue;
            // In front, trees would hide what stands behind them.
            if (isTree && place.Y > land.Centre.Y + land.Radii.Y * 0.55f && random.NextSingle() < 0.8f)
                continue;
            taken.Add(place);
            float kind = random.NextSingle(), scale = isTree ? Between(random, 0.72f, 1.05f) : Between(random, 0.6f, 0.95f);
            var tree = kinds[random.Next(kinds.Length)];
            // Checked only after the place is taken and the draws are made, so moving a cellar
            // leaves all other plants where they are.
            if (Cellars.Any(cellar => Vector2.Distance(place, cellar) < CellarRoom))
                continue;
            props.Add(place.X, place.Y, m =>
            {
                // For example, a kind of 0.1 gives a light bush with Blossom, 0.45 a dark one with
                // Cream, 0.6 a plain dark one and 0.9 a boulder.
                if (isTree)
                    m.Tree(place.X, land.Height, place.Y, scale, tree);
                else if (kind < 0.8f)
                    m.Bush(place.X, land.Height, place.Y, scale, kind < 0.4f ? Leaf : DarkLeaf, kind < 0.25f ? Blossom : kind < 0.5f ? Cream : null);
                else
                    m.Boulder(place.X, land.Height, place.Y, scale * 0.85f);
            });
        }
    }

    private static void AddBeach(SceneryBuilder props, Random random)
    {
        foreach (var (angle, scale) in new[] { (2.85f, 1.2f), (2.55f, 1), (2.05f, 1.05f), (0.62f, 1.2f), (0.75f, 1.0f), (3.35f, 1.15f), (-0.12f, 1.1f) })
        {
            var place = Beach.Edge(angle, -0.4f);
            props.Add(place.X, place.Y, m => m.Palm(place.X, 0.15f, place.Y, scale));
        }
        for (int i = 0; i < 46; i++)
        {
            var place = Beach.Edge(Between(random, 0, MathF.Tau), Between(random, -0.6f, 1.1f));
            float scale = Between(random, 0.4f, 1.05f);
            // Keeps the piers clear. Both draws come before this test, so a skipped boulder does
            // not shift the later ones.
            if (!Docks.Any(dock => MathF.Abs(dock.X - place.X) < 1.6f && place.Y > 8))
                props.Add(place.X, place.Y, m => m.Boulder(place.X, -0.12f, place.Y, scale, i % 3 == 0 ? 0xA89A8E : 0xC2AE94));
        }
        foreach (var area in Areas)
        {
            for (int i = 0; i < 9; i++)
            {
                var place = area.Land.Edge(Between(random, 0, MathF.Tau), Between(random, 0.2f, 0.8f));
                float scale = Between(random, 0.5f, 1.2f);
                props.Add(place.X, place.Y, m => m.Boulder(place.X, -0.15f, place.Y, scale, 0xB5A38C));
            }
        }
    }
}
