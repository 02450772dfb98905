using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Events;
using Velmor.Island;
using Velmor.Model;
using Velmor.Net;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Quests;
using Velmor.Rules.Village;
using Velmor.Rules.World;
using Velmor.Server.Domain;
using Velmor.Startup;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>"Go" leads to the end of each way by presses on the screen, however large the window is and whichever way it reads.</summary>
public sealed class GuideWaysTests : GameWithServer
{
    private const int MostFrames = 150;

    /// <summary>A quest of each kind and where its way ends, in an order in which none needs what another one has taken.</summary>
    private static readonly (int Quest, string End)[] s_ways =
    [
        (10418, "btnYes"), (10002, "5002"), (10008, "Mooring"), (10056, "Slate"), (10148, "Wheel"), (10199, "Rubies"), (10050, "Learn"),
        (10007, "Produce"), (10012, "Produce"), (10055, "Produce"), (10161, "Speed up"),
        (10015, "Research 7001"), (10028, "Upgrade"), (10445, "Build 1006"), (10053, "Slot_5020"),
        (10149, "Close unit info"), (10426, "Raise"), (10407, "Super troopers"), (10408, "Craft 6131"),
        (10198, "OrderBoard"), (10404, "Item info"), (10406, "Shards"), (10412, "Secret shards"),
        (10016, "Trade"), (10060, "Trade"), (10044, "Trade"), (10104, "ShipGlobal"), (10105, "Harbour"), (10039, "Buy ship"), (10039, "Place on market"),
        (10484, "Buy key"), (10032, "Fight"), (10019, "Fight"), (10156, "Fight"), (10201, "Fight"), (10301, "Fight"), (10436, "Fight"),
        (10089, "Ready"), (10079, "Airship"), (10420, "Airship"), (10090, "Airship"), (10421, "Airship"), (10422, "Airship"), (10423, "Airship"),
        (10424, "Airship"), (10088, "Airship"), (10106, "Airship"),
        (10468, "Narrator"), (10469, "Narrator"), (10438, "Narrator"),
    ];

    /// <summary>Kinds of quests that lead nowhere: their texts say what to do.</summary>
    private static readonly string[] s_texts = [nameof(QuestTypeE.goButton)];

    /// <summary>Presses on these would end the visit to the island.</summary>
    private static readonly string[] s_leavesTheIsland = ["Fight", "Airship"];

    private readonly string _device = Directory.CreateTempSubdirectory("velmor-device").FullName;

    protected override string Start => "settled";

    public override void Dispose()
    {
        UiTest.Resize(1280, 720);
        UiDirection.IsRightToLeft = false;
        base.Dispose();
        Directory.Delete(_device, recursive: true);
    }

