using System.Numerics;
using Velmor.Art;
using static Velmor.Art.Palette;
using static Velmor.Island.Scenery.IslandMap;

namespace Velmor.Island.Scenery;

/// <summary>Scatters trees, bushes and stones where nothing else stands; always the same ones.</summary>
internal static class IslandPlants
{
    public static void Add(SceneryBuilder props)
    {
        var random = new Random(7);
        var taken = new List<Vector2>();
        AddTrees(props, random, taken);
        AddBushes(props, random, taken);
        AddTerraceFirs(props);
        AddBeach(props, random);
        foreach (var islet in Islets)
        {
            for (int i = 0; i < 9; i++)
            {
                var place = islet.Edge(i * 0.7f, -1.2f);
                var kind = i % 2 == 0 ? Nature.TreeKind.Round : Nature.TreeKind.Fir;
                props.Add(place.X, place.Y, m => m.Tree(place.X, islet.Height, place.Y, 1, kind));
            }
        }
    }

    private static float Between(Random random, float from, float to) => from + random.NextSingle() * (to - from);

    private static void AddTrees(SceneryBuilder props, Random random, List<Vector2> taken)
    {
        for (int tries = 0; tries < 6000 && taken.Count < 64; tries++)
        {
            var place = new Vector2(Between(random, -14, 14), Between(random, -10, 9));
            if (!Meadow.Contains(place, 0.55f) || Terrace.Contains(place, -0.6f) || !IsFree(place, 0.55f))
                continue;
            // Most stand along the edge, and none in front of the houses by the harbour.
            bool inside = Meadow.Contains(place, 2.6f), hidesHouses = place.Y > 3.4f && place.X is > -8.5f and < 7;
            if (hidesHouses || inside && random.NextSingle() < 0.75f || taken.Exists(other => Apart(other, place) < 1.15f))
                continue;
            taken.Add(place);
            float kind = random.NextSingle(), scale = Between(random, 0.8f, 1.12f);
            var tree = place.Y < -3
                ? kind < 0.55f ? Nature.TreeKind.Fir : Nature.TreeKind.Round
                : kind < 0.6f ? Nature.TreeKind.Round : kind < 0.8f ? Nature.TreeKind.Blossom : Nature.TreeKind.Autumn;
            props.Add(place.X, place.Y, m => m.Tree(place.X, Meadow.Height, place.Y, scale, tree));
        }
    }

    private static void AddBushes(SceneryBuilder props, Random random, List<Vector2> taken)
    {
        for (int tries = 0; tries < 900 && taken.Count < 130; tries++)
        {
            var place = new Vector2(Between(random, -13.5f, 13.5f), Between(random, -9, 8.4f));
            if (!Meadow.Contains(place, 0.3f) || Terrace.Contains(place, -0.4f) || !IsFree(place, 0.15f) || taken.Exists(other => Apart(other, place) < 0.7f))
                continue;
            taken.Add(place);
            float kind = random.NextSingle(), scale = Between(random, 0.7f, 1);
            props.Add(place.X, place.Y, m =>
            {
                if (kind < 0.8f)
                    m.Bush(place.X, Meadow.Height, place.Y, scale, kind < 0.4f ? Leaf : DarkLeaf, kind < 0.25f ? Blossom : kind < 0.5f ? Cream : null);
                else
                    m.Boulder(place.X, Meadow.Height, place.Y, scale * 0.85f);
            });
        }
    }

    private static void AddTerraceFirs(SceneryBuilder props)
    {
        for (int i = 0; i < 7; i++)
        {
            var place = Terrace.Edge(3.6f + i * 0.36f, -0.55f);
            if (MathF.Abs(place.X + 0.4f) > 2.2f || place.Y < -4)
                props.Add(place.X, place.Y, m => m.Tree(place.X, Terrace.Height, place.Y, 0.85f, Nature.TreeKind.Fir));
        }
    }

    private static void AddBeach(SceneryBuilder props, Random random)
    {
        foreach (var (angle, scale) in new[] { (2.75f, 1.2f), (2.62f, 1), (2.2f, 1.15f), (1.85f, 1.05f), (1.72f, 1.2f), (0.32f, 1.15f), (0.22f, 1), (-0.1f, 1.1f), (3.4f, 1.15f), (3.3f, 0.92f) })
        {
            var place = Beach.Edge(angle, -0.45f);
            props.Add(place.X, place.Y, m => m.Palm(place.X, 0.15f, place.Y, scale));
        }
        for (int i = 0; i < 46; i++)
        {
            var place = Beach.Edge(Between(random, 0, MathF.Tau), Between(random, -0.6f, 1.1f));
            float scale = Between(random, 0.4f, 1.05f);
            props.Add(place.X, place.Y, m => m.Boulder(place.X, -0.12f, place.Y, scale, i % 3 == 0 ? 0xA89A8E : 0xC2AE94));
        }
    }

    private static float Apart(Vector2 a, Vector2 b) => MathF.Abs(a.X - b.X) + MathF.Abs(a.Y - b.Y);
}
