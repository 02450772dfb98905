using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Island;
using Velmor.Model;
using Velmor.Net;
using Velmor.Quests;
using Velmor.Rules.Fight;
using Velmor.Startup;
using Velmor.Ui;
using Velmor.World;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>A player who does nothing but what the finger points at, by real presses on the real island.</summary>
public sealed class GuidedPlayTests : GameWithServer
{
    private const int FirstVictory = 10004, FirstMonster = 10420, LastLevel = 5, MostTurns = 300;

    /// <summary>What cooking and training bring beside each quest.</summary>
    private const int DailyExperience = 400;

    private readonly string _device = Directory.CreateTempSubdirectory("velmor-device").FullName;
    private readonly List<string> _story = [];

    public GuidedPlayTests()
    {
        DataFolder.Open(_device);
        ServiceAddresses.GameServer = HttpClient.Hostname;
        Time.Clock = ServerClock;
        GameScenes.Register();
        Localization.ReadXml();
        Refusal.Raised += refusal => _story.Add($"    is told {refusal.TextKey} {refusal.Missing}");
        // What can be pressed in the smallest window, mirrored, can be pressed in any.
        UiDirection.IsRightToLeft = true;
        UiTest.Resize(900, 600);
        ComeHome("LoginNew");
    }

    protected override string Start => "new";

    public override void Dispose()
    {
        UiDirection.IsRightToLeft = false;
        UiTest.Resize(1280, 720);
        base.Dispose();
        Directory.Delete(_device, recursive: true);
    }

    [Fact]
    public void The_finger_alone_leads_through_the_first_five_levels()
    {
        int collected = 0;
        for (int turn = 0; PlayerData.ShownLevel < LastLevel; turn++)
        {
            Assert.True(turn < MostTurns, $"The way ends at level {PlayerData.ShownLevel}:\n{string.Join('\n', _story.TakeLast(60))}");
            // Finding an opponent may have taken a while.
            if (!PreFightLoadingPanel.TappedToContinue || SceneManager.Current?.Name != "Base")
            {
                Follow();
                continue;
            }
            var next = Next();
            _story.Add(next is null ? "The story rests" : $"{next.Id} {next.Definition.type} {next.Status}");
            if (next is null or { IsDone: true })
            {
                Wait(PlayerData.AddUserExp(DailyExperience));
                Synchronise();
            }
            if (next is { IsDone: true })
                collected++;
            // A beginner has no button to ask by: the finger comes by itself.
            if (next is not null && (next.IsDone || QuestControllerNew.GetQuestStatus(FirstVictory) == QuestStatusE.collected))
                QuestControllerNew.controller!.GoOrCollect(next.Id);
            else if (next is not null)
                Await(static () => Guide.Current is { IsGuiding: true });
            Follow();
            Rest(next);
        }
        Assert.True(collected > 40, $"{collected} quests");
    }

    private static LiveQuest? Next() => PlayerQuests.All.FirstOrDefault(static quest => quest.IsDone)
        ?? PlayerQuests.All.FirstOrDefault(static quest => quest.IsRunning && !quest.Definition.is_order && QuestConditions.Hold(quest));

    /// <summary>Presses whatever the guide points at, until it has nothing more to show.</summary>
    private void Follow()
    {
        int quiet = 0;
        for (int frame = 0; quiet < 8; frame++)
        {
            Assert.True(frame < 2000,
                $"The guide waits for {Guide.Current?.Target}, over which lies {Above(Guide.Current?.Target)}:\n{string.Join('\n', _story.TakeLast(20))}");
            GameLoop.Step(0.05);
            // A scene is prepared on other threads, which take their own time; so does the search for an opponent.
            if (!PreFightLoadingPanel.TappedToContinue || SceneManager.Current?.Name == OpponentScene.Name)
                Assert.True(GameLoop.StepUntil(static () => SceneManager.Current?.Name is FightScene.Name or WorldMapScene.Name), "the next scene comes");
            if (UIController.uic?.GlobalLoadingScreen is { Active: true })
                Assert.True(GameLoop.StepUntil(static () => UIController.uic?.GlobalLoadingScreen is not { Active: true }), "the loading ends");
            if (SceneManager.Current?.Name == FightScene.Name)
            {
                Win();
                return;
            }
            if (SceneManager.Current?.Name == WorldMapScene.Name)
            {
                Sail();
                return;
            }
            if (HttpClient.CallsCounter > 0)
                continue;
            if (Guide.Current is not { IsGuiding: true } guide)
                quiet++;
            // Time passes for work; a reward that came with a new quest's words waits for a press instead.
            else if (guide.Target is null && !Modals.IsShow)
                ServerClock.Advance(TimeSpan.FromSeconds(1));
            else if (guide.Target is { IsInReach: true } target)
                Press(target);
            else if (UiTest.Shown.FirstOrDefault(static widget => widget.Name == "Way") is { } arrow)
                UiTest.TapAt(UiTest.Middle(arrow));
            // Whoever is spoken to listens first.
            else if (UIController.uic is { IsSpeaking: true, Narrator.Target: { IsInReach: true } speech })
                Press(speech);
            else if (frame % 20 == 19)
                CloseTop();
        }
    }

