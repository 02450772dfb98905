using System.Text.Json;
using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Net;
using Velmor.Players;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Server.Domain;
using Velmor.Server.Tests.FirstDay;
using Velmor.Startup;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>
/// "Go" never ends in silence. A simulated player lives through the whole story; whenever a quest begins, another one with
/// the same village asks for the way to it.
/// </summary>
public sealed class GoAnswersTests : GameWithServer
{
    private const int FirstVictory = 10004, Day = 86400, Days = 60, MostFrames = 250;

    private const string Silence = "silence!";
    private const string OnlyTold = "is only told what it is about";

    /// <summary>Presses on these would end the visit to the island.</summary>
    private static readonly string[] s_leavesTheIsland = ["Fight", "Airship", "Lookout", "Connect"];

    private readonly string _device = Directory.CreateTempSubdirectory("velmor-device").FullName;

    /// <summary>When each quest began, and what the simulated player had then.</summary>
    private static readonly Lazy<List<Moment>> s_story = new(LiveThroughTheStory);

    private readonly List<string> _ways = [];
    private string _told = "";
    private bool _hasLeft;

    protected override string Start => "new";

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(_device, recursive: true);
    }

    public enum Village
    {
        AsItIs,
        /// <summary>Nothing in store, nothing ready, nobody in the garrison, no gold.</summary>
        Bare,
        /// <summary>Every building makes something else.</summary>
        Busy,
    }

    private sealed record Moment(int Quest, int Second, string Player);

    [Theory]
    [InlineData(Village.AsItIs)]
    [InlineData(Village.Bare)]
    [InlineData(Village.Busy)]
    public void Whoever_asks_for_the_way_is_led_or_told_why_not(Village village)
    {
        var story = s_story.Value;
        long birth = ServerClock.GetUtcNow().ToUnixTimeSeconds();
        DataFolder.Open(_device);
        ServiceAddresses.GameServer = HttpClient.Hostname;
        Time.Clock = ServerClock;
        GameScenes.Register();
        Localization.ReadXml();
        Ui.Refusal.Raised += refusal => _told = $"{refusal.TextKey} {refusal.Missing}";
        ComeHome("LoginNew");

        int fights = 0;
        foreach (var (quest, second, player) in story)
        {
            long now = ServerClock.GetUtcNow().ToUnixTimeSeconds();
            ServerClock.SetUtcNow(DateTimeOffset.FromUnixTimeSeconds(Math.Max(birth + second, now + 1)));
            AtServer(turn => Become(turn, player, birth, village));
            Synchronise();
            // Won land lies under clouds until somebody comes home to it.
            if (_hasLeft || QuestControllerNew.controller is null || fights != (fights = GameEntityStorage.Instance.Get<FightItem>().Count))
                ComeHome("Base");
            // The player's record alone leaves the buildings with their old orders.
            Wait(BuildingsController.bcc!.Synchronise("test"));
            _hasLeft = false;
            QuestControllerNew.controller!.Enabled = false;
            string way = Go(quest);
            // Whoever had to put news aside meanwhile asks again.
            if (way.EndsWith('!'))
                way = Go(quest);
            _ways.Add($"{quest} {Vars.MetaQuestD[quest].type}: {way}");
        }
        string stuck = string.Join('\n', _ways.Where(static way => way.EndsWith('!')));
        Assert.True(stuck.Length == 0, stuck);
        // Hearing once more what a quest is about is an answer, but no help.
        string[] told = [.. _ways.Where(static way => way.EndsWith(OnlyTold, StringComparison.Ordinal))];
        Assert.True(told.Length <= 6, string.Join('\n', told));
    }

    private static void ComeHome(string scene)
    {
        SceneManager.Load(scene);
        GameLoop.Step();
        Assert.True(GameLoop.StepUntil(static () => SceneManager.Current?.Name == "Base" && BuildingsController.BuildingControlerLoadedVillage));
    }

    private static List<Moment> LiveThroughTheStory()
    {
        var moments = new List<Moment>();
        var player = new SensiblePlayer(ContentFolder.Game);
        // A beginner has no button to ask by.
        player.Began += quest =>
        {
            if (player.Collected.ContainsKey(FirstVictory))
                moments.Add(new(quest, player.Second, JsonSerializer.Serialize(player.State)));
        };
        player.Play(3600);
        while (player.Second < Days * Day)
        {
            player.Play(1200, patience: 60);
            player.Sleep(7 * 3600);
        }
        return moments;
    }

    private static void Become(Turn turn, string player, long birth, Village village)
    {
        var other = JsonSerializer.Deserialize<PlayerState>(player)!;
        var me = turn.Player;
        (me.Level, me.Xp, me.Rubies, me.SkillPoints) = (other.Level, other.Xp, other.Rubies, other.SkillPoints);
        (me.Items, me.Slots, me.Buildings) = (other.Items, other.Slots, other.Buildings);
        (me.Techs, me.Skills, me.Recipes) = (other.Techs, other.Skills, other.Recipes);
        (me.Quests, me.Fights, me.Mines, me.Counters, me.Tasks) = (other.Quests, other.Fights, other.Mines, other.Counters, other.Tasks);
        int later = (int)(birth - SensiblePlayer.Birth);
        foreach (var building in me.Buildings.Values)
            (building.Time, building.Jobs) = (building.Time + later, [.. building.Jobs.Select(job => job with { End = job.End + later })]);
        // What the simulated player was refused may have left an order without a piece.
        foreach (var building in me.Buildings.Values.Where(static building => building is { Status: BuildingStatus.Producing, Jobs.Count: 0 }))
            building.Status = BuildingStatus.Idle;
        if (village == Village.AsItIs)
            return;
        foreach (var building in me.Buildings.Values
            .Where(static building => building.Status is BuildingStatus.Producing or BuildingStatus.Working or BuildingStatus.Idle))
        {
            var definition = turn.Content.Buildings[building.Id];
            if (definition.IsPassive())
                building.Time = (int)turn.Now;
            else if (village == Village.Bare)
                (building.Status, building.Jobs) = (BuildingStatus.Idle, []);
            else if (definition.recipe.Length > 0 && (BuildingTypeE)definition.type != BuildingTypeE.ResearchBuilding)
            {
                int product = turn.Content.Recipes[definition.recipe[0].id].product.id;
                (building.Status, building.Jobs) = (BuildingStatus.Producing, [new(product, 1, (int)turn.Now + 600)]);
            }
        }
        if (village == Village.Bare)
        {
            foreach (int item in me.Items.Keys
                .Where(static id => EntityKinds.Of(id) is ItemTypeE.UNIT or ItemTypeE.SPELL or ItemTypeE.RESOURCE or ItemTypeE.PRODUCT).ToArray())
                me.Items.Remove(item);
            me.Items[EntityIds.Gold] = 0;
        }
    }

    private string Go(int id)
    {
        var steps = new List<string>();
        UIController.uic!.NpcClose();
        Modals.CloseAll();
        Let(0.3);
        UIController.uic!.NpcClose();
        Modals.CloseAll();
        _told = "";
        var guide = Guide.Current!;
        if (QuestControllerNew.GetQuestStatus(id) is not (QuestStatusE.active or QuestStatusE.inprogres))
            return $"is {QuestControllerNew.GetQuestStatus(id)}";
        QuestControllerNew.controller!.GoOrCollect(id);
        for (int frame = 0; guide.IsGuiding || frame < 3; frame++)
        {
            Let(0.1);
            if (SceneManager.Current?.Name != "Base" || SceneManager.IsPreparing)
            {
                _hasLeft = true;
                return string.Join(", ", steps);
            }
            if (UiTest.Texts.Any(static text => text.Contains("The next piece", StringComparison.Ordinal)))
                _told = "has to wait for it";
            if (frame == MostFrames)
                return $"{string.Join(", ", steps)}, waits for {guide.Target} under {Modals.Top}!";
            // News of a level or a medal are put aside.
            if (frame % 40 == 39 && guide.Target is { IsInReach: false })
            {
                Modals.CloseAll();
                UIController.uic!.CloseInfoFinishP();
                guide.Target.BringIntoView();
            }
            if (UIController.uic is { IsSpeaking: true, Narrator.Target: { IsInReach: true, Area: { } speech } } && guide.IsGuiding)
                UiTest.TapAt(new(speech.MidX, speech.MidY));
            else if (Modals.Top is RewardShow or Celebration)
                UiTest.TapAt(new(UiRoot.ScreenSize.Width / 2, UiRoot.ScreenSize.Height / 2));
            if (guide.Target is not { IsInReach: true, Area: { } } target)
                continue;
            Let(0.5);
            if (guide.Target != target || !target.IsInReach)
                continue;
            var area = target.Area!.Value;
            steps.Add($"{target}");
            if (s_leavesTheIsland.Contains($"{target}"))
            {
                guide.Stop();
                break;
            }
            UiTest.TapAt(new(area.MidX, area.MidY));
        }
        string way = string.Join(", ", steps);
        if (_told.Length > 0 || Modals.Top is RefusalPanel)
            return $"{way} ({_told})";
        if (guide.CameToNothing)
            return $"{way}; {OnlyTold}";
        return way.Length == 0 ? Silence : way;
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