    [Theory]
    [InlineData(900, 600, false)]
    [InlineData(900, 600, true)]
    [InlineData(1280, 720, false)]
    [InlineData(1280, 720, true)]
    [InlineData(2560, 1080, false)]
    [InlineData(2560, 1080, true)]
    public void Each_way_can_be_gone_by_pressing_what_the_finger_shows(int width, int height, bool isMirrored)
    {
        UiTest.Resize(width, height);
        DataFolder.Open(_device);
        ServiceAddresses.GameServer = HttpClient.Hostname;
        Time.Clock = ServerClock;
        GameScenes.Register();
        Localization.ReadXml();
        UiDirection.IsRightToLeft = isMirrored;
        PlayerData.SaveSignedIn(1);
        SceneManager.Load("LoginNew");
        GameLoop.Step();
        Assert.True(GameLoop.StepUntil(static () => SceneManager.Current?.Name == "Base" && BuildingsController.BuildingControlerLoadedVillage));
        // The trader is at the port for the first two of three hours.
        ServerClock.Advance(TimeSpan.FromSeconds(Trader.Round - ServerClock.GetUtcNow().ToUnixTimeSeconds() % Trader.Round + 60));
        AtServer(Enrich);
        Synchronise();
        SceneManager.Load("Base");
        GameLoop.Step();
        Assert.True(GameLoop.StepUntil(static () => SceneManager.Current?.Name == "Base" && BuildingsController.BuildingControlerLoadedVillage));
        Let(8);

        Assert.Empty(Vars.MetaQuestD.Values.Select(static quest => quest.type)
            .Except(s_ways.Select(static way => Vars.MetaQuestD[way.Quest].type)).Except(s_texts));
        var faults = new List<string>();
        foreach (var (quest, end) in s_ways)
        {
            string way = Go(PlayerQuests.Look(Vars.MetaQuestD[quest]));
            if (!way.EndsWith(end, StringComparison.Ordinal))
                faults.Add($"{quest} {Vars.MetaQuestD[quest].type}: {way}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        // The way to a second house ended at its plot, as the builders were busy with the first; now they are free.
        AtServer(static turn =>
        {
            foreach (var site in turn.Player.Buildings.Values.Where(static building => building.Status == BuildingStatus.Upgrading))
                site.Time = turn.Now;
        });
        Synchronise();
        Assert.EndsWith("Build 1017", Go(PlayerQuests.Look(Vars.MetaQuestD[10053])));

        // Nobody is led to a key that he cannot pay: the guide says what is missing.
        AtServer(static turn =>
        {
            turn.Player.Items.Remove(3204);
            turn.Player.Items[EntityIds.Gold] = 0;
        });
        Synchronise();
        Assert.Equal("", Go(PlayerQuests.Look(Vars.MetaQuestD[10484])));
        Assert.IsType<RefusalPanel>(Modals.Top);

        // Nor to the airship with too little soup to attack, nor to a battle before the gaps in his deck are filled.
        AtServer(static turn =>
        {
            turn.Player.Items[KingSoup.Id] = KingSoup.ToAttack - 1;
            foreach (int unit in Enumerable.Range(6101, 12))
                turn.Player.Techs[unit + EntityIds.UnitToTech] = 0;
            turn.Player.Decks[DeckRules.Names[0]] = new();
        });
        Synchronise();
        Assert.Equal("", Go(PlayerQuests.Look(Vars.MetaQuestD[10420])));
        Assert.IsType<RefusalPanel>(Modals.Top);
        Assert.Equal("", Go(DailyErrand.Of(DailyEventController.DailyEventsD[EventType.ISLAND])));
        Assert.IsType<RefusalPanel>(Modals.Top);
        Assert.Matches(@"Unit \d+, Fight$", Go(PlayerQuests.Look(Vars.MetaQuestD[10201])));
        Assert.False(UiTest.Find<Button>(GuideNames.Battle).Grey);
    }

    /// <summary>A player who can do everything, but has not yet.</summary>
    private static void Enrich(Turn turn)
    {
        var player = turn.Player;
        (player.Level, player.Rubies, player.SkillPoints) = (10, 5000, 20);
        foreach (int item in turn.Content.Items.Keys.Where(static id =>
            EntityKinds.Of(id) is not (ItemTypeE.ISLANDKEY or ItemTypeE.TOKEN or ItemTypeE.UNIT or ItemTypeE.SPELL)))
            player.Items[item] = 2000;
        (player.Items[EntityIds.Gold], player.Items[6101]) = (200_000, 100);
        foreach (var building in player.Buildings.Values)
            building.Level = building.Id == BuildingIds.Headquarters ? 9 : 4;
        // Another spell is still in the kitchen's way.
        player.Buildings[5019] = new()
        {
            Id = BuildingIds.SpellKitchen,
            Location = 5019,
            Status = BuildingStatus.Producing,
            Jobs = [new(6001, 1, turn.Now - 60)],
        };
        player.Slots.UnionWith(Areas.Plots.Values.SelectMany(static plots => plots));
        player.Techs[7001] = 0;
        foreach (int fight in Enumerable.Range(9501, 4).Append(9513))
            player.Fights[fight] = new Server.Domain.Fight(1, 0);
        player.TradeShips.Clear();
        foreach (int quest in turn.Content.Quests.Keys)
            player.Quests[quest] = new Server.Domain.Quest { Collected = true };
        player.Items.Remove(3204);
        player.Quests[10484] = new Server.Domain.Quest();
        player.Pirates = new Visit { Arrives = turn.Now - 60, Leaves = turn.Now + 86400 };
    }

    private string Go(LiveQuest quest)
    {
        var steps = new List<string>();
        bool? hasArrived = null;
        // What the last way has led to may still be opening.
        Let(1);
        Modals.CloseAll();
        UIController.uic!.NpcClose();
        var guide = Guide.Current!;
        guide.Lead(GuideRoutines.For(quest, isAsked: true), ended: arrived => hasArrived = arrived);
        for (int frame = 0; hasArrived is null; frame++)
        {
            Let(0.1);
            if (UIController.uic?.GlobalLoadingScreen is { Active: true })
                Assert.True(GameLoop.StepUntil(static () => UIController.uic?.GlobalLoadingScreen is not { Active: true }), "the loading ends");
            if (frame == MostFrames)
                return $"{string.Join(", ", steps)}, but {guide.Target} at {guide.Target?.Area} lies under {Above(guide.Target)}";
            // Whoever is spoken to listens first.
            if (UIController.uic is { IsSpeaking: true, Narrator.Target: { IsInReach: true, Area: { } speech } })
                UiTest.TapAt(new(speech.MidX, speech.MidY));
            else if (Modals.Top is RewardShow or Celebration)
                UiTest.TapAt(new(UiRoot.ScreenSize.Width / 2, UiRoot.ScreenSize.Height / 2));
            if (guide.Target is not { IsInReach: true, Area: { } area } target)
                continue;
            Let(0.6);
            if (guide.Target != target || !target.IsInReach)
                continue;
            area = target.Area!.Value;
            steps.Add($"{target}");
            if (s_leavesTheIsland.Contains($"{target}"))
                return string.Join(", ", steps);
            UiTest.TapAt(new(area.MidX, area.MidY));
        }
        return string.Join(", ", steps);
    }

    private static string Above(GuideTarget? target)
    {
        var path = new List<string>();
        for (Node? node = target?.Area is { } area ? UiRoot.At(new(area.MidX, area.MidY)) : null; node is not null; node = node.Parent)
            path.Insert(0, $"{node.GetType().Name} {node.Name}");
        return string.Join(" > ", path);
    }

    private void Let(double seconds)
    {
        for (double left = seconds; left > 0; left -= 0.05)
        {
            Assert.True(GameLoop.StepUntil(static () => HttpClient.CallsCounter <= 0, frame: 0.001));
            ServerClock.Advance(TimeSpan.FromSeconds(0.05));
            GameLoop.Step(0.05);
        }
    }
}
