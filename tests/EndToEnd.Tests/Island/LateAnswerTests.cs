using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Events;
using Velmor.Island;
using Velmor.Market;
using Velmor.Model;
using Velmor.Net;
using Velmor.Quests;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Rules.Village;
using Velmor.Server.Domain;
using Velmor.Startup;
using Velmor.Ui;
using Zurazar;
using Building = Velmor.Island.Building;

namespace Velmor.EndToEnd.Tests;

public sealed class LateAnswerTests : IslandGame
{
    private const int FarmSlot = 5006, MillSlot = 5007, FreeSlot = 5018, KitchenSlot = 5019, LabSlot = 5015, ArmyLab = 1031, SpellKitchen = 1013, Flour = 221;

    protected override string Start => "settled";

    [Fact]
    public void What_was_pressed_before_the_island_was_loaded_anew_shows_there_and_is_not_pressed_twice()
    {
        AtServer(static turn => (turn.Player.Items[EntityIds.Gold], turn.Player.Rubies) = (9000, 500));
        Do(Village.Synchronise("test"));
        Do(PlayerData.UnlockSlots([FreeSlot, KitchenSlot]));
        Assert.True(Do(Village.CreateBuilding(SpellKitchen, KitchenSlot)));
        Assert.True(Do(At(KitchenSlot).FinishWork()));

        var line = new Meddler { Answers = { ["upgrade"] = null, ["create"] = null, ["delete"] = null } };
        HttpClient.AnswerWith(line);
        Task<bool>[] presses =
        [
            At(MillSlot).UpgradeThisBuilding(rubies: true),
            Village.CreateBuilding(At(FarmSlot).Id, FreeSlot),
            Village.DestroyBuilding(At(KitchenSlot)),
        ];
        Synchronise();
        Enter();
        int level = At(MillSlot).CurrentLvl;
        Assert.False(Wait(At(MillSlot).UpgradeThisBuilding(rubies: true)));

        line.Answers.Clear();
        Assert.All(presses, static press => Assert.True(Wait(press)));
        Compare();
        Assert.Equal((level + 1, Building.State.Building), (At(MillSlot).CurrentLvl, At(FreeSlot).state));
        Assert.Equal(0, Held(SpellKitchen));
    }

    [Fact]
    public void What_follows_a_late_answer_is_his_who_pressed_also_when_he_has_signed_in_anew()
    {
        const int Collected = 10;
        var (line, press) = CollectOnDeadLine(Collected);
        int village = PlayerData.PlayerBaseID, before = Held(EntityIds.Experience);
        LoginFlow.mainJwt = GameJson.Read<SignInAnswer>(Wait(HttpClient.LoginAnonymous("this device")) ?? "").jwt;
        // On his way in, nobody knows yet whose village it will be.
        PlayerData.PlayerBaseID = 0;
        line.Answers.Clear();
        Assert.True(GameLoop.StepUntil(() => line.Passed.Any(IsCollection) && HttpClient.CallsCounter == 0));
        Assert.False(press.IsCompleted);

        PlayerData.PlayerBaseID = village;
        Assert.Equal(Collected, Do(press)?.amount);
        Compare();
        Assert.Equal(before + BuildingRules.CollectionXp(Flour, Collected), Held(EntityIds.Experience));
    }

    [Fact]
    public void What_waits_for_a_late_answer_is_done_also_when_its_player_has_signed_in_anew()
    {
        var (line, presses) = TurnThreeOnDeadLine();
        Assert.True(GameLoop.StepUntil(static () => HttpClient.IsAway));
        LoginFlow.mainJwt = GameJson.Read<SignInAnswer>(Wait(HttpClient.LoginAnonymous("this device")) ?? "").jwt;
        Enter();
        line.Answers.Clear();
        Assert.All(presses, static press => Assert.True(Wait(press)));
        Compare();
        Assert.Equal(2, Held(EntityIds.Hourglass));
    }

