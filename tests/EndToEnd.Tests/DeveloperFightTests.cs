/*
 * Drives the developer's fights and forms as a player would, by clicks and taps, against a running
 * server. The constructor puts the client on the server's clock, registers the scenes and signs
 * in, and the tests build on that. Those about lane fights start one, take its MatchController
 * from Started, and step the game loop until the state they need is there. Some look at the match
 * itself, others at the widgets or marks on the screen.
 */
using System.Numerics;
using Velmor.Developer;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.LaneFight;
using Velmor.Model;
using Velmor.Rules.LaneFight;
using Velmor.Startup;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

public sealed class DeveloperFightTests : GameWithServer
{
    public DeveloperFightTests()
    {
        Time.Clock = ServerClock;
        GameScenes.Register();
        SignIn();
    }

    [Fact]
    public void A_base_is_defended_from_where_everybody_was_posted()
    {
        Wait(BaseAttackMatch.Begin());
        var match = Started();
        // The posts are noted only once units of as many different cards as a side has are
        // standing there.
        Assert.True(GameLoop.StepUntil(() => match.Sides[1].Units.Select(static unit => unit.CardId).Distinct().Count() == LaneSide.Cards));
        // Copied into an array at once; a lazy query would read the later places and compare the
        // units with themselves.
        Vector2[] before = [.. match.Sides[1].Units.Select(static unit => unit.Ground)];
        Assert.True(GameLoop.StepUntil(() => match.MatchTimer > 20));
        // Zip pairs by position in the list, so this relies on the units keeping their order. Each
        // may have strayed by less than 1.
        Assert.All(match.Sides[1].Units.Zip(before), static pair => Assert.True(Vector2.Distance(pair.First.Ground, pair.Second) < 1));
        Assert.Equal(3, match.Sides[0].Energy);
    }

    [Fact]
    public void Cards_are_played_by_two_taps_and_the_middle_opens_in_time()
    {
        EnterAnywhere();
        // The switches are set before the fight begins, and EnterAnywhere comes before them
        // because their notices need a scene.
        LaneTrials.Switch("Cards by tap");
        LaneTrials.Switch("Power candy");
        LaneTrials.Switch("Rush");
        LaneTrials.Switch("Tools on the field");
        // Nobody there ends the fight before its time.
        Wait(BaseAttackMatch.Begin());
        var match = Started();
        var fight = SceneManager.FindComponent<LaneClient>()!.Fight;
        // The card can be played only with some energy in hand.
        Assert.True(GameLoop.StepUntil(() => fight.Hand.Energy > 0));
        UiTest.Wait(1);
        PvpEnvironmentControll.instance!.Hand.CardOn(0)!.Click();
        var view = PvPCameraDragControll.instance!;
        // From a place on the field to the scene and from there to a pixel, since input is given
        // in pixels. Down and up on the same pixel make a tap and not a drag.
        var pixel = view.Camera.WorldToScreen(SceneManager.FindComponent<FightDisplay>()!.Field.ToScene(new(-8, 0)));
        WorldInput.Send(new InputEvent(InputKind.PointerDown, X: pixel.X, Y: pixel.Y, Button: PointerButton.Left));
        WorldInput.Send(new InputEvent(InputKind.PointerUp, X: pixel.X, Y: pixel.Y, Button: PointerButton.Left));
        Assert.True(GameLoop.StepUntil(() => match.Sides[0].Units is [{ IsReady: true }, ..]));
        UiTest.Wait(0.3);

        // A chosen unit is sent against the gate: the way to it shows for a moment.
        var display = SceneManager.FindComponent<FightDisplay>()!;
        var marks = SceneManager.FindComponent<TapCards>()!.Node;
        Tap(display.Units.Values.First(static unit => unit.IsOwn).Middle);
        Tap(display.GateMiddle(1));
        Assert.NotNull(marks.FindChild("Path"));
        UiTest.Wait(0.6);
        Assert.Null(marks.FindChild("Path"));

        // One that is sent somewhere shows where for a second.
        Tap(display.Units.Values.First(static unit => unit.IsOwn).Middle);
        Tap(display.Field.ToScene(new(-2, 3)));
        Assert.Equal((true, false), (marks.FindChild("Goal") is not null, marks.FindChild("Path") is not null));
        UiTest.Wait(0.8);
        // Still there after 0.8 seconds and gone after 1.1, which brackets the second.
        Assert.NotNull(marks.FindChild("Goal"));
        UiTest.Wait(0.3);
        Assert.Null(marks.FindChild("Goal"));

        // The gate is marked as soon as it is in reach.
        var gate = display.Field.ToScene(fight.Arena.Gate(1).At) + new Vector3(0, 0.06f, 0);
        Assert.DoesNotContain(marks.Children, mark => mark.Active && mark.Position == gate);
        for (int i = 0; i < 60; i++)
        {
            // Repeated in each of the 60 frames, so that the units stay one step before the gate
            // although the fight goes on moving them.
            fight.MoveAllUnits(fight.Arena.Gate(1).At - new Vector2(1, 0));
            GameLoop.Step();
        }
        Tap(display.Units.Values.First(static unit => unit.IsOwn).Middle);
        // The marks are looked at only after one more frame, which gives them time to follow the
        // choice.
        GameLoop.Step();
        Assert.Contains(marks.Children, mark => mark.Active && mark.Position == gate);

        void Tap(Vector3 place)
        {
            var point = view.Camera.WorldToScreen(place);
            foreach (var kind in new[] { InputKind.PointerDown, InputKind.PointerUp })
                WorldInput.Send(new InputEvent(kind, X: point.X, Y: point.Y, Button: PointerButton.Left));
        }

        // Hands the fight an action in the form in which it travels over the network, saying that
        // side 1 has no units left.
        fight.Take(NetworkAction.FromBytes(NetworkActionUtil.CreatePlayerHasNoUnitsLeft(1)));
        GameLoop.Step();
        UiTest.Find<Button>("Rush").Click();
        // Waits for the booster to come to rest before the next button is pressed.
        Assert.True(GameLoop.StepUntil(() => match.Booster.State == EnergyBooster.States.idle));
        UiTest.Find<Button>("Everybody falls").Click();
        Assert.DoesNotContain(match.Sides.SelectMany(static side => side.Units), static unit => unit.IsReady);
    }

