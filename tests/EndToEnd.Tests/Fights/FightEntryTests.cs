using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.LaneFight;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.World;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>The ways that lead into fights, and from one into the next.</summary>
public sealed class FightEntryTests : FightGame
{
    [Fact]
    public void The_way_to_the_general_leads_over_a_deck_that_is_filled_and_kept()
    {
        OpenArena();
        UiTest.Click("Enter 1");
        Reach<GarrisonPanel>();
        UiTest.Click("Deck 2");
        Assert.True(Garrison.selectedUnits.All(static unit => unit == 0), Screen());
        UiTest.Click("Fight");
        Assert.True(UiTest.Has(Vars.read_lok("txtConfirmationPanelContent")));
        UiTest.Click("No");
        Wait(Time.RealDelay(0.5));

        int[] units = [.. Garrison.GarrisonAvailableUnitIds.Take(Garrison.UnitSlots)];
        foreach (int unit in units[..^1])
            UiTest.Click(UiTest.Find<Card>($"Unit {unit}"));
        UiTest.Click("Fight");
        Assert.True(UiTest.Has(Vars.read_lok("txtReminderMissing_25")));
        UiTest.Click("All right");
        Wait(Time.RealDelay(0.5));
        UiTest.Click(UiTest.Find<Card>($"Unit {units[^1]}"));
        UiTest.Click(UiTest.Find<Card>($"Unit {Garrison.GarrisonAvailableUnitIds[Garrison.UnitSlots]}"));
        Assert.True(UiTest.Has(Vars.read_lok("fight_deck_full")));
        Assert.Equal(units, Garrison.selectedUnits);
        UiTest.Click("Fight");
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == FightScene.Name), Screen());
        Assert.Equal((General, units.Length), (Ph_SinglePlayerMainController.FightId, Ph_SinglePlayerMainController.Instance.playerCardIds.Count));

        GoHome();
        Assert.Equal((FightLaunch.NoFight, 0), (FightLaunch.Current.FightId, FightLaunch.Current.Cards.Count));
        Assert.True(Wait(Decks.Init())!.ToggleDeck(1));
        Assert.Equal(units.Order(), Garrison.selectedUnits.Order());
        // What nobody could read is not taken for empty decks, which would be filled and kept.
        HttpClient.AnswerWith(new Meddler { Answers = { ["user/deck"] = "error" } });
        Assert.Null(Wait(Decks.Init()));
    }

    [Fact]
    public void Whoever_goes_to_the_arena_before_the_island_stands_sees_his_medal_there()
    {
        AtServer(static turn => turn.Player.Counters[CounterIds.CounterPowerPoints] = PlayerData.medalPointsRequirement[1]);
        StoredSettings.Set(Vars.prefHasSignedIn, 1);
        UIController.uic!.IsSceneReady = static () => false;
        Synchronise();
        OpenArena();
        Assert.Equal(2, Modals.Top!.SelfAndDescendants().OfType<RankSign>().First().Rank);
    }

    /// <summary>Each battle uses one up, wherever it was. Where troops obey, none is.</summary>
    [Theory]
    [InlineData("Enter 1", 1, true)]
    [InlineData("Enter 1", 2, false)]
    [InlineData("Lanes", 1, false)]
    public void Whoever_takes_a_spell_from_its_post_is_asked_first(string way, int held, bool isAsked)
    {
        int post = Formations.AllOfVillage.First(Formations.IsForSpells);
        AtServer(turn =>
        {
            turn.Player.Items[Soup] = held;
            turn.Player.Guards[post] = new Server.Domain.Guard(Soup, 1);
        });
        StoredSettings.Set(Vars.WonTutorialPref, 1);
        Synchronise();
        OpenArena();
        UiTest.Click(way);
        if (way == "Lanes")
        {
            Reach<LaneRules>();
            UiTest.Click("Ready");
        }
        Reach<GarrisonPanel>();
        Garrison.FillUp();
        Assert.True(Garrison.PickSpell(Soup));
        UiTest.Click("Fight");
        UiTest.Wait(1);
        Assert.Equal(isAsked, UiTest.Has(Vars.read_lok("defence_gap_spell")));
        if (isAsked)
            UiTest.Click("Confirm");
        Assert.True(GameLoop.StepUntil(static () => SceneManager.Current?.Name != "Base"), Screen());
    }

    [Fact]
    public void A_guest_links_his_account_with_one_press_and_goes_on_into_the_arena()
    {
        // It begins like the names that guests are given.
        const string Name = "Guestavo";
        Wait(HttpClient.UserUpdateName(Name));
        int player = PlayerData.PlayerID;
        OpenArena();
        UiTest.Click("Enter 0");
        Reach<LoginInGame>();
        UiTest.Click("Later");
        GoHome();
        UiTest.Wait(5);
        Assert.Null(Modals.Top);

        OpenArena();
        UiTest.Click("Enter 0");
        Reach<LoginInGame>();
        UiTest.Click("Connect");
        Assert.True(GameLoop.StepUntil(static () => IsLeftAlone() && Modals.Top is ArenaPanel), Screen());
        Assert.Equal((player, Name, 1), (PlayerData.PlayerID, PlayerData.PlayerName, PlayerData.GetSignedIn()));
        UiTest.Wait(1);

        // Others ask for a medal, the computer does not.
        UiTest.Click("Enter 2");
        Reach<MedalWarning>();
        Modals.CloseAll();
        UiTest.Wait(1);
        OpenArena();
        UiTest.Click("Enter 0");
        Reach<GarrisonPanel>();
    }

    [Fact]
    public void One_more_round_leads_over_the_island_to_the_next_fight()
    {
        const int BeatenBefore = General - 1;
        Enter(BeatenBefore);
        Decide(FightResult.WON);
        Assert.True(GameLoop.StepUntil(() => Modals.Top is EndPanel));
        Wait(Time.RealDelay(0.5));
        UiTest.Click("Again");
        Assert.True(
            GameLoop.StepUntil(() => IsLeftAlone() && Modals.Top is GarrisonPanel),
            $"{SceneManager.Current?.Name} {Modals.Top} {string.Join(" / ", UiTest.Texts)}");
        Assert.Equal((General, 0), (PhSelectFight.spFightId, FightOutcomes.Own.Count));
        Assert.Equal(1, Held(BeatenBefore));
    }

    /// <summary>The arena lets him in. But the story sends people there with a larger town hall, and with better cards.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void A_beaten_general_names_the_next_one_once_his_town_hall_stands(int missing, bool isNamed)
    {
        Enter(General - 1);
        Vars.MetaFightD[General].fight_requirements.buildings =
            [new() { id = BuildingIds.Headquarters, level = Held(BuildingIds.Headquarters) + missing }];
        Decide(FightResult.WON);
        Assert.True(GameLoop.StepUntil(() => Modals.Top is EndPanel));
        Assert.Equal(isNamed, UiTest.Texts.Any(static text => text.Contains(Vars.read_lok("general_2"))));
    }

    [Fact]
    public void Whoever_lost_for_an_area_and_wants_one_more_round_looks_at_his_cards_again()
    {
        const int KeyQuest = 10482;
        Lead(LastOfCoast);
        AtServer(static turn => turn.Player.Quests[KeyQuest] = new() { Collected = true });
        Synchronise();
        Enter(LastOfCoast);
        Decide(FightResult.LOST);
        Assert.True(GameLoop.StepUntil(() => Modals.Top is EndPanel));
        Wait(Time.RealDelay(0.5));
        UiTest.Click("Again");
        Assert.True(GameLoop.StepUntil(() => IsLeftAlone() && Modals.Top is GarrisonPanel), Screen());
        Assert.Equal(LastOfCoast, PhSelectFight.spFightId);
    }

    [Fact]
    public void The_commanders_battle_begins_with_a_lesson_and_the_next_round_keeps_the_cards()
    {
        OpenArena();
        UiTest.Click("Lanes");
        Assert.Equal(FightIds.FirstGuidedFight, WinInLanes().FightId);
        UiTest.Click("Again");
        Assert.True(GameLoop.StepUntil(() => IsLeftAlone() && Modals.Top is LaneRules), Screen());
        UiTest.Wait(1);
        UiTest.Click("Ready");
        Reach<GarrisonPanel>();
        // The one that is left out at first takes the first place.
        var (first, last) = (Garrison.selectedUnits[0], Garrison.GarrisonAvailableUnitIds.Except(Garrison.selectedUnits).First());
        UiTest.Click(UiTest.Find<Card>($"Unit {first}"));
        UiTest.Click(UiTest.Find<Card>($"Unit {last}"));
        int[] chosen = [.. Garrison.selectedUnits];
        UiTest.Click("Fight");
        Assert.Equal(chosen, WinInLanes().Units);
        UiTest.Click("Again");
        Assert.True(GameLoop.StepUntil(() => LaneSession.Current is null));
        Assert.True(GameLoop.StepUntil(() => IsLeftAlone() && LaneSession.Current is not null), Screen());
        Assert.Equal(chosen, LaneSession.Current!.Units);

        static LaneSession WinInLanes()
        {
            Assert.True(GameLoop.StepUntil(() => SceneManager.FindComponent<LaneHost>() is { Match.IsCounting: true }), Screen());
            SceneManager.FindComponent<LaneHost>()!.Match.Leave(1);
            Assert.True(GameLoop.StepUntil(() => Modals.Top is EndPanel));
            Wait(Time.RealDelay(0.5));
            return LaneSession.Current!;
        }
    }

    [Fact]
    public void Where_all_of_the_arena_fights_in_lanes_the_general_is_still_himself()
    {
        Vars.pVersion = false;
        try
        {
            OpenArena();
            UiTest.Click("Enter 1");
            Reach<GarrisonPanel>();
            UiTest.Click("Fight");
            Assert.True(GameLoop.StepUntil(static () => LaneSession.Current is not null), Screen());
            Assert.Equal((General, "General Green"), (LaneSession.Current!.FightId, LaneSession.Current.OpponentName));
        }
        finally
        {
            Vars.pVersion = true;
        }
    }

    [Fact]
    public void A_key_is_sold_once_while_its_quest_asks_for_it_and_then_leads_to_the_fights()
    {
        const int LastOfSummit = 9506, KeyQuest = 10483;
        Owe(Gold, 20_000);
        Wait(HttpClient.InsertReward(Gold, 20_000));
        Synchronise();
        Assert.False(Wait(Area(LastOfSummit).BuyKey()));
        Modals.CloseAll();
        Wait(Time.RealDelay(0.5));

        var (gold, area) = (Held(Gold), Area(LastOfSummit));
        area.UnlockIslandClick();
        Assert.True(UiTest.Find<Button>("Buy key").Grey);
        AtServer(static turn => turn.Player.Quests[KeyQuest] = Server.Domain.Quests.Begun(turn, turn.Content.Quests[KeyQuest]));
        Synchronise();
        // It shows while the window lies open, too.
        Wait(Time.RealDelay(0.5));
        Assert.False(UiTest.Find<Button>("Buy key").Grey);
        UiTest.Click("Buy key");
        Assert.True(GameLoop.StepUntil(() => area.HasKey && Modals.Top is null));
        Assert.Equal(gold - area.Price, Held(Gold));
        Assert.False(Wait(area.BuyKey()));
        Assert.Equal(gold - area.Price, Held(Gold));
        Modals.CloseAll();

        // The first press fetches the reward that still waits.
        area.UnlockIslandClick();
        Assert.True(GameLoop.StepUntil(static () => QuestControllerNew.GetQuestStatus(KeyQuest) == QuestStatusE.collected));
        Modals.CloseAll();
        area.UnlockIslandClick();
        Assert.IsType<IslandFightsPanel>(Modals.Top);
    }

    [Fact]
    public void A_key_that_its_quest_has_not_asked_for_yet_fetches_the_reward_that_comes_first()
    {
        var area = Area(9506);
        AtServer(turn => turn.Player.Items[area.keyId] = 1);
        Synchronise();
        Assert.True(GameLoop.StepUntil(static () => QuestControllerNew.NextTask is { IsDone: true }));
        var first = QuestControllerNew.NextTask!;
        Assert.Equal((true, true), (area.HasKey, area.WaitsForQuest));
        area.UnlockIslandClick();
        Assert.True(GameLoop.StepUntil(() => QuestControllerNew.GetQuestStatus(first.Id) == QuestStatusE.collected));
    }

    [Fact]
    public void What_is_closed_for_a_while_says_so_and_begins_no_fight()
    {
        const int LastOfDeep = 9509;
        Vars.blockArena = Vars.blockIsland = true;
        Action[] closed =
        [
            () => FightEntries.ButtonEnterGarrisonArena(UIController.uic!, ArenaType.EasyBots),
            () => FriendlyFights.Prepare(new()),
            () => Area(LastOfDeep).UnlockIslandClick(),
        ];
        foreach (var enter in closed)
        {
            enter();
            GameLoop.Step();
            Assert.True(UiTest.Has(Vars.read_lok("txtClosedForNow")));
            Assert.Equal(FightLaunch.NoFight, FightLaunch.Current.FightId);
            Modals.CloseAll();
            Wait(Time.RealDelay(0.5));
        }
    }

    [Fact]
    public void Who_needs_no_lessons_is_guided_through_the_first_fight_step_by_step()
    {
        Enter(FightIds.FirstGuidedFight);
        var match = Ph_SinglePlayerMatchController.instance!;
        Assert.True(GameLoop.StepUntil(() => match.canDragCards));
        var battle = match.Battle!;
        Assert.True(GameLoop.StepUntil(() =>
        {
            for (int slot = 0; slot < Deck.HandSize; slot++)
                battle.PlayCard(0, slot, new(-5, 0));
            if (battle.Units.ToArray().FirstOrDefault(unit => unit is { Side: 0, IsReady: true }) is { } friend)
                battle.CastSpell(0, friend.Ground);
            return battle.Result is not null;
        }, frame: 0.05, limitSeconds: 60));
        Assert.Equal(FightResult.WON, battle.Result);
        Assert.Equal(5, SceneManager.FindComponent<Ph_TutorialController>()!.step);
    }
}
