using System.Text.Json;
using Velmor.Engine;
using Velmor.Engine.Models;
using Velmor.Engine.Platform;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Events;
using Velmor.Fight;
using Velmor.Island;
using Velmor.Market;
using Velmor.Model;
using Velmor.Net;
using Velmor.Quests;
using Velmor.Rules.Daily;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Velmor.Rules.Underground;
using Velmor.Rules.World;
using Velmor.Social;
using Velmor.Ui;
using Velmor.World;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>What a fight brings home, against the real server. A result is never lost and never pays twice.</summary>
public sealed class FightTests : FightGame
{
    [Fact]
    public void A_won_fight_pays_its_reward_takes_the_spell_and_opens_the_area()
    {
        var (gold, soup, slots) = (Held(Gold), Held(Soup), GameEntityStorage.Instance.Get<SlotItem>().Count);
        Assert.True(Area(LastOfCoast).locked);
        Lead(LastOfCoast);
        Enter(LastOfCoast, new(Gold, 100), new(Xp, 7));
        Decide(FightResult.WON);
        GoHome();

        Assert.True(Area(LastOfCoast).locked, "the clouds go while the player looks");
        Assert.Equal((1, gold + 100, soup - 1), AtServer(LastOfCoast));
        Assert.True(GameLoop.StepUntil(() =>
        {
            Modals.Top?.Click();
            return !Area(LastOfCoast).locked;
        }));
        Assert.True(GameLoop.StepUntil(() => GameEntityStorage.Instance.Get<SlotItem>().Count > slots));
        GoHome();
        Assert.False(Area(LastOfCoast).locked);
    }

    [Fact]
    public void Land_that_was_won_is_free_though_the_game_was_closed_before_the_clouds_went()
    {
        Lead(LastOfCoast);
        Win(LastOfCoast);
        int slots = GameEntityStorage.Instance.Get<SlotItem>().Count;
        GoHome();
        Assert.True(GameLoop.StepUntil(() => GameEntityStorage.Instance.Get<SlotItem>().Count > slots));
    }

    /// <summary>What stands as before is not drawn anew; a model that is built again for each visit would be.</summary>
    [Fact]
    public void Whoever_comes_home_finds_the_island_as_he_left_it()
    {
        static HashSet<Mesh> Standing() => [.. SceneManager.Current!.Root.GetAllInChildren<ModelView>()
            .Where(view => view.Role is ModelRole.Scenery or ModelRole.Land).Select(view => view.Mesh!)];
        var left = Standing();
        Lead(LastOfCoast);
        Enter(LastOfCoast);
        Decide(FightResult.LOST);
        GoHome();

        Assert.NotEmpty(left);
        Assert.Subset(left, Standing());
    }

