/*
 * Plays guided and unguided fights against a running server, from launch to the outcome the server
 * has stored. The constructor brings each test to the loaded village and has the server grant the
 * items that the two island fights require. One test wins three fights in a row through Win, which
 * also checks whether lessons are given; the other plays a single lesson to its end with a
 * disturbed line and only then lets the outcome through. Held reads the player's data inside the
 * game, so results are read only after GoHome or Synchronise.
 */
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Fight;
using Velmor.Game.Tests.Fight.Lessons;
using Velmor.Island;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Startup;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>A new player is taught in the first fight and against the pirates; after these, in no other.</summary>
public sealed class FirstFightTests : GameWithServer
{
    private const int Soup = 6005, SecondFight = 9502;

    public FirstFightTests()
    {
        ServiceAddresses.GameServer = HttpClient.Hostname;
        GameScenes.Register();
        Localization.ReadXml();
        GoHome();
        // The grant is made on the server alone, so Synchronise must follow before the game can
        // see it. The item ids come from the fights' own requirements.
        AtServer(static turn =>
        {
            foreach (int fight in new[] { FightIds.FirstGuidedFight, SecondFight })
                turn.Player.Items[turn.Content.Fights[fight].fight_requirements.island_key] = 1;
        });
        Synchronise();
    }

    protected override string Start => "new";

    protected override bool PaysOnTrust => false;

    [Fact]
    public void Lessons_end_with_the_pirates_and_use_up_nothing()
    {
        int soup = Held(Soup);
        Assert.True(Vars.tutorialMode);
        FightEntries.PredefinedFight(FightIds.FirstGuidedFight);
        Win(isTaught: true);
        // The soup count is compared with the one from before the fight, so what the lesson throws
        // must not be charged. Tutorial mode stays on because the pirates are still to come.
        Assert.Equal((1, soup, true), (Held(FightIds.FirstGuidedFight), Held(Soup), Vars.tutorialMode));

        FightLaunch.Begin(FightTypeEnum.PirateAttack, FightIds.Pirates);
        PhSelectFight.BeginFight();
        Win(isTaught: true);
        Assert.Equal((1, false), (Held(TokenIds.TokenPirateFought), Vars.tutorialMode));

        FightLaunch.Begin(FightTypeEnum.UnlockIsland, SecondFight);
        PhSelectFight.BeginFight();
        Win(isTaught: false);
    }

    [Fact]
    public void A_lesson_goes_on_without_line_and_behind_other_windows_and_is_counted_once()
    {
        const double Hidden = 0.25, Longest = 600;
        var line = new Meddler();
        HttpClient.AnswerWith(line);
        FightEntries.PredefinedFight(FightIds.FirstGuidedFight);
        Assert.True(GameLoop.StepUntil(static () => Ph_SinglePlayerMatchController.instance?.Battle is not null));
        PreFightCanvas.instance.defaultPanel.DisablePanel();
        FightAWhile();
        // Set only once the battle is under way, so that the launch still gets its answers. The
        // entry stays in force until Answers.Clear below.
        line.Answers[""] = null;

        var battle = Ph_SinglePlayerMatchController.instance!.Battle!;
        var pupil = new Pupil.Sensible();
        // Each round lets the pupil act once, steps 0.25 seconds while paused and waits 0.25
        // seconds unpaused. A lesson that hangs fails after 600 seconds and names the step it
        // reached.
        for (double began = Time.RealNow; battle.Result is null;)
        {
            Assert.True(Time.RealNow - began < Longest, $"stuck at step {PvPscene_tutorialOverride.instance!.Progress}");
            pupil.Act();
            GameLoop.SetPaused(true);
            GameLoop.Step(Hidden);
            GameLoop.SetPaused(false);
            UiTest.Wait(0.25);
        }
        Assert.Equal(FightResult.WON, battle.Result);
        UiTest.Wait(3);
        // The battle is won, yet the item is still missing: the game does not credit it by itself
        // before the server has heard of the victory.
        Assert.Equal(0, Held(FightIds.FirstGuidedFight));

        line.Answers.Clear();
        GoHome();
        // Both the waiting outcomes and the running calls must be gone, or Synchronise could fetch
        // the state from before the victory was counted. A second count would show as 2 below.
        Assert.True(GameLoop.StepUntil(static () => FightOutcomes.Own.Count == 0 && HttpClient.CallsCounter == 0));
        Synchronise();
        Assert.Equal(1, Held(FightIds.FirstGuidedFight));
    }

    private static int Held(int id) => PlayerData.GetValueForID(id);

    private void Win(bool isTaught)
    {
        Assert.True(GameLoop.StepUntil(() => Ph_SinglePlayerMatchController.instance?.Battle is not null));
        Assert.Equal(isTaught, PvPscene_tutorialOverride.instance is not null);
        var match = Ph_SinglePlayerMatchController.instance!;
        Assert.Equal(isTaught ? BattlePhase.Lesson : BattlePhase.Waiting, match.Battle!.Phase);
        PreFightCanvas.instance.defaultPanel.DisablePanel();
        FightAWhile();
        // One huge hit ends the fight at once, so the outcome does not depend on how well
        // FightAWhile played.
        match.BaseGetHit(100_000, 1);
        GoHome();
        Assert.True(GameLoop.StepUntil(() => FightOutcomes.Own.Count == 0 && HttpClient.CallsCounter == 0));
    }

    private static void GoHome()
    {
        // The single step lets the load begin; without it the wait below could be met by a Base
        // scene that was already there.
        SceneManager.Load("LoginNew");
        GameLoop.Step();
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == "Base" && BuildingsController.BuildingControlerLoadedVillage));
    }
}
