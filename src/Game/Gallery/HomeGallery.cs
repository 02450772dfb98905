using Velmor.Developer;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Island.Scenery;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Startup;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Gallery;

/// <summary>The home screen of an imagined player, with each of its windows: "Home", "Home Reward" and so on.</summary>
public static class HomeGallery
{
    private static readonly (string Name, Action<UIController> Open)[] s_pages =
    [
        ("", hub =>
        {
            hub.NpcStart(1, "txt_mininpc_start4", 0);
            hub.InfofinishOn(Vars.read_lok("txtUpgradeCompleted"), EntityNames.Of(1006), 1006);
        }),
        (" Reward", hub => RewardPanelLogic.MakeRewards("", [new(3001, 500)], RewardPanelLogic.panelType.basic)),
        (" Order", hub => RewardPanelLogic.MakeRewards(Vars.read_lok("task_10111_text_finish"),
            [new(3001, 500), new(6101, 2), new(3101, 1), new(3003, 50)], RewardPanelLogic.panelType.order, 3601)),
        (" Monsters", hub =>
            RewardPanelLogic.MakeRewards("", [.. RewardPool.GenerateMonsterIslandRewards(3, difficulty: 4).pool
                .Concat(RewardPool.GenerateMonsterIslandUnitRewards(1).pool)
                .Select(static reward => new GameEntity(reward.id, reward.minAmount))], RewardPanelLogic.panelType.basic)),
        (" Discovery", hub => RewardPanelLogic.MakeRewards(Vars.read_lok("tech_7014"), [new(212, 1), new(233, 1)], RewardPanelLogic.panelType.discovery)),
        (" Trade", hub =>
        {
            RewardPanelLogic.MakeRewards("",
                [new(3001, 500), new(6101, 2), new(6104, 1), new(3003, 50), new(3002, 5), new(201, 10), new(3502, 1)],
                RewardPanelLogic.panelType.trade);
            for (var i = 0; i < 6; i++)
                Modals.Top!.Click();
        }),
        (" Level", hub => Modals.Open(Celebration.OfPlayerLevel(5))),
        (" Hall", hub => Modals.Open(TownHallCelebration.Of(3))),
        (" Options", hub => hub.OptionsPanelOn()),
        (" Help", hub => hub.Show<HelpMenu>()),
        (" Report", hub => BugReportPanel.CatchBug(hub).LogFailure()),
        (" Letter", hub => hub.Show<SupportPanel>()),
        (" Thanks", _ => Modals.Open(LetterPanel.Thanks())),
        (" Calls", hub => hub.Show<NotificationAction>()),
        (" Profile", hub => hub.AvatarPanOn()),
        (" Faces", hub => hub.ChooseApOn()),
        (" Name", hub => hub.OpenChooseName()),
        (" Ranks", hub => hub.Show<PowerPanel>()),
        (" Notices", hub => hub.ShowNotificationsQuestionare()),
        (" Account", hub => hub.OpenSignIn(0)),
        (" Refusal", hub => hub.Refuse(new Refusal("txtStorageFull", 1019) { Hint = "txtReminderCapacity" })),
        (" Refusal of a level", hub => hub.Refuse(new Refusal("missingProduce_5", 1005) { Level = 6 })),
        (" Question", hub => hub.ConfirmationPanelOn(string.Format(Vars.read_lok("txtDemolishQuestion"), EntityNames.Of(1006), 30),
            () => { }, new(Vars.read_lok("btnDemolish"), "1006-2", 30))),
        (" Fingers", hub =>
        {
            foreach (string name in (string[])["Swords", "Avatar", "Options", "Work"])
                Finger.On(new WidgetTarget(name));
            foreach (var place in (System.Numerics.Vector3[])[new(-90, 0, 10), new(4, 0, 3), new(0, 0, -70)])
                Finger.On(new PlaceTarget(hub.Node.AddChild(new Node { Position = place }), 1, () => { }, () => { }));
        }),
        (" Offline", hub =>
        {
            // The server of this page answers, which would end it at once.
            foreach (var probe in hub.LostConnectionPanel!.GetAllInChildren<TryReconnect>(includeHidden: true))
                probe.Enabled = false;
            hub.LostConnectionPanel.Active = true;
        }),
        (" Statues", _ =>
        {
            foreach (int statue in Enumerable.Range(TokenIds.TokenStatue1, 5))
                GameEntityStorage.Instance.AddUnknowItem(statue, 1);
        }),
        (" Changed", _ => DataModifiedWarning.EnableMe = true),
        (" Closed", hub => hub.Refuse(Refusal.Closed)),
        (" Raid", hub => hub.Show(() => new RaidPanel([new() { id = 3001, amount = 420 }, new() { id = 211, amount = 12 }, new() { id = 221, amount = 30 }]))),
        (" Development", DeveloperScreen.Open),
        (" Motions", static _ => new Motions().Open()),
        (" Loading", static hub => hub.OpenLoadingScreen()),
        (" Old game", _ => Vars.ResponseVersionString = "velmor:9.0.0"),
    ];

    public static void Register()
    {
        foreach (var (name, open) in s_pages)
            SceneManager.Register($"Home{name}", scene => Build(scene, open));
    }

    internal static void Build(Scene scene, Action<UIController> open)
    {
        Localization.ReadXml();
        IslandSketch.Build(scene);
        foreach (var item in GameJson.Read<ItemObject[]>(GameResources.Text("definitions/items.json") ?? "[]"))
            Vars.MetaItemsAllD.TryAdd(item.id, item);
        foreach (var building in GameJson.Read<Building_Config[]>(GameResources.Text("definitions/buildings.json") ?? "[]"))
            Vars.MetaBuildingD.TryAdd(building.id, building);
        foreach (var recipe in GameJson.Read<Recipe[]>(GameResources.Text("definitions/recipes.json") ?? "[]"))
            Vars.MetaRecipeD.TryAdd(recipe.id, recipe);
        foreach (var tech in GameJson.Read<Tech_Config[]>(GameResources.Text("definitions/techs.json") ?? "[]"))
            Vars.MetaTechD.TryAdd(tech.id, tech);
        PlayerData.PlayerName = "Marmalade";
        PlayerData.PlayerLevel = 4;
        PlayerData.PlayerSkillPoints = 3;
        foreach (var (id, amount) in new[]
        {
            (3001, 148250), (3002, 1320), (3003, 7200), (201, 640), (202, 75), (203, 91),
            (CounterIds.CounterPowerPoints, 23000), (6101, 3), (6104, 1), (9601, 3), (9602, 2), (9801, 1),
        })
            GameEntityStorage.Instance.AddUnknowItem(id, amount);
        PlayerData.AvatarId = AvatarIds.First;
        StoredSettings.Set(UIController.ShownMedalKey, 2);
        (Vars.MetaLevelXpD[4], Vars.MetaLevelXpD[5]) = (5000, 9000);
        scene.Add(new Node("Buildings") { Components = { new BuildingsController() } });
        scene.Add(new Node("Statues") { Components = { new Statues() } });
        var hub = HomeScreen.AddTo(scene);
        scene.Add(new Node("Work") { Components = { new WorkNews(hub) } });
        IslandControls.AddTo(scene);
        hub.Screen.Buttons.Offer(6, "Cards", Vars.read_lok("fight_units"), ButtonKind.Lead, () => { });
        hub.Screen.Buttons.Offer(10, "Swords", Vars.read_lok("fight_battle"), ButtonKind.Fight, () => { }, isMain: true);
        hub.InvokeLater(() => open(hub), 0.1);
    }
}
