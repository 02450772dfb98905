using System.Text.RegularExpressions;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Island;
using Velmor.Model;
using Velmor.Net;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Quests;
using Velmor.Startup;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>
/// A new player who only does what the screen points at, and closes windows in which it points at nothing, gets through the
/// lessons, whatever happened before: idleness, wild clicks, an empty purse, a program that was closed at every step, a
/// window that never keeps its size, or a line that breaks at every press.
/// </summary>
public sealed class BeginnerTests : GameWithServer
{
    private const int LastLesson = 10004;

    /// <summary>Seconds for which somebody looks at a window that asks for nothing.</summary>
    private const double Patience = 5;

    private static readonly (int Width, int Height)[] s_sizes = [(900, 600), (2560, 1080), (1024, 768), (1280, 720)];

    private readonly DirectoryInfo _device = Directory.CreateTempSubdirectory("velmor-beginner");
    private readonly string _address;
    private readonly ITestOutputHelper _output;
    private readonly HashSet<int> _collected = [];
    private readonly List<(FightTypeEnum, int)> _lessons = [];
    private readonly Meddler _line = new();

    /// <summary>Of the first fight, as the makers hear of them.</summary>
    private readonly List<string> _steps = [];
    private double _seconds, _pointedAt;
    private int _changes;

    public BeginnerTests(ITestOutputHelper output)
    {
        _output = output;
        // Only now is there a server.
        _address = HttpClient.Hostname;
        Log.Written += NoteStep;
    }

    public enum Manner { Sensible, Idle, Wild, Forgetful, Restless, Offline, Wasteful, Rich }

    protected override string Start => "new";

    protected override bool PaysOnTrust => false;

    [Theory]
    [InlineData(Manner.Sensible)]
    [InlineData(Manner.Idle)]
    [InlineData(Manner.Wild)]
    [InlineData(Manner.Forgetful)]
    [InlineData(Manner.Restless)]
    [InlineData(Manner.Offline)]
    [InlineData(Manner.Wasteful)]
    [InlineData(Manner.Rich)]
    public void Whoever_follows_the_finger_gets_through_the_lessons(Manner manner)
    {
        Boot();
        var random = new Random(7);
        while (!_collected.Contains(LastLesson))
        {
            switch (manner)
            {
                case Manner.Idle:
                    Let(90);
                    break;
                case Manner.Forgetful:
                    Boot();
                    break;
                case Manner.Wasteful when QuestControllerNew.NextTask?.Definition.type is nameof(QuestTypeE.unlockIsland) or nameof(QuestTypeE.build):
                    AtServer(static turn => turn.Player.Items[EntityIds.Gold] = 0);
                    Boot();
                    break;
                case Manner.Rich when _collected.Count == 0:
                    // More than the shop sells for the first rubies.
                    AtServer(static turn => turn.Player.Items[EntityIds.Gold] = 10_000);
                    Boot();
                    break;
                case Manner.Wild:
                    for (int i = 0; i < 40 && IsOnIsland; i++)
                    {
                        PressAnything(random);
                        Let(random.NextDouble() * 0.5);
                    }
                    break;
            }
            FollowUntilNextQuest(manner);
        }
        Assert.Equal([(FightTypeEnum.TutorialOne, FightIds.FirstGuidedFight), (FightTypeEnum.PirateAttack, FightIds.Pirates)], _lessons);
        if (manner != Manner.Sensible)
            return;
        Assert.InRange(_seconds, 60, 20 * 60);
        // Nobody presses the way out here, which would be another one.
        Assert.Equal(["e0", "e1", "e2", "e3", "e9", "e11"], _steps);
    }

    public override void Dispose()
    {
        Log.Written -= NoteStep;
        UiTest.Resize(1280, 720);
        base.Dispose();
        _device.Delete(recursive: true);
    }

    private static bool IsOnIsland => SceneManager.Current?.Name == "Base";

    private void NoteStep(LogLevel level, string text)
    {
        if (text.StartsWith("jSonString", StringComparison.Ordinal))
            // In quotes, since a part of the run's random id may look like a step.
            _steps.Add(Regex.Match(text, "\"(e\\d+|usercancel)\":").Groups[1].Value);
    }

    private void Boot()
    {
        GameLoop.Reset();
        DataFolder.Open(_device.FullName);
        ServiceAddresses.GameServer = _address;
        HttpClient.AnswerWith(_line);
        Time.Clock = ServerClock;
        GameScenes.Register();
        Localization.ReadXml();
        GoHome();
    }

    private void GoHome()
    {
        SceneManager.Load("LoginNew");
        Let(0.1);
        Assert.True(GameLoop.StepUntil(() => IsOnIsland && BuildingsController.BuildingControlerLoadedVillage));
    }