    /// <summary>Closes what is open and, unless there is something else to do, lets work come to its end.</summary>
    private void Rest(LiveQuest? last)
    {
        // Presents take a moment to be unpacked.
        Pass(1.5);
        // The way into a fight may begin only when the server has answered.
        if (!PreFightLoadingPanel.TappedToContinue || SceneManager.Current?.Name != "Base")
        {
            Follow();
            return;
        }
        for (int i = 0; i < 40 && UIController.uic!.panelIsOnScreen; i++)
        {
            UIController.uic.NpcClose();
            CloseTop();
            Pass(0.3);
        }
        if (Next() is { } next && next.Id != last?.Id)
            return;
        ServerClock.Advance(TimeSpan.FromSeconds(Math.Max(600, BuildingsController.spawnedBuildings.Max(static building => building.Work?.SecondsLeft ?? 0))));
        Pass(0.3);
        Assert.True(GameLoop.StepUntil(static () => HttpClient.CallsCounter == 0));
    }

    /// <summary>Hears the general out, and attacks the first island if that is wanted.</summary>
    private void Sail()
    {
        Assert.True(GameLoop.StepUntil(static () => PreFightLoadingPanel.TappedToContinue && HttpClient.CallsCounter == 0));
        Pass(2);
        UIController.uic!.NpcClose();
        if (QuestControllerNew.GetQuestStatus(FirstMonster) is not (QuestStatusE.active or QuestStatusE.inprogres))
        {
            UiTest.Click("Airship");
            Assert.True(GameLoop.StepUntil(static () => SceneManager.Current?.Name == "Base" && PreFightLoadingPanel.TappedToContinue));
            ComeHome("Base");
            return;
        }
        new ScoutInfo(SceneManager.FindComponent<WorldMapEnemy>()!, MapEntries.Ways).Open();
        Pass(1);
        UiTest.Click("Attack");
        Pass(1);
        UiTest.Click("Confirm");
        Assert.True(GameLoop.StepUntil(static () => Modals.Top is GarrisonPanel));
        Garrison.FillUp();
        Pass(1);
        UiTest.Click("Fight");
        Assert.True(GameLoop.StepUntil(static () => SceneManager.Current?.Name == FightScene.Name));
        Win();
    }

    private void Win()
    {
        Assert.True(GameLoop.StepUntil(static () => Ph_SinglePlayerMatchController.instance?.Battle is not null));
        PreFightCanvas.instance.defaultPanel.DisablePanel();
        var match = Ph_SinglePlayerMatchController.instance!;
        // The first fight is a lesson from its beginning.
        Assert.True(GameLoop.StepUntil(() => match.matchstarted || match.Battle!.Phase == BattlePhase.Lesson));
        FightAWhile();
        match.BaseGetHit(100_000, 1);
        GameLoop.Step();
        ComeHome("Base");
        Assert.True(GameLoop.StepUntil(static () => QuestControllerNew.IsResultUnderWay?.Invoke() != true && HttpClient.CallsCounter == 0));
        // The clouds take their time to go.
        Pass(8);
    }

    private static void ComeHome(string scene)
    {
        SceneManager.Load(scene);
        GameLoop.Step();
        Assert.True(GameLoop.StepUntil(static () => SceneManager.Current?.Name == "Base" && BuildingsController.BuildingControlerLoadedVillage));
        Pass(1);
        Assert.True(GameLoop.StepUntil(static () => HttpClient.CallsCounter == 0));
    }

    /// <summary>In large steps: nobody looks.</summary>
    private static void Pass(double seconds)
    {
        for (double left = seconds; left > 0; left -= 0.1)
            GameLoop.Step(0.1);
    }

    /// <summary>Lets something come that need not come; the server takes no time.</summary>
    private static void Await(Func<bool> condition, double seconds = 8)
    {
        for (double left = seconds; left > 0 && !condition(); left -= 0.1)
        {
            Assert.True(GameLoop.StepUntil(static () => HttpClient.CallsCounter == 0, frame: 0.001));
            GameLoop.Step(0.1);
        }
    }

    /// <summary>What would get the press, from the outermost on.</summary>
    private static string Above(GuideTarget? target)
    {
        var path = new List<string>();
        var widget = target?.Area is { } area ? UiRoot.At(new(area.MidX, area.MidY)) : null;
        for (Node? node = widget; node is not null; node = node.Parent)
            path.Insert(0, $"{node.GetType().Name} {node.Name}");
        return $"{string.Join(" > ", path)} ({Modals.Count} windows, {SceneManager.Current?.Name})";
    }

    private static void CloseTop()
    {
        if (Modals.Top is Panel)
            UiTest.Press(Key.Escape);
        else if (Modals.Top is null && UiTest.Shown.Any(static widget => widget.Name == "Back"))
            UiTest.Click("Back"); // A press that came too late for a speech went on to what stands behind it.
        else
            Modals.Top?.Click();
    }

    private void Press(GuideTarget target)
    {
        Pass(0.6);
        if (!target.IsInReach || target.Area is not { } area)
            return;
        _story.Add($"    presses {target}");
        UiTest.TapAt(new(area.MidX, area.MidY));
        if ($"{target}" == "Airship")
            Assert.True(GameLoop.StepUntil(static () => SceneManager.Current?.Name == WorldMapScene.Name), "the airship takes off");
        if ($"{target}" == "Connect")
        {
            Assert.True(GameLoop.StepUntil(static () => SceneManager.Current?.Name == "LoginNew"), "the account is linked");
            // The arena opens, unless the story leads elsewhere first.
            Assert.True(GameLoop.StepUntil(static () => SceneManager.Current?.Name == "Base" && BuildingsController.BuildingControlerLoadedVillage
                && (Modals.Top is ArenaPanel || Guide.Current is { IsGuiding: true } || UIController.uic is { IsSpeaking: true })), "the way goes on");
        }
        // A beginner fights without choosing.
        if (FightLaunch.Current.FightId != FightLaunch.NoFight)
            Await(() => SceneManager.Current?.Name == FightScene.Name || $"{target}" != "Fight" && Modals.Top is GarrisonPanel, seconds: 10);
    }
}
