using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Gallery;
using Velmor.Model;
using Velmor.Players;
using Velmor.Rules.Fight;

namespace Velmor.Game.Tests.Fight.Lessons;

/// <summary>Nobody gets stuck in a lesson, however they play.</summary>
public sealed class LessonTests : IDisposable
{
    private const double Frame = 0.05, Longest = 3600;

    private readonly List<string> _errors = [];

    public LessonTests()
    {
        _ = ContentFolder.Game;
        GameLoop.Reset();
        FightGallery.UseOwnContent();
        SceneManager.Register("LoginNew", _ => { });
        SceneManager.Register(FightScene.Name, GameScenes.BuildFight);
        Log.Written += Remember;
    }

    public static TheoryData<string> Lessons => ["First fight", "Pirates", "Three cards", "Classes", "Hold the line"];

    private static Battle Battle => Ph_SinglePlayerMatchController.instance!.Battle!;

    private static int Progress => PvPscene_tutorialOverride.instance!.Progress;

    public void Dispose()
    {
        Log.Written -= Remember;
        GameLoop.Reset();
        Assert.Empty(_errors);
    }

    [Theory]
    [MemberData(nameof(Lessons))]
    public void Who_does_as_told_wins_within_minutes(string lesson)
    {
        Begin(lesson);
        double seconds = Play(new Pupil.Sensible());
        Assert.Equal(FightResult.WON, Battle.Result);
        Assert.InRange(seconds, 30, 180);
        UiTest.Wait(3);
        Assert.IsType<EndPanel>(Modals.Top);
        Assert.True(UiTest.Has(Vars.read_lok("stats_title")));
        Assert.Equal(1, Time.Scale);
    }

    [Fact]
    public void Troops_that_slip_past_the_enemies_do_not_cut_the_lesson_short()
    {
        const int TextsAndSteps = 17;
        Begin("First fight");
        double seconds = Play(new Pupil.Sensible(reach: 1), () => Progress == TextsAndSteps);
        Assert.Null(Battle.Result);
        Assert.InRange(seconds, 30, 180);
    }

    [Theory]
    [MemberData(nameof(Lessons))]
    public void Who_taps_and_drags_anywhere_comes_to_an_end(string lesson)
    {
        Begin(lesson);
        Play(new Pupil.Wild());
        Assert.NotNull(Battle.Result);
    }

    [Theory]
    [MemberData(nameof(Lessons))]
    public void Who_walks_away_again_and_again_comes_to_an_end(string lesson)
    {
        Begin(lesson);
        Play(new Pupil.Idle());
        Assert.NotNull(Battle.Result);
    }

    [Theory]
    [MemberData(nameof(Lessons))]
    public void A_lesson_left_at_any_step_begins_anew(string lesson)
    {
        for (int step = 1; ; step++)
        {
            Begin(lesson);
            Assert.Equal((0, 1f), (Progress, Time.Scale));
            Play(new Pupil.Sensible(), () => Progress >= step);
            if (Battle.Result is not null)
                return;
        }
    }

    [Fact]
    public void While_the_general_speaks_only_the_fight_stands_still()
    {
        Begin("First fight");
        Assert.True(GameLoop.StepUntil(() => UiTest.Shown.OfType<GeneralSpeech>().Any()));
        var bubble = UiTest.Find<SpeechBubble>("General Green");
        double before = Battle.Now;
        Assert.True(bubble.IsTyping);
        UiTest.Wait(4);
        Assert.Equal((before, false), (Battle.Now, bubble.IsTyping));
        int read = Progress;
        UiTest.ClickAt(new(900, 100));
        UiTest.Wait(2);
        Assert.Equal(read + 1, Progress);
    }

    [Fact]
    public void Energy_comes_with_its_explanation_and_the_spell_after_it()
    {
        Begin("First fight");
        foreach (var (comes, isExplained) in new (Func<bool>, bool)[]
        {
            (static () => Progress > 0 && PvpEnvironmentControll.instance!.Energy.ActiveInTree, true),
            (static () => phSpellCardMover.instance!.ActiveInTree, false),
        })
        {
            Play(new Pupil.Sensible(), comes);
            Assert.True(comes());
            Assert.Equal(isExplained, UiTest.Shown.OfType<GeneralSpeech>().Any());
        }
    }

    [Fact]
    public void The_test_fight_deals_on_and_starts_anew()
    {
        Begin("Test fight");
        for (int round = 0; round < 2; round++)
        {
            double end = Time.RealNow + 40;
            Play(new Pupil.Sensible(), () => Time.RealNow > end);
            Assert.DoesNotContain(Deck.NoCard, Battle.Side(0).Deck!.Hand);
            Assert.True(Battle.Side(0).Statistics.Count > 2 && Battle.Side(1).Statistics.Count > 1);
            UiTest.Click("Start anew");
            UiTest.Wait(0.2);
            Assert.Equal(0, Battle.Side(0).UnitCount);
        }
    }

    private static void Begin(string lesson)
    {
        var before = Ph_SinglePlayerMatchController.instance;
        FightLessons.All[lesson]();
        Assert.True(GameLoop.StepUntil(() => Ph_SinglePlayerMatchController.instance is { Battle: not null } match && match != before));
    }

    /// <returns>Seconds of the player's time.</returns>
    private static double Play(Pupil pupil, Func<bool>? until = null)
    {
        double start = Time.RealNow;
        while (Battle.Result is null && until?.Invoke() != true)
        {
            pupil.Act();
            for (int i = 0; i < 10 && Battle.Result is null; i++)
                GameLoop.Step(Frame);
            Assert.True(Time.RealNow - start < Longest, $"stuck at step {Progress}");
        }
        return Time.RealNow - start;
    }

    private void Remember(LogLevel level, string text)
    {
        if (level == LogLevel.Error)
            _errors.Add(text);
    }
}