    [Fact]
    public void An_arena_fight_against_the_computer_counts_as_a_match()
    {
        int points = Held(CounterIds.CounterPowerPoints);
        PlayerData.SaveSignedIn(1);
        OpenArena();
        UiTest.Click("Enter 0");
        Reach<GarrisonPanel>();
        foreach (int unit in Garrison.GarrisonAvailableUnitIds)
            Garrison.PickUnit(unit);
        UiTest.Click("Fight");
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == FightScene.Name), Screen());
        Decide(FightResult.WON);
        Assert.True(GameLoop.StepUntil(() => Modals.Top is EndPanel && UiTest.Has("+600")), "the panel shows what the fight brought");
        GoHome();
        Assert.True(GameLoop.StepUntil(() => UiTest.Has("+600")), "the points that it brought fly to the medal");
        AtServer(0);
        using var statistics = JsonDocument.Parse(Wait(HttpClient.GetUnitStats()) ?? "");
        Assert.Equal(1, statistics.RootElement.GetProperty("match_won").GetInt32());
        Assert.True(Held(CounterIds.CounterPowerPoints) > points);
        Reach<ArenaPanel>();
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 200)]
    public void A_surrender_pays_only_after_a_gate_was_hit(int damage, int points)
    {
        Enter(General);
        int before = Held(CounterIds.CounterPowerPoints);
        var match = Ph_SinglePlayerMatchController.instance!;
        if (damage > 0)
            FightAWhile();
        // Whoever would get nothing hears so before he decides, for as long as that is true, and afterwards.
        var button = PvpEnvironmentControll.instance!.Surrender;
        button.btnSurrenderClicked();
        var warning = UiTest.Find<Label>(Vars.read_lok("fight_surrender_early"));
        match.BaseGetHit(damage, 1);
        UiTest.Wait(0.5);
        Assert.Equal(points == 0, warning.Opacity > 0);
        button.ConfirmSurrender();
        Assert.True(GameLoop.StepUntil(static () => Modals.Top is EndPanel));
        Assert.Equal(points == 0, UiTest.Has(Vars.read_lok("fight_surrender_early")));
        GoHome();
        AtServer(General);
        Assert.Equal(before + points, Held(CounterIds.CounterPowerPoints));
    }

    [Fact]
    public void A_lost_fight_takes_the_spell_and_pays_nothing_not_even_later()
    {
        var (gold, soup) = (Held(Gold), Held(Soup));
        Enter(General, new GameEntity(Gold, 100));
        Ph_SinglePlayerMatchController.instance!.PlayerSurrender();
        GoHome();
        Assert.Equal((0, gold, soup - 1), AtServer(General));

        Enter(General);
        Decide(FightResult.WON);
        GoHome();
        Assert.Equal((1, gold, soup - 2), AtServer(General));
        Assert.Equal(General + 1, FightOver.GetFightAgainstGeneralId());
    }

    /// <summary>Every answer is lost once, so that the server hears everything twice.</summary>
    [Fact]
    public void What_is_told_twice_counts_once()
    {
        var (gold, soup) = (Held(Gold), Held(Soup));
        HttpClient.AnswerWith(new LostAnswers());
        Enter(General, new GameEntity(Gold, 100));
        Decide(FightResult.WON);
        GoHome();
        Assert.Equal((1, gold + 100, soup - 1), AtServer(General));
    }

    [Fact]
    public void A_result_waits_until_the_server_is_back()
    {
        var (gold, soup) = (Held(Gold), Held(Soup));
        Enter(General, new GameEntity(Gold, 100));
        FightAWhile();
        StopServer();
        Decide(FightResult.WON, isHeard: false);
        for (int i = 0; i < 300; i++)
            GameLoop.Step();
        StartServer();
        GoHome();
        Assert.Equal((1, gold + 100, soup - 1), AtServer(General));
    }

    [Theory]
    [InlineData("insert_rewards", AnswerMark.Fault, 4)]
    [InlineData("spend_item", AnswerMark.Fault, 4)]
    [InlineData("insert_rewards", "error", 2)]
    public void What_the_server_fails_at_is_owed_until_it_succeeds(string route, string answer, int times)
    {
        var (gold, soup) = (Held(Gold), Held(Soup));
        Enter(General, new GameEntity(Gold, 100));
        Decide(FightResult.WON);
        // Whoever else plays on this computer reports his own fights.
        FightOutcomes.Add(FightOutcomes.Own[0] with { Id = "another's", Player = PlayerData.PlayerID + 1 });
        for (int start = 0; start < times; start++)
        {
            GameLoop.Reset();
            HttpClient.AnswerWith(new Meddler { Answers = { [route] = answer } });
            StartGame();
            Assert.True(GameLoop.StepUntil(static () => !FightDelivery.IsUnderWay));
            Assert.Single(FightOutcomes.Own);
        }
        GameLoop.Reset();
        StartGame();
        Assert.Equal((1, gold + 100, soup - 1), AtServer(General));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_result_survives_the_end_of_the_program(bool isReported)
    {
        var (gold, soup) = (Held(Gold), Held(Soup));
        Enter(General, new GameEntity(Gold, 100));
        Decide(FightResult.WON);
        if (isReported)
            Assert.True(GameLoop.StepUntil(() => FightOutcomes.Own[0].IsAccepted));
        GameLoop.Reset();
        ServerClock.Advance(TimeSpan.FromDays(2));
        StartGame();
        Assert.Equal((1, gold + 100, soup - 1), AtServer(General));
    }

    [Fact]
    public void A_fight_without_a_connection_counts_when_the_game_is_opened_again()
    {
        Time.Clock = ServerClock;
        var (gold, soup) = (Held(Gold), Held(Soup));
        Prepare(General, new GameEntity(Gold, 100));
        StopServer();
        Arrive();
        Decide(FightResult.WON, isHeard: false);
        ServerClock.Advance(TimeSpan.FromDays(2));
        StartServer();
        GameLoop.Reset();
        Time.Clock = ServerClock;
        StartGame();
        Assert.Equal((1, gold + 100, soup - 1), AtServer(General));
    }

    [Fact]
    public void An_attack_on_the_map_is_paid_once_and_the_next_one_anew()
    {
        Owe(KingSoup.Id, 2 * KingSoup.ToAttack);
        Wait(HttpClient.InsertReward(KingSoup.Id, 2 * KingSoup.ToAttack));
        Synchronise();
        int soup = Held(KingSoup.Id);
        foreach (int paid in (int[])[1, 1, 2])
        {
            if (paid == 2)
                AttackFee.Use();
            Assert.True(Wait(AttackFee.Pay()));
            Synchronise();
            Assert.Equal(soup - paid * KingSoup.ToAttack, Held(KingSoup.Id));
        }
    }

    [Fact]
    public void A_crew_without_soup_is_offered_a_film_once_a_day()
    {
        GoTo("WorldMap");
        Assert.True(GameLoop.StepUntil(() => UIController.uic!.Narrator.IsSpeaking));
        if (Held(KingSoup.Id) is > 0 and var soup)
            Wait(HttpClient.SpendItem(KingSoup.Id, soup));
        Synchronise();
        // Whoever hears the general out is shown an island, and can press what he is shown.
        Assert.True(GameLoop.StepUntil(static () =>
        {
            if (UIController.uic!.Narrator.IsSpeaking)
                UIController.uic.Narrator.Click();
            return UiTest.Shown.Any(static widget => widget.Name == "Touch");
        }));
        UiTest.Wait(1);
        UiTest.Click(UiTest.Find<Widget>("Touch"));
        Reach<ScoutInfo>();
        UiTest.Click("Attack");
        Reach<FilmOfferPanel>();
        UiTest.Click("Take 14");
        Assert.True(GameLoop.StepUntil(() => Held(KingSoup.Id) == 3), Screen());
        Assert.IsNotType<FilmOfferPanel>(Modals.Top);

        Wait(HttpClient.SpendItem(KingSoup.Id, 3));
        Synchronise();
        Refusal? told = null;
        Refusal.Raised += refusal => told = refusal;
        Wait(FilmOfferPanel.Offer("kingsoup", "", otherwise: new("map_no_soup")));
        Assert.Equal("map_no_soup", told?.TextKey);
    }

    [Fact]
    public void Who_was_kept_from_a_fight_that_took_his_last_soup_fights_the_next_for_nothing()
    {
        AtServer(static turn => turn.Player.Items[KingSoup.Id] = KingSoup.ToAttack);
        Synchronise();
        GoTo("WorldMap");
        AttackSomebody();
        // The line breaks while the fight is being prepared.
        Assert.True(GameLoop.StepUntil(static () => !PreFightLoadingPanel.TappedToContinue), Screen());
        SceneManager.Load("LoginNew");
        Assert.True(GameLoop.StepUntil(static () => SceneManager.Current?.Name == "WorldMap" && UiTest.Has(Vars.read_lok("fight_not_begun"))), Screen());
        Assert.Equal(0, Held(KingSoup.Id));

        AttackSomebody();
        Arrive();
        GoTo("WorldMap");
        UIController.uic!.Show(static () => new ScoutInfo(SceneManager.FindComponent<WorldMapEnemy>()!, MapEntries.Ways));
        Reach<ScoutInfo>();
        UiTest.Click("Attack");
        Reach<FilmOfferPanel>();

        static void AttackSomebody()
        {
            Assert.True(GameLoop.StepUntil(static () => UIController.uic!.Narrator.IsSpeaking), "somebody explains the sea first");
            UIController.uic!.NpcClose();
            Attack(SceneManager.FindComponent<WorldMapEnemy>()!);
        }
    }

    [Fact]
    public void A_beaten_island_pays_what_it_guarded_and_is_gone_from_the_map()
    {
        Owe(KingSoup.Id, 5);
        Wait(HttpClient.InsertReward(KingSoup.Id, 5));
        Synchronise();
        GoTo("WorldMap");
        var (gold, soup, map) = (Held(Gold), Held(KingSoup.Id), WorldMapIslandHolder.mapSave.Write());
        GoTo("WorldMap");
        Assert.Equal(map, WorldMapIslandHolder.mapSave.Write());

        var enemy = SceneManager.FindComponent<WorldMapEnemy>()!;
        Assert.True(GameLoop.StepUntil(() => UIController.uic!.Narrator.IsSpeaking), "somebody explains the sea first");
        UIController.uic!.NpcClose();
        Wait(Time.RealDelay(1));
        UiTest.Click(UIController.uic!.Screen.Header.Rubies);
        Reach<ShopPanel>();
        Modals.CloseAll();
        Wait(Time.RealDelay(0.5));
        UiTest.Click(UIController.uic.Screen.Header.League);
        Reach<PvPelo>();
        Modals.CloseAll();
        Wait(Time.RealDelay(0.5));
        var pixel = Camera.Main!.WorldToScreen(enemy.Node.WorldPosition);
        foreach (var kind in new[] { InputKind.PointerDown, InputKind.PointerUp })
        {
            WorldInput.Send(new(kind, X: pixel.X, Y: pixel.Y, Button: PointerButton.Left));
            GameLoop.Step();
        }
        Assert.IsType<ScoutInfo>(Modals.Top);
        UiTest.Click("Scout");
        UiTest.Click("Confirm");
        Assert.True(GameLoop.StepUntil(() => enemy.IsScouted && UiTest.Has(Vars.read_lok("map_loot"))));
        Assert.Equal(soup - 1, Held(KingSoup.Id));
        int loot = enemy.Data.enemyLoot!.Single(element => element.id == Gold).value;

        Wait(Time.RealDelay(0.5));
        UiTest.Click("Attack");
        UiTest.Click("Confirm");
        Reach<GarrisonPanel>();
        foreach (int unit in Garrison.GarrisonAvailableUnitIds)
            Garrison.PickUnit(unit);
        Assert.Equal(soup - 1, Held(KingSoup.Id));
        UiTest.Click("Fight");
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == FightScene.Name), Screen());
        PreFightCanvas.instance.defaultPanel.DisablePanel();
        Decide(FightResult.WON);

        SceneManager.Load("LoginNew");
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == "WorldMap"), "the player comes back to where the fight was");
        Assert.Equal(gold + loot, AtServer(0).Gold);
        Assert.Equal(soup - 3, Held(KingSoup.Id));
        Assert.True(Held(TokenIds.TokenBeatMonsterPancake) > 0);
        Assert.True(WorldMapIslandHolder.mapSave.monsters[enemy.Data.enemyId].isDead);
        Assert.True(GameLoop.StepUntil(() => DailyEventController.DailyEventsD[EventType.ISLAND].Gained == 1), "the day's mission counts it");
        Assert.DoesNotContain(SceneManager.Current!.Root.GetAllInChildren<WorldMapEnemy>(), other => !other.IsShip && other.Data.enemyId == enemy.Data.enemyId);

        RewardController.resetWmEvents = true;
        MapEntries.Ways.FlyHome();
        Assert.True(GameLoop.StepUntil(() =>
            SceneManager.Current?.Name == "Base" && BuildingsController.BuildingControlerLoadedVillage && PreFightLoadingPanel.TappedToContinue));
        SceneManager.FindComponent<LoadWorldMap>()!.LoadWorldMapScene();
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == "WorldMap" && PreFightLoadingPanel.TappedToContinue));
        Assert.DoesNotContain(WorldMapIslandHolder.mapSave.monsters, island => island.isDead);
    }

    [Fact]
    public void A_cellar_lights_its_candle_fills_a_chest_and_gives_a_mine()
    {
        const int BeforeTheMine = 9604, Mine = 9605, Plot = 5100;
        foreach (int fight in UndergroundSeries.One.Fights.Where(static fight => fight <= BeforeTheMine))
            Win(fight, UndergroundSeries.StarsOfFight);
        AtServer(static turn => turn.Player.Tasks.Running[(int)EventType.UNDERGROUND] = new() { Index = 81, Goal = Mine - DailyChoice.TasksToFights, To = 1 });
        Synchronise();
        Assert.True(GameLoop.StepUntil(static () => DailyEventController.DailyEventsD.ContainsKey(EventType.UNDERGROUND)));
        var (gold, chest) = (Held(Gold), UndergroundSeries.One.Chests[0]);
        Enter(Mine);
        Decide(FightResult.WON);
        GoHome();
        Assert.True(GameLoop.StepUntil(() => IsLeftAlone() && Held(Mine) == UndergroundSeries.StarsOfFight
            && BuildingsController.spawnedBuildings.Any(static building => building.Location == Plot)));
        Assert.True(GameLoop.StepUntil(() =>
        {
            if (Modals.Top is not UndergroundUI)
                Modals.Top?.Click();
            return IsLeftAlone() && Modals.Top is UndergroundUI;
        }), "who fights below goes on below");

        Assert.True(GameLoop.StepUntil(() => UiTest.Has("First win, paid at player level 6")), "the quest of the next battle has not begun");
        UiTest.Find<Icon>($"Chest {chest.Stars}").Click();
        Assert.True(GameLoop.StepUntil(() => Held(chest.Token) == 1));
        Assert.True(Wait(HttpClient.BuyToken(chest.Token, 1)) is { } answer && !answer.IsRefusal());
        Assert.Equal(gold + chest.Contents[0].Amount, AtServer(0).Gold);
        bool isCounted = false;
        Assert.True(GameLoop.StepUntil(() =>
        {
            AtServer(turn => isCounted = turn.Player.Tasks.Running[(int)EventType.UNDERGROUND].Reached);
            return isCounted;
        }), "the day's task counts it");

        // The deepest fight leads on to the next; one that was fought again stays chosen.
        Assert.True(UiTest.Find<UnderFight>(GuideNames.Fight(Mine + 1)).IsSelected);
        Modals.CloseAll();
        UiTest.Wait(1);
        UndergroundEntries.Return(UIController.uic!, BeforeTheMine);
        Assert.True(GameLoop.StepUntil(
            static () => Modals.Top is UndergroundUI && UiTest.Find<UnderFight>(GuideNames.Fight(BeforeTheMine)).IsSelected));

        AtServer(static turn => turn.Player.Level = 6);
        Synchronise();
        UiTest.Wait(2);
        UiTest.Find<UnderFight>(GuideNames.Fight(Mine + 1)).Click();
        Assert.True(GameLoop.StepUntil(() => UiTest.Has("First win, paid at Town Hall 3")), "a level that is reached is asked for no more");
    }
}