    [Fact]
    public void Only_a_guest_names_the_host()
    {
        EnterAnywhere();
        new PVPTestUIController().Open();
        UiTest.Find<Button>("MasterButton").Click();
        // Whoever opens a match needs only a port; a guest must also say where to find it. Going
        // back in between has to hide the fields again, or the second check could pass on
        // leftovers.
        Assert.Equal((false, true), (IsShown("HostnameInput"), IsShown("PortInput")));
        UiTest.Find<Button>("BackButton").Click();
        Assert.False(IsShown("PortInput") || IsShown("StartButton"));
        UiTest.Find<Button>("SlaveButton").Click();
        Assert.True(IsShown("HostnameInput") && IsShown("PortInput") && IsShown("StartButton"));

        static bool IsShown(string name) => UiTest.Shown.Any(widget => widget.Name == name);
    }

    /// <summary>The first fight's gate takes after its boss.</summary>
    [Fact]
    public void A_gate_can_be_as_strong_as_a_boss()
    {
        // Must be set before the scene opens, because the gate gets its strength when the fight is
        // built.
        LaneHost.HasBossGate = true;
        LobbyScene.Open(Rules.Fight.FightIds.FirstGuidedFight);
        Assert.Equal(Vars.MetaUnitsD[6118].AtLevel(0).Maxhp, Started().Sides[1].Gate.HP);
    }

    [Fact]
    public void Units_and_spells_come_to_a_fight_by_hand()
    {
        EnterAnywhere();
        FightHelpers.Switch();
        Ph_TutorialController.Begin();
        // The buttons below act on a running battle, so it has to exist first.
        Assert.True(GameLoop.StepUntil(static () => Ph_SinglePlayerMatchController.instance?.Battle is not null));
        var battle = Ph_SinglePlayerMatchController.instance!.Battle!;
        foreach (string title in new[] { "Unit", "Spell", "Place" })
        {
            UiTest.Find<Button>(title).Click();
            // Gives the form time to open and become the topmost one; the cast would fail on
            // anything else. The form is confirmed as it stands, with nothing typed in.
            UiTest.Wait(0.4);
            ((DeveloperForm)Modals.Top!).Confirm!.Click();
            UiTest.Wait(0.4);
        }
        Assert.Contains(battle.Units.ToArray(), static unit => unit is { Kind: 6101, Side: 0 });
    }

    [Fact]
    public void The_earlier_way_in_leads_to_the_same_village()
    {
        PlayerData.SaveUserCode("this device");
        // Noted before the second sign-in, which must lead back to the same two numbers and not
        // make a new village.
        int village = PlayerData.PlayerBaseID, player = PlayerData.PlayerID;
        Wait(SessionSignIn.Run());
        Assert.Equal((village, player, true), (PlayerData.PlayerBaseID, PlayerData.PlayerID, LoginFlow.loggedIn));
        Assert.True(GameLoop.StepUntil(static () => SceneManager.Current?.Name == "Base"));
    }

    /// <summary>Notices need a scene to stand in.</summary>
    private static void EnterAnywhere()
    {
        // An empty scene is enough. Load alone is not: the step after it lets the scene take its
        // place.
        SceneManager.Register("Before", static _ => { });
        SceneManager.Load("Before");
        GameLoop.Step();
    }

    private static MatchController Started()
    {
        // The pattern also covers the frames in which there is no LaneHost yet: null does not
        // match, and the loop goes on.
        Assert.True(GameLoop.StepUntil(static () => SceneManager.FindComponent<LaneHost>()?.Match is { IsCounting: true }));
        return SceneManager.FindComponent<LaneHost>()!.Match;
    }
}
