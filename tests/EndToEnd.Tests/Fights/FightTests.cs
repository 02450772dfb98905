using System.Text.Json;
using Velmor.Engine;
using Velmor.Engine.Models;
using Velmor.Engine.Platform;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Events;
using Velmor.Fight;
using Velmor.Island;
using Velmor.LaneFight;
using Velmor.Model;
using Velmor.Net;
using Velmor.Quests;
using Velmor.Rules;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Velmor.Rules.Underground;
using Velmor.Rules.World;
using Velmor.Startup;
using Velmor.Ui;
using Velmor.World;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>From the island into a fight and home again, against the real server. A result is never lost and never pays twice.</summary>
public sealed class FightTests : GameWithServer
{
    private const int Gold = 3001, Xp = 3003, Soup = 6005, LastOfCoast = 9504, General = 9402;

    private readonly string _device = Directory.CreateTempSubdirectory("velmor-device").FullName;
    private readonly string _address;

    public FightTests()
    {
        _address = HttpClient.Hostname;
        StartGame();
    }

    protected override bool PaysOnTrust => false;

    [Fact]
    public void A_won_fight_pays_its_reward_takes_the_spell_and_opens_the_area()
    {
        var (gold, soup, slots) = (Held(Gold), Held(Soup), GameEntityStorage.Instance.Get<SlotItem>().Count);
        Assert.True(Area(LastOfCoast).locked);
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

    /// <summary>What stands as before is not drawn anew; a model that is built again for each visit would be.</summary>
    [Fact]
    public void Whoever_comes_home_finds_the_island_as_he_left_it()
    {
        static HashSet<Mesh> Standing() => [.. SceneManager.Current!.Root.GetAllInChildren<ModelView>()
            .Where(view => view.Role is ModelRole.Scenery or ModelRole.Land).Select(view => view.Mesh!)];
        var left = Standing();
        Enter(LastOfCoast);
        Decide(FightResult.LOST);
        GoHome();

        Assert.NotEmpty(left);
        Assert.Subset(left, Standing());
    }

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
        Assert.True(UiTest.Has("Your deck isn't full yet. Choose more units."));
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
        Assert.True(Wait(Decks.Init()).ToggleDeck(1));
        Assert.Equal(units.Order(), Garrison.selectedUnits.Order());
    }