    /// <summary>He was asked to look whether his last press has counted, and has pressed again.</summary>
    [Fact]
    public void What_still_waited_when_the_connection_was_lost_is_not_done_besides_what_its_player_presses_once_he_is_back()
    {
        var (line, presses) = TurnThreeOnDeadLine();
        Assert.True(GameLoop.StepUntil(static () => WebExceptionReseter.ReturnToLogin, limitSeconds: 60));
        GameLoop.Step(1);
        LoginFlow.mainJwt = GameJson.Read<SignInAnswer>(Wait(HttpClient.LoginAnonymous("this device")) ?? "").jwt;
        Enter();
        line.Answers.Clear();
        Assert.True(Wait(At(MillSlot).SpeedUp(EntityIds.Hourglass)));
        Assert.All(presses, static press => Assert.False(Wait(press)));
        Compare();
        Assert.Equal(4, Held(EntityIds.Hourglass));
    }

    [Fact]
    public void Whoever_has_signed_in_anew_is_not_sent_back_for_what_was_asked_in_a_session_that_had_ended()
    {
        var line = new Meddler { Answers = { ["bulk2"] = null } };
        HttpClient.AnswerWith(line);
        var reading = Village.Synchronise("test");
        Assert.True(GameLoop.StepUntil(static () => HttpClient.IsAway));
        LoginFlow.mainJwt = GameJson.Read<SignInAnswer>(Wait(HttpClient.LoginAnonymous("this device")) ?? "").jwt;
        line.Answers["bulk2"] = "error";
        Assert.True(GameLoop.StepUntil(() => reading.IsCompleted));
        Assert.Equal((true, false), (reading.IsFaulted, WebExceptionReseter.ReturnToLogin));
    }

    [Fact]
    public void Whoever_plays_after_somebody_else_has_nothing_of_a_late_answer_and_does_not_wait_for_it()
    {
        var (line, press) = CollectOnDeadLine(10);
        SignIn("another device");
        Enter();
        int before = Held(EntityIds.Experience);
        bool isWaiting = At(MillSlot).IsWaiting;
        line.Answers.Clear();
        Assert.True(GameLoop.StepUntil(() => line.Passed.Any(IsCollection) && HttpClient.CallsCounter == 0));
        Compare();
        Assert.Equal((before, false, true), (Held(EntityIds.Experience), isWaiting, press.IsCanceled));
        Assert.Empty(Refusals);
    }

    [Fact]
    public void What_is_finished_is_neither_offered_again_nor_missing_until_the_holdings_are_read()
    {
        AtServer(static turn =>
        {
            (turn.Player.Items[EntityIds.Gold], turn.Player.Rubies) = (9000, 900);
            var mill = turn.BuildingAt(MillSlot);
            (mill.Level, mill.Status, mill.Time) = (mill.Level + 1, BuildingStatus.Upgrading, turn.Now + 3000);
            foreach (int unit in UnitController.PlayersUnits)
                turn.Player.Items[unit] = 40;
        });
        Do(PlayerData.UnlockSlots([LabSlot]));
        AtServer(static turn => turn.Player.Buildings[LabSlot] = new() { Id = ArmyLab, Location = LabSlot });
        Do(Village.Synchronise("test"));
        int tech = ResearchOffer.For(At(LabSlot))[0].Id;
        AtServer(turn => (turn.BuildingAt(LabSlot).Status, turn.BuildingAt(LabSlot).Jobs) = (BuildingStatus.Researching, [new(tech, 1, turn.Now + 3000)]));
        Do(Village.Synchronise("test"));
        var raise = UnitController.PlayersUnits.Select(static unit => new UpgradeUnit(unit)).First(static next => !next.IsMaxLevel && next.Refusal is null);
        var (level, rank) = (Held(BuildingIds.Mill), raise.Level);

        string before = Wait(HttpClient.Bulk2())!;
        var line = new Meddler { Answers = { ["bulk2"] = null } };
        HttpClient.AnswerWith(line);
        // At once: what is pressed later waits until the holdings are read.
        Task<bool>[] presses = [raise.Upgrade(), At(LabSlot).FinishWork(), At(MillSlot).FinishWork()];
        Assert.All(presses, press => Assert.True(Wait(press)));
        AssertFinished();

        // What was asked for before that comes after it.
        int read = PlayerData.RecordsApplied;
        line.Answers["bulk2"] = before;
        Assert.True(GameLoop.StepUntil(() => PlayerData.RecordsApplied > read));
        AssertFinished();
        line.Answers.Clear();
        Do(Village.Synchronise("test"));
        Compare();
        AssertFinished();

        void AssertFinished()
        {
            Assert.DoesNotContain(ResearchOffer.For(At(LabSlot)), offer => offer.Id == tech);
            Assert.Equal((level + 1, rank + 1), (Held(BuildingIds.Mill), new UpgradeUnit(raise.Unit).Level));
        }
    }

