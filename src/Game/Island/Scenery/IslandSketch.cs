/*
 * Fills a scene with the island's camera, music, scenery and buildings, with no player data read
 * here. The public methods are presets for the private Build, which differ in camera height,
 * building level and whether the whole island is shown. Buildings are paired with slots by
 * position: the home list comes first, then the areas, against the slot numbers in ascending
 * order.
 */
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;

namespace Velmor.Island.Scenery;

/// <summary>The island without a player, to judge its looks: young with a few buildings, or grown with all of them.</summary>
public static class IslandSketch
{
    private static readonly int[] s_home = [1001, 1002, 1019, 1020, 1015, 1005, 1006, 1007, 1004, 1006, 1009];

    private static readonly int[] s_areas =
    [
        1005, 1006, 1032, 1031, 1018, 1010, 1007, 1013, 1017, 1005, 1016, 1006, 1017, 1005, 1004, 1018, 1007, 1009, 1033, 1013, 1050, 1071, 1052, 1072,
    ];

    public static void Build(Scene scene) => Build(scene, 24.6f, 5, false);

    public static void BuildYoung(Scene scene) => Build(scene, 24.6f, 1, false);

    public static void BuildAll(Scene scene) => Build(scene, 41, 10, true);

    public static void BuildLocked(Scene scene) => Build(scene, 41, 1, false);

    private static void Build(Scene scene, float height, int level, bool all)
    {
        scene.Add(new Node("Camera") { Position = new(0, 0, all ? -1.5f : 0.6f), Components = { new Camera { Height = height } } });
        scene.Add(new Node("Music") { Components = { new SceneMusic { Music = "island", Ambience = "waves" } } });
        IslandScenery.AddTo(scene);
        // The dictionary promises no order, so the keys are sorted. The 11 home buildings then
        // fall on 5001 to 5011, and the first of s_areas on 5012. Both lists hold 35 entries in
        // all, one for each slot; a building without a slot would run past the end here.
        int[] slots = [.. SlotPlaces.All.Keys.Order()];
        int[] buildings = [.. s_home, .. s_areas];
        // At level 1 six buildings fill 5001 to 5006, which leaves 5010 free for the site added
        // below.
        int count = all ? buildings.Length : level == 1 ? 6 : s_home.Length;
        for (int i = 0; i < count; i++)
        {
            var node = ModelCatalogue.Get(buildings[i], Look.Default with { Level = level }).CreateNode($"Building {buildings[i]}", ModelRole.Scenery);
            node.Position = SlotPlaces.Of(slots[i]);
            node.Heading = IslandMap.TownTurn;
            node.Add(new Crew { NeedsScaffold = true }).Task = i % 5 == 3 ? CrewTask.Build : CrewTask.Carry;
            scene.Add(node);
        }
        if (level == 1)
            scene.Add(NewSite());
        if (!all)
            return;
        foreach (var clouds in scene.Root.GetAllInChildren<AreaClouds>())
            clouds.Locked = false;
    }

    private static Node NewSite()
    {
        var site = Prefab.From(m => m.BuildingSite()).CreateNode("Site", ModelRole.Scenery);
        site.Position = SlotPlaces.Of(5010);
        site.Heading = IslandMap.TownTurn;
        site.Add(new Crew()).Task = CrewTask.Build;
        return site;
    }
}