    private void FollowUntilNextQuest(Manner manner)
    {
        double until = _seconds + 240;
        while (!NoteCollected())
        {
            Assert.True(_seconds < until,
                $"stuck after {_seconds:0} s with {string.Join(", ", PlayerQuests.All.Where(static quest => quest.IsRunning || quest.IsDone))}; "
                + $"the screen says {string.Join(" | ", UiTest.Texts)}");
            if (manner == Manner.Restless)
                ChangeWindow();
            if (manner == Manner.Offline && IsOnIsland)
                FollowWithoutLine();
            else
                Follow();
            Let(0.7);
        }
    }

    /// <summary>Another size, and for a moment no window at all.</summary>
    private void ChangeWindow()
    {
        var (width, height) = s_sizes[_changes++ % s_sizes.Length];
        UiTest.Resize(width, height);
        GameLoop.SetPaused(true);
        GameLoop.Step();
        GameLoop.SetPaused(false);
        Let(0.3);
    }

    /// <summary>What the player does reaches the server only after a while.</summary>
    private void FollowWithoutLine()
    {
        _line.Answers[""] = null;
        Follow();
        for (int i = 0; i < 30; i++)
            GameLoop.Step(0.1);
        _line.Answers.Clear();
        Assert.True(GameLoop.StepUntil(static () => HttpClient.CallsCounter <= 0, frame: 0.1));
    }

    private bool NoteCollected()
    {
        var fresh = PlayerQuests.All.Where(quest => quest.Status == QuestStatusE.collected && _collected.Add(quest.Id)).ToArray();
        foreach (var quest in fresh)
            _output.WriteLine($"{TimeSpan.FromSeconds(_seconds):mm\\:ss} {quest.Id} {quest.Definition.name}");
        return fresh.Length > 0;
    }

    private void Follow()
    {
        if (!IsOnIsland)
        {
            Win();
            return;
        }
        var fingers = UiTest.Shown.OfType<Finger>().Select(finger => finger.Target).OfType<GuideTarget>().ToArray();
        if (fingers.Length > 0 || Modals.Top is null)
            _pointedAt = _seconds;
        if (UiTest.Shown.FirstOrDefault(widget => widget.Name == "Try") is { } tried)
            UiTest.TapAt(UiTest.Middle(tried));
        else if (UIController.uic!.Narrator.Active)
            UiTest.TapAt(new(590, 300));
        else if (fingers.FirstOrDefault(target => target.IsInReach) is { Area: { } area })
            UiTest.TapAt(new(area.MidX, area.MidY));
        else if (fingers.FirstOrDefault(static target => target is { Area: not null, IsOnScreen: false }) is { } away)
            // The finger stands at the edge: the island is dragged there.
            away.BringIntoView();
        else if (Modals.Top is RewardShow or Celebration)
            UiTest.TapAt(new(590, 360));
        else if (Modals.Top is Panel { CanClose: true } window && _seconds - _pointedAt > Patience)
            window.Close();
    }

    /// <summary>How fights are taught is tested where they are.</summary>
    private void Win()
    {
        if (Ph_SinglePlayerMatchController.instance is not { matchOver: false } match)
            return;
        if (PvPscene_tutorialOverride.instance is not null && !_lessons.Contains((FightLaunch.Current.Type, FightLaunch.Current.FightId)))
            _lessons.Add((FightLaunch.Current.Type, FightLaunch.Current.FightId));
        PreFightCanvas.instance.defaultPanel.DisablePanel();
        FightAWhile();
        match.BaseGetHit(100_000, 1);
        Let(0.1);
        if (match.matchOver)
            GoHome();
    }

    /// <summary>Half of the presses meet something that reacts, such as a way to spend everything.</summary>
    private static void PressAnything(Random random)
    {
        // Linking the account leaves the island.
        var buttons = UiTest.Shown
            .Where(static widget => widget is Button or { Clicked: not null } && widget.IsUsable && widget.Name != "Link account").ToList();
        UiTest.TapAt(buttons.Count > 0 && random.Next(2) == 0 ? UiTest.Middle(buttons[random.Next(buttons.Count)]) : new(random.Next(1180), random.Next(720)));
    }

    /// <summary>Time passes for game and server alike; a call to the server and the preparation of a scene take none.</summary>
    private void Let(double seconds)
    {
        const double Frame = 1 / 30.0;
        for (double left = seconds; left > 0; left -= Frame)
        {
            // A call that a closed program had begun may still be counted down.
            Assert.True(GameLoop.StepUntil(static () => HttpClient.CallsCounter <= 0 && !SceneManager.IsPreparing, frame: 0.001));
            ServerClock.Advance(TimeSpan.FromSeconds(Frame));
            GameLoop.Step(Frame);
        }
        _seconds += seconds;
    }
}