    [Fact]
    public void An_arena_fight_against_the_computer_counts_as_a_match()
    {
        int points = Held(Vars.CounterPowerPoints);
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
        Assert.True(Held(Vars.CounterPowerPoints) > points);
        Reach<ArenaPanel>();
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 200)]
    public void A_surrender_pays_only_after_a_gate_was_hit(int damage, int points)
    {
        Enter(General);
        int before = Held(Vars.CounterPowerPoints);
        var match = Ph_SinglePlayerMatchController.instance!;
        match.BaseGetHit(damage, 1);
        match.PlayerSurrender();
        GoHome();
        AtServer(General);
        Assert.Equal(before + points, Held(Vars.CounterPowerPoints));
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

    /// <summary>The server counts such a fight itself, so the game remembers nothing of it.</summary>
    [Fact]
    public void One_more_round_in_the_arena_leads_to_the_choice_of_cards()
    {
        LobbyScene.Open(0);
        Assert.True(GameLoop.StepUntil(() => SceneManager.FindComponent<LaneHost>() is { Match.IsCounting: true }));
        SceneManager.FindComponent<LaneHost>()!.Match.Leave(1);
        Assert.True(GameLoop.StepUntil(() => Modals.Top is EndPanel));
        Wait(Time.RealDelay(0.5));
        UiTest.Click("Again");
        Assert.True(GameLoop.StepUntil(() => IsLeftAlone() && Modals.Top is GarrisonPanel), Screen());
        Assert.Equal(0, PhSelectFight.spFightId);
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
        AtServer(static turn => turn.Player.Quests[KeyQuest] = Server.Domain.Quests.Begun(turn, turn.Content.Quests[KeyQuest]));
        Synchronise();
        area.UnlockIslandClick();
        GameLoop.Step();
        UiTest.Click("Buy key");
        Assert.True(GameLoop.StepUntil(() => area.HasKey && Modals.Top is null));
        Assert.Equal(gold - area.Price, Held(Gold));
        Assert.False(Wait(area.BuyKey()));
        Assert.Equal(gold - area.Price, Held(Gold));
        Modals.CloseAll();

        AtServer(static turn => turn.Player.Quests[KeyQuest].Collected = true);
        Synchronise();
        area.UnlockIslandClick();
        Assert.IsType<IslandFightsPanel>(Modals.Top);
    }

    [Fact]
    public void What_is_closed_for_a_while_says_so_and_begins_no_fight()
    {
        const int LastOfDeep = 9509;
        Vars.blockArena = Vars.blockIsland = true;
        foreach (var enter in (Action[])[FightEntries.ButtonEnterGarrisonArena, () => FriendlyFights.Prepare(new()), () => Area(LastOfDeep).UnlockIslandClick()])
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
        StopServer();
        Decide(FightResult.WON);
        for (int i = 0; i < 300; i++)
            GameLoop.Step();
        StartServer();
        GoHome();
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
        Assert.True(Held(Vars.TokenBeatMonsterPancake) > 0);
        Assert.True(WorldMapIslandHolder.mapSave.monsters[enemy.Data.enemyId].isDead);
        Assert.True(GameLoop.StepUntil(() => DailyEventController.DailyEventsD[EventType.ISLAND].Gained == 1), "the day's mission counts it");
        Assert.DoesNotContain(SceneManager.Current!.Root.GetAllInChildren<WorldMapEnemy>(), other => !other.IsShip && other.Data.enemyId == enemy.Data.enemyId);

        RewardController.resetWmEvents = true;
        MapEntries.Ways.FlyHome();
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == "Base" && BuildingsController.BuildingControlerLoadedVillage && PreFightLoadingPanel.TappedToContinue));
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
        Synchronise();
        var (gold, chest) = (Held(Gold), UndergroundSeries.One.Chests[0]);
        Enter(Mine);
        Decide(FightResult.WON);
        GoHome();
        Assert.True(GameLoop.StepUntil(() => IsLeftAlone() && Held(Mine) == UndergroundSeries.StarsOfFight && BuildingsController.spawnedBuildings.Any(static building => building.Location == Plot)));
        Assert.True(GameLoop.StepUntil(() =>
        {
            if (Modals.Top is not UndergroundUI)
                Modals.Top?.Click();
            return IsLeftAlone() && Modals.Top is UndergroundUI;
        }), "who fights below goes on below");

        UiTest.Wait(2);
        UiTest.Find<Icon>($"Chest {chest.Stars}").Click();
        Assert.True(GameLoop.StepUntil(() => Held(chest.Token) == 1));
        Assert.True(Wait(HttpClient.BuyToken(chest.Token, 1)) is { } answer && !answer.IsRefusal());
        Assert.Equal(gold + chest.Contents[0].Amount, AtServer(0).Gold);
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(_device, recursive: true);
    }

    private void StartGame()
    {
        DataFolder.Open(_device);
        ServiceAddresses.GameServer = _address;
        // The helper has explained all there is.
        StoredSettings.Set("sc3_shown", 1);
        StoredSettings.Set("sts_shown", 1);
        GameScenes.Register();
        Localization.ReadXml();
        GoHome();
    }

    private static void GoTo(string scene)
    {
        SceneManager.Load(scene);
        GameLoop.Step();
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == scene));
        GameLoop.Step();
    }

    private static int Held(int id) => PlayerData.GetValueForID(id);

    private static UnlockIsland Area(int fight) =>
        SceneManager.FindByTag(UnlockIsland.Tag).Select(node => node.Get<UnlockIsland>()!).Single(area => area.fightID == fight);

    /// <summary>Goes into a fight with a full deck and a spell.</summary>
    private void Enter(int fight, params GameEntity[] rewards)
    {
        foreach (var reward in rewards)
            Owe(reward.ID, reward.Amount);
        Wait(Decks.Init());
        FightLaunch.Begin(FightIds.TypeOf(fight)!.Value, fight);
        Ph_SinglePlayerMainController.Instance.SetFightRewards(rewards);
        foreach (int unit in Garrison.GarrisonAvailableUnitIds)
            Garrison.PickUnit(unit);
        Assert.True(Garrison.PickSpell(Soup));
        Assert.True(Wait(PhSelectFight.PrepeareFight()));
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == FightScene.Name));
        PreFightCanvas.instance.defaultPanel.DisablePanel();
    }

    private static void Decide(FightResult result)
    {
        var match = Ph_SinglePlayerMatchController.instance!;
        Assert.True(GameLoop.StepUntil(() => match.matchstarted));
        match.BaseGetHit(100_000, result == FightResult.WON ? 1 : 0);
        GameLoop.Step();
        Assert.True(match.matchOver);
    }

    private static void Reach<T>() where T : Panel
    {
        Assert.True(GameLoop.StepUntil(() => Modals.Top is T), $"{typeof(T).Name} does not open: {Modals.Top}");
        // Its first moment takes no clicks, nor does it while a slow server is waited for.
        UiTest.Wait(1);
        Assert.True(GameLoop.StepUntil(() => !UIController.uic!.BadNetworkPanelMax!.Active));
    }

    private static string Screen() => $"{SceneManager.Current?.Name}, {Modals.Top}: {string.Join(" / ", UiTest.Texts)}";

    private static void OpenArena()
    {
        UIController.uic!.Show<ArenaPanel>();
        Reach<ArenaPanel>();
    }

    private static void GoHome()
    {
        SceneManager.Load("LoginNew");
        GameLoop.Step();
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == "Base" && IsLeftAlone() && BuildingsController.BuildingControlerLoadedVillage));
    }

    /// <summary>Quests speak and point first, also after a fight; this player knows the way without them.</summary>
    private static bool IsLeftAlone()
    {
        if (QuestControllerNew.controller is { } quests)
            quests.Enabled = false;
        UIController.uic?.NpcClose();
        return true;
    }

    private (int Fight, int Gold, int Soup) AtServer(int fight)
    {
        Assert.True(GameLoop.StepUntil(() => FightOutcomes.Own.Count == 0 && HttpClient.CallsCounter == 0));
        var record = GameJson.Read<Bulk>(Wait(HttpClient.Bulk2()) ?? "");
        int Stored(int id) => record.storage.SelectMany(store => store.data.Values).Where(item => item.id == id).Sum(item => item.amount);
        return (record.user.fight.GetValueOrDefault(fight)?.amount ?? 0, Stored(Gold), Stored(Soup));
    }
}
