/*
 * Takes a player through pirate visits on a clock that game and server share. The constructor
 * stores some bread, calls the pirates through Call and waits until their ship has been there for
 * five seconds, so each test starts with a visit in progress. The tests then win the fight, let
 * the visit run out or hold the next warning back behind a window.
 * PirateSchedule.NextArrivalTimestamp tells them where the schedule stands and is negative when no
 * visit is set.
 */
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Island;
using Velmor.Model;
using Velmor.Net;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.World;
using Velmor.Startup;
using Velmor.Ui;
using Velmor.World;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>Pirates before the village, by the clock that the test turns: seen, fought, or left to help themselves.</summary>
public sealed class RaidTests : GameWithServer
{
    private const int Bread = 211;

    public RaidTests()
    {
        Time.Clock = ServerClock;
        ServiceAddresses.GameServer = HttpClient.Hostname;
        StoredSettings.Set("sc3_shown", 1);
        StoredSettings.Set("sts_shown", 1);
        GameScenes.Register();
        Localization.ReadXml();
        GoHome();
        Wait(HttpClient.InsertReward(Bread, 300));
        Call();
        ServerClock.Advance(TimeSpan.FromSeconds(2));
        // Infinity keeps the wait from ending before the ship is seen, and Min holds on to the
        // first sighting: seen at 100, it ends after 105, although later turns would offer larger
        // values. Talk is closed on every turn meanwhile.
        double quietFrom = double.PositiveInfinity;
        Assert.True(GameLoop.StepUntil(() =>
        {
            UIController.uic!.NpcClose();
            if (IsShipHere)
                quietFrom = Math.Min(quietFrom, Time.RealNow + 5);
            return Time.RealNow > quietFrom;
        }));
    }

    private static bool IsShipHere => UiRoot.Find("Pirates") is not null;

    [Fact]
    public void Whoever_beats_them_keeps_everything_until_somebody_calls_the_next_ones()
    {
        int bread = PlayerData.GetValueForID(Bread);
        // The deck is read before the fight is opened, so that the launch can be checked against
        // the pirates the player was shown.
        var pirates = PirateDeck.Get();
        UiTest.Click(UiRoot.Find("Pirates")!);
        Assert.True(GameLoop.StepUntil(() => Modals.Top is GarrisonPanel));
        UiTest.Wait(1);
        foreach (int unit in Garrison.GarrisonAvailableUnitIds)
            Garrison.PickUnit(unit);
        UiTest.Click("Fight");
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == FightScene.Name), $"{Modals.Top} {string.Join(" / ", UiTest.Texts)}");
        PreFightCanvas.instance.defaultPanel.DisablePanel();
        Assert.Equal(pirates, FightLaunch.Current.EnemyUnits);
        AtServer(static turn => Assert.True(turn.Player.Pirates!.FoughtUntil > turn.Now, "they sail no sooner than the fight is over"));
        // The clock jumps to 60 seconds short of the time allowed for the fight, so the victory is
        // reported late but still in time.
        ServerClock.Advance(TimeSpan.FromSeconds(RaidRules.FightSeconds - 60));
        var match = Ph_SinglePlayerMatchController.instance!;
        Assert.True(GameLoop.StepUntil(() => match.matchstarted));
        FightAWhile();
        match.BaseGetHit(100_000, 1);
        GoHome();
        // Who tells of a victory only after the pirates have left was robbed all the same.
        Assert.True(GameLoop.StepUntil(() => FightOutcomes.Own.Count == 0));
        Assert.False(IsShipHere);
        // Twenty days bring no new visit by themselves: the timestamp stays at -1 until Call sets
        // it to the current second.
        ServerClock.Advance(TimeSpan.FromDays(20));
        Synchronise();
        Assert.Equal((bread, -1), (PlayerData.GetValueForID(Bread), PirateSchedule.NextArrivalTimestamp));
        Call();
        Assert.Equal(GameTime.GetEpochSeconds(), PirateSchedule.NextArrivalTimestamp);
    }

    [Fact]
    public void Whoever_waits_is_told_once_what_they_took()
    {
        // Hardly ever do they leave without anything.
        for (int visit = 0; visit < 10 && LoadBulkUserDataNew.bulkData!.raid_result.loot.Length == 0; visit++)
        {
            // The constructor has already called the first visit, so only later rounds call
            // another. The loop ends with the first loot, or after ten visits.
            if (visit > 0)
                Call();
            ServerClock.Advance(TimeSpan.FromSeconds(RaidRules.VisitSeconds + 1));
            Assert.True(GameLoop.StepUntil(() => PirateSchedule.NextArrivalTimestamp < 0));
        }
        Assert.True(GameLoop.StepUntil(() => IsLeftAlone() && Modals.Top is RaidPanel));
        Assert.True(GameLoop.StepUntil(() => !IsShipHere));
        Modals.CloseAll();
        UiTest.Wait(1);
        // The village is loaded a second time to show that the same raid is not reported again.
        GoHome();
        UiTest.Wait(3);
        Assert.False(Modals.Top is RaidPanel);
    }

    [Fact]
    public void Whoever_leaves_the_island_from_a_window_that_held_the_warning_back_is_warned_at_home_once()
    {
        // The visit from the constructor has to end and its windows have to be closed first, so
        // that only the next arrival can cause the warning checked below.
        ServerClock.Advance(TimeSpan.FromSeconds(RaidRules.VisitSeconds + 1));
        Assert.True(GameLoop.StepUntil(() => PirateSchedule.NextArrivalTimestamp < 0 && !IsShipHere));
        UiTest.Wait(3);
        Modals.CloseAll();
        UiTest.Wait(1);
        UiTest.Click("Options");
        Call();
        ServerClock.Advance(TimeSpan.FromSeconds(2));
        UiTest.Wait(6);
        // While the options are open, the pirates' arrival shows neither the ship nor the warning.
        Assert.False(IsShipHere || IsWarned());
        GoHome();
        UiTest.Wait(10);
        Assert.True(IsWarned(), $"{Modals.Top} {string.Join(" / ", UiTest.Texts)}");
        GoHome();
        UiTest.Wait(10);
        // After the second return the ship is still there, but the warning must not come again.
        Assert.Equal((true, false), (IsShipHere, IsWarned()));

        static bool IsWarned() => UiTest.Has(Vars.read_lok("pirates_here"));
    }

    /// <summary>As rewards of quests and orders do.</summary>
    private static void Call()
    {
        // The token is booked on the server; Synchronise then brings the new arrival time into the
        // game.
        Wait(HttpClient.InsertReward(TokenIds.TokenShowPirate, 1));
        Synchronise();
    }

    private static void GoHome()
    {
        SceneManager.Load("LoginNew");
        GameLoop.Step();
        // The order matters: IsLeftAlone is reached only once Base is the current scene, so it
        // switches off the quests of the newly loaded village.
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == "Base" && IsLeftAlone() && BuildingsController.BuildingControlerLoadedVillage));
    }

    /// <summary>Quests speak first; this player knows the way without them.</summary>
    private static bool IsLeftAlone()
    {
        // The answer is always true, so it can stand in a waiting condition for its effect alone.
        // Enabled is checked first, so talk is closed only on the turn that switches the quests
        // off.
        if (QuestControllerNew.controller is { Enabled: true } quests)
        {
            quests.Enabled = false;
            UIController.uic?.NpcClose();
        }
        return true;
    }
}