    [Fact]
    public void What_was_bought_chosen_and_opened_shows_on_the_next_island()
    {
        const int Lunchbox = EntityIds.FirstChest, Refused = AvatarIds.Last;
        AtServer(static turn => (turn.Player.Items[EntityIds.Gold], turn.Player.Items[Lunchbox]) = (9000, 1));
        Synchronise();
        ShowQuietHome();
        int face = PlayerData.AvatarId;
        var mike = new TraderMike();
        Wait(mike.Ask());
        var ware = mike.Visit!.data.First(static ware => ware.amount > 1);
        int stock = ware.amount;

        var line = new Meddler { Answers = { ["trader/buy"] = null, ["unitslot/additem"] = null, ["user/chest"] = null } };
        HttpClient.AnswerWith(line);
        var trade = mike.BuyItem(ware.id, ware.price, 1);
        var choice = UIController.uic!.ChangeAvatarImg(Refused);
        var opening = IslandChests.Open(Lunchbox);
        LoadAnew();
        var present = new TraderMike();
        Wait(present.Ask());
        Assert.Equal(stock, present.Visit!.data.Single(now => now.id == ware.id).amount);
        // Who presses there once more means the same box.
        var again = IslandChests.Open(Lunchbox);

        line.Answers.Clear();
        Assert.True(Wait(trade));
        foreach (var press in (Task[])[choice, opening, again])
            Wait(press);
        Compare();
        Assert.Equal(stock - 1, present.Visit!.data.Single(now => now.id == ware.id).amount);
        Assert.Equal((face, face), (PlayerData.AvatarId, UIController.uic!.Screen.Header.Face.Avatar));
        AtServer(turn => Assert.Equal(face, Server.Domain.Profile.AvatarOf(turn.Player)));
        Assert.True(GameLoop.StepUntil(static () => Modals.Top is RewardShow));
        Assert.Empty(Refusals);
    }

    [Fact]
    public void The_hourglass_of_a_film_is_kept_where_there_is_nothing_to_hurry_any_more()
    {
        AtServer(static turn => turn.Player.Items[EntityIds.Gold] = 9000);
        Synchronise();
        ShowQuietHome();
        Assert.True(Do(At(MillSlot).UpgradeThisBuilding(rubies: false)));
        int held = Held(SpeedUps.OfShortFilm);
        var line = new Meddler { Answers = { ["insert_reward"] = null } };
        HttpClient.AnswerWith(line);
        SpeedUpPanel.OpenFor(At(MillSlot));
        UiTest.Wait(0.6);
        UiTest.Click("Film");
        Assert.True(GameLoop.StepUntil(static () => HttpClient.IsAway));

        // On the way back, where no island is.
        SceneManager.Register("Nowhere", static _ => { });
        SceneManager.Load("Nowhere");
        GameLoop.Step();
        line.Answers.Clear();
        Assert.True(GameLoop.StepUntil(() => Held(SpeedUps.OfShortFilm) > held, limitSeconds: 10));
    }

