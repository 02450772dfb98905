using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Rules.World;
using static Velmor.Art.Palette;

namespace Velmor.World;

/// <summary>What the sea is made of. Built once, however often the player comes.</summary>
internal static class MapModels
{
    private static readonly Lazy<Prefab[]> s_dishes = Build(MapGenerator.Dishes, (m, dish) => m.DishIsland(dish));
    private static readonly Lazy<Prefab[]> s_reefs = Build(MapGenerator.Reefs, (m, kind) => m.SugarReef(kind));
    private static readonly Lazy<Prefab[]> s_ships = Build(2, (m, kind) => m.TradeShip(kind == 0 ? 0x3A2C52 : 0x5A2436, kind == 0 ? 0xB478F0 : 0xFFB03A));
    private static readonly Lazy<Prefab[]> s_clouds = Build(3, (m, kind) => m.Cloud(kind * 29 + 11));
    private static readonly Lazy<Prefab[]> s_others =
        new(() => [.. new Action<MeshBuilder>[] { m => m.CroissantAirship(), m => m.ClothCorner(), m => m.GiantFork(), HomeIsland, Flag }
            .AsParallel().AsOrdered().Select(build => Prefab.From(build))]);

    public static Prefab Airship => s_others.Value[0];

    public static Prefab Cloth => s_others.Value[1];

    public static Prefab Fork => s_others.Value[2];

    public static Prefab Home => s_others.Value[3];

    /// <summary>Planted where a scout has been.</summary>
    public static Prefab ScoutFlag => s_others.Value[4];

    public static Prefab Dish(int kind) => Any(s_dishes, kind);

    public static Prefab Reef(int kind) => Any(s_reefs, kind);

    public static Prefab Ship(int kind) => Any(s_ships, kind);

    public static Prefab Cloud(int kind) => Any(s_clouds, kind);

    public static Task Prepare() => Task.WhenAll(new[] { s_dishes, s_reefs, s_ships, s_clouds, s_others }.Select(models => Task.Run(() => models.Value)));

    private static Lazy<Prefab[]> Build(int kinds, Action<MeshBuilder, int> build) =>
        new(() => [.. Enumerable.Range(0, kinds).AsParallel().AsOrdered().Select(kind => Prefab.From(m => build(m, kind)))]);

    private static Prefab Any(Lazy<Prefab[]> models, int kind) => models.Value[Math.Abs(kind % models.Value.Length)];

    private static void Flag(MeshBuilder m) => m.Flag(0, 0, 0, 2.1f, Orange, 1.1f);

    /// <summary>The player's own island, as small as it looks from out here.</summary>
    private static void HomeIsland(MeshBuilder m)
    {
        m.Lathe(0, 0, 0, [(3.3f, -0.35f), (3, 0.05f), (2.5f, 0.2f), (2.45f, 0.6f), (2.3f, 0.68f), (0, 0.72f)],
            36, 0x86C148, bands: [0xF3DCA4, 0xF3DCA4, 0xC69C6C, 0x9AD052, 0x86C148]);
        using (m.At(-0.1f, 0.7f, -0.6f, -30, 0.62f))
            m.House(0x3E9CD0);
        using (m.At(1.35f, 0.7f, 0.5f, 20, 0.4f))
            m.House(0xE4553B);
        using (m.At(-2.5f, 0.1f, 1.3f, 0, 0.42f))
            m.Lighthouse();
        m.Tree(-1.5f, 0.7f, -0.5f, 0.7f);
        m.Tree(1.3f, 0.7f, -1, 0.75f, Nature.TreeKind.Blossom);
        m.Tree(0.3f, 0.7f, 1.3f, 0.5f, Nature.TreeKind.Autumn);
        m.Palm(-1.1f, 0.5f, 1.7f, 0.6f);
        m.Palm(2.3f, 0.3f, 1.3f, 0.55f);
    }
}
