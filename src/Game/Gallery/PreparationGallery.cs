using Velmor.Engine.Scenes;
using Velmor.Fight;
using Velmor.Island;
using Velmor.Island.Scenery;
using Velmor.LaneFight;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Rules.Underground;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Gallery;

/// <summary>The windows that lead into a fight, for an imagined player: "Prepare Arena" and so on.</summary>
public static class PreparationGallery
{
    public static void Register()
    {
        Register("Arena", hub => hub.Show<ArenaPanel>());
        Register("Lanes", _ => new LaneRules(static () => { }).Open());
        Register("Medal", hub => hub.Show<MedalWarning>());
        Register("Key", _ => AreaOf(AreaIds.MidnightBuffet).UnlockIslandClick());
        Register("Area", _ => AreaOf(AreaIds.CauldronCoast).UnlockIslandClick());
        Register("Signs", _ => CameraMover.CM!.GoToDestination(AreaOf(AreaIds.CauldronCoast).Node.WorldPosition));
        Register("Cellar", _ => CameraMover.CM!.GoToDestination(new(IslandMap.Cellars[0].X, 0, IslandMap.Cellars[0].Y)));
        Register("Underground", static hub => hub.Show(static () => new UndergroundUI(UndergroundSeries.One, justWon: 9604)));
        Register("Underground Bread", static hub => hub.Show(static () => new UndergroundUI(UndergroundSeries.Two)));
        Register("Clouds", _ => UnlockIsland.Open(AreaOf(AreaIds.LaboratoryHill).fightID));
    }

    private static void Register(string name, Action<UIController> open) => SceneManager.Register($"Prepare {name}", scene =>
    {
        FightGallery.UseOwnContent();
        foreach (var item in GameJson.Read<ItemObject[]>(Engine.GameResources.Text("definitions/items.json") ?? "[]"))
            Vars.MetaItemsAllD.TryAdd(item.id, item);
        (PlayerData.PlayerName, PlayerData.PlayerLevel, PlayerData.AvatarId) = ("Marmalade", 4, AvatarIds.First);
        var held = GameEntityStorage.Instance;
        foreach (var (id, amount) in new[]
        {
            (3001, 48250), (AreaIds.CauldronCoast, 1), (9401, 1), (9402, 1), (9501, 1), (9502, 1), (9503, 1), (6005, 5), (6001, 3), (6007, 2),
            (9601, 3), (9602, 3), (9603, 2), (9604, 3), (9605, 1), (9606, 3), (9607, 1), (3480, 1), (1001, 3), (11016, 1400),
            (QuestIds.Naming, QuestRecords.CollectedAmount),
        })
            held.AddUnknowItem(id, amount);
        foreach (int unit in new[] { 6101, 6104, 6110, 6105, 6114, 6121, 6102, 6122, 6106, 6111 })
        {
            held.AddUnknowItem(unit + EntityIds.UnitToTech, unit % 3);
            held.AddUnknowItem(unit, unit % 7 * 17);
        }
        UnlockIsland.lastFightId = name == "Clouds" ? 9501 : FightOver.NoFight;
        GameScenes.BuildHome(scene);
        scene.Add(new Node("Opener") { Components = { new Opener(open) } });
    });

    private static UnlockIsland AreaOf(int key) =>
        SceneManager.FindByTag(UnlockIsland.Tag).Select(node => node.Get<UnlockIsland>()!).Single(area => area.keyId == key);

    private sealed class Opener(Action<UIController> open) : Component
    {
        protected override void OnStarted() => InvokeLater("Open", () => open(UIController.uic!), 0.1);
    }
}