    [Fact]
    public void Whoever_presses_both_ways_to_a_level_pays_for_one()
    {
        AtServer(static turn => (turn.Player.Items[EntityIds.Gold], turn.Player.Items[201], turn.Player.Rubies) = (9000, 40, 500));
        Do(Village.Synchronise("test"));
        var (farm, gold) = (At(FarmSlot), Held(EntityIds.Gold));
        int next = farm.CurrentLvl + 1;
        Assert.True(Do(farm.UpgradeThisBuilding(rubies: true, next)));
        Assert.False(Do(farm.UpgradeThisBuilding(rubies: false, next)));
        Assert.Equal((next, gold, null), (farm.CurrentLvl, Held(EntityIds.Gold), farm.Work));
        // Nor is he told what the level after that would need.
        Assert.Empty(Refusals);
    }

    [Fact]
    public void Whose_line_broke_between_two_faces_wears_his_last_one_again()
    {
        const int Face = 3505;
        ShowQuietHome();
        Wait(UIController.uic!.ChangeAvatarImg(Face));
        AtServer(static turn => Server.Domain.Defence.Clear(turn, Rules.World.Formations.AvatarPlace));
        // As after a new start.
        PlayerData.AvatarId = 0;
        LoadAnew();
        Assert.True(GameLoop.StepUntil(static () => PlayerData.AvatarId != 0));
        Assert.Equal(Face, PlayerData.AvatarId);
        AtServer(static turn => Assert.Equal(Face, Server.Domain.Profile.AvatarOf(turn.Player)));
    }

    [Fact]
    public void What_others_have_brought_is_not_lost_to_an_older_answer_that_comes_late()
    {
        string older = Wait(HttpClient.Bulk2())!;
        AtServer(static turn => turn.Player.Items[EntityIds.Gold] = 9000);
        var line = new Meddler { Answers = { ["bulk2"] = null } };
        HttpClient.AnswerWith(line);
        var late = PlayerData.SyncEntitesWithServerData("late");
        Assert.True(GameLoop.StepUntil(static () => HttpClient.IsAway));
        line.Answers.Clear();
        Synchronise();

        line.Answers["bulk2"] = older;
        Wait(late);
        Assert.Equal(9000, Held(EntityIds.Gold));
    }

    /// <summary>Of five hourglasses, three are turned at the mill, and the server does not hear of it yet.</summary>
    private (Meddler Line, Task<bool>[] Presses) TurnThreeOnDeadLine()
    {
        AtServer(static turn =>
        {
            turn.Player.Items[EntityIds.Hourglass] = 5;
            var mill = turn.BuildingAt(MillSlot);
            (mill.Status, mill.Level, mill.Time) = (BuildingStatus.Upgrading, 6, turn.Now + 3000);
        });
        Do(Village.Synchronise("test"));
        var line = new Meddler { Answers = { ["building/speedup"] = null } };
        HttpClient.AnswerWith(line);
        return (line, [.. Enumerable.Range(0, 3).Select(_ => At(MillSlot).SpeedUp(EntityIds.Hourglass))]);
    }

    /// <summary>What is ready in the mill is on its way to the store, and the server does not hear of it yet.</summary>
    private (Meddler Line, Task<Item?> Press) CollectOnDeadLine(int pieces)
    {
        AtServer(turn =>
        {
            var mill = turn.BuildingAt(MillSlot);
            (mill.Status, mill.Jobs) = (BuildingStatus.Producing, [.. Enumerable.Repeat(new Job(Flour, 1, turn.Now - 5), pieces)]);
        });
        Do(Village.Synchronise("test"));
        var line = new Meddler { Answers = { ["building/refresh"] = null } };
        HttpClient.AnswerWith(line);
        var press = At(MillSlot).Collect();
        Assert.True(GameLoop.StepUntil(static () => HttpClient.IsAway));
        return (line, press);
    }

    private static bool IsCollection(string address) => address.EndsWith("building/refresh", StringComparison.Ordinal);

    /// <summary>Without waiting for what is still asked of the server.</summary>
    private static void LoadAnew()
    {
        ShowHome();
        QuestControllerNew.controller!.Enabled = false;
        SceneManager.Find("Lessons")!.Active = false;
    }
}
