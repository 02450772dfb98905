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
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Velmor.Rules.World;
using Velmor.Social;
using Velmor.Ui;
using Velmor.World;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>Only the server's yes is a yes: whatever else answers in its place, the player has to wait a little, and that is all.</summary>
public sealed class StrangerTests : FightGame
{
    private const int Farm = 5006, SmallFarm = 5012, StarterPack = 3316, QuestOfGeneral = 10157, MapFights = 9701;

    /// <summary>What chance has brought to this player and not to the other.</summary>
    private readonly Dictionary<int, int> _luck = [];

    [Theory]
    [InlineData(0)]
    public void Whatever_answers_in_the_servers_place_the_player_ends_with_what_is_his(int first)
    {
        string undisturbed = Play(null);
        var strangers = new Strangers(first);
        Assert.Equal(undisturbed, Play(strangers));
        Assert.True(strangers.Met > 4 * Strangers.Kinds, "the common ways take many requests");
    }

    /// <summary>Goes the common ways as somebody who is new to this computer.</summary>
    /// <returns>How he ends.</returns>
    private string Play(Strangers? strangers)
    {
        BeginAnew(() =>
        {
            Time.Clock = ServerClock;
            if (strangers is not null)
                HttpClient.AnswerWith(strangers);
        });
        var refused = new List<Refusal>();
        Refusal.Raised += refused.Add;
        _luck.Clear();

        HaveWorkDone();
        Buy();
        TurnTheWheel();
        ReadLetters();
        KeepADeck();
        BeatTheGeneral();
        BeatAnIsland();
        GoHome();
        BeatAFriend();

        Assert.Empty(refused);
        Assert.Equal(0, WebExceptionReseter.dcCount);
        return Describe();
    }

    private void HaveWorkDone()
    {
        var farm = BuildingsController.bcc!.buildingsOnSlots[Farm];
        Assert.True(Wait(farm.ProductionFromResourcesClick(3, farm.Recepies.First(), rubies: false)));
        Assert.True(Wait(BuildingsController.bcc.buildingsOnSlots[SmallFarm].UpgradeThisBuilding(rubies: false)));
        // What is still under way would be taken for a press from before a long sleep.
        Assert.True(GameLoop.StepUntil(static () => HttpClient.CallsCounter == 0));
        ServerClock.Advance(TimeSpan.FromMinutes(30));
        Assert.True(GameLoop.StepUntil(() => farm.QueueBalance == 3));
        Assert.Equal(3, Wait(farm.Collect())?.amount);
    }

    private static void Buy()
    {
        bool isShown = false;
        var offers = GameJson.Read<ShopOfferState[]>(Wait(HttpClient.ShopOffers())!);
        Wait(Till.Take(offers.Single(static state => state.offer.id == StarterPack), () => isShown = true));
        Assert.True(isShown);
    }

    private void TurnTheWheel()
    {
        var wheel = RewardWheel.instance!;
        Assert.True(Wait(wheel.Visit()));
        var draw = Wait(wheel.Spin())!;
        var won = wheel.State!.slices[draw.slice][draw.place];
        Wait(wheel.Fetch(won));
        _luck[won.id] = won.amount;
    }

    private void ReadLetters()
    {
        AtServer(static turn =>
        {
            Server.Domain.Post.Write(turn, "News", "The goat is fine", new() { ["type"] = "info" });
            Server.Domain.Post.Write(turn, "", "", new InvitesData { type = InvitesData.Friend, user_name = "Ben" }.ToDictionary(), isCall: true);
        });
        // The post may be under way already, without them.
        for (int i = 0; i < 2; i++)
            Wait(MailStore.Fetch());
        Assert.Contains(MailStore.All.Values, static letter => letter.notification.body == "The goat is fine");
        Assert.True(GameLoop.StepUntil(static () => InvitePanelLogic.data.user_name == "Ben"));
        Assert.True(GameLoop.StepUntil(static () => HttpClient.CallsCounter == 0));
        AtServer(static turn => Assert.DoesNotContain(turn.Player.Letters, static letter => letter.Data.ContainsValue("Ben") || letter.Title == "News"));
    }

    private static void KeepADeck()
    {
        var decks = Wait(Decks.Init())!;
        Assert.True(decks.ToggleDeck(1));
        Garrison.Clear();
        int[] chosen = [.. Garrison.GarrisonAvailableUnitIds.TakeLast(Garrison.UnitSlots)];
        Assert.All(chosen, static unit => Assert.True(Garrison.PickUnit(unit)));
        decks.Save();
        Assert.True(GameLoop.StepUntil(static () => HttpClient.CallsCounter == 0));
        Wait(Decks.Init())!.ToggleDeck(1);
        Assert.Equal(chosen, Garrison.selectedUnits);
    }

    private void BeatTheGeneral()
    {
        AtServer(static turn => turn.Player.Quests[QuestOfGeneral] = Server.Domain.Quests.Begun(turn, turn.Content.Quests[QuestOfGeneral]));
        Assert.False(Wait(HttpClient.QuestStart(QuestOfGeneral)).IsRefusal());
        Synchronise();
        Enter(General, new GameEntity(Gold, 100), new(Xp, 7));
        Decide(FightResult.WON);
        GoHome();
        Assert.True(GameLoop.StepUntil(static () => FightOutcomes.Own.Count == 0 && Held(General) > 0));
        Assert.True(Wait(QuestControllerNew.controller!.FinishQuest(QuestOfGeneral)));
    }

    private void BeatAnIsland()
    {
        AtServer(static turn => turn.Player.Items[KingSoup.Id] = KingSoup.ToAttack);
        Synchronise();
        GoTo("WorldMap");
        Assert.True(GameLoop.StepUntil(static () => UIController.uic!.Narrator.IsSpeaking), "somebody explains the sea first");
        UIController.uic!.NpcClose();
        var enemy = SceneManager.Current!.Root.GetAllInChildren<WorldMapEnemy>()
            .Where(static enemy => !enemy.IsShip).MinBy(static enemy => enemy.Data.enemyLevel)!;
        Attack(enemy);
        Arrive();
        foreach (var loot in enemy.Data.enemyLoot!)
            _luck[loot.id] = _luck.GetValueOrDefault(loot.id) + loot.value;
        Decide(FightResult.WON);
        SceneManager.Load("LoginNew");
        Assert.True(GameLoop.StepUntil(static () => SceneManager.Current?.Name == "WorldMap" && FightOutcomes.Own.Count == 0 && HttpClient.CallsCounter == 0));
    }

    private void BeatAFriend()
    {
        var friend = new Opponent();
        Wait(friend.Enter());
        var challenge = new InvitesData
        {
            type = InvitesData.Fight,
            first = "true",
            user_name = "Ben",
            user_id = $"{friend.Player}",
            friend_id = friend.Code,
            room = $"{Guid.NewGuid()}",
        };
        AtServer(turn =>
        {
            turn.Player.Friends.Add(friend.Player);
            turn.Others[0].Player.Friends.Add(turn.Player.Id);
        }, friend.Player);
        UIController.uic!.Show(() => new InvitePanel(challenge));
        Reach<InvitePanel>();
        UiTest.Click("btnYes");
        Reach<GarrisonPanel>();
        Garrison.FillUp();
        UiTest.Click("Fight");
        Assert.True(GameLoop.StepUntil(static () => SceneManager.Current?.Name == PhUIController.Scene));
        Pass(friend.Meet(Vars.json_room, isReady: false));
        StepUntil(() => friend.HasHeard("\"ready\":false"));
        // The first moments of a scene take no clicks.
        UiTest.Wait(1);
        UiTest.Click("Ready");
        StepUntil(() => friend.HasHeard("\"ready\":true"));
        Pass(friend.Accept(PlayerData.PlayerID));
        Pass(friend.Meet(Vars.json_room, isReady: true));
        StepUntil(static () => ConnectionLogic.Current is not null);
        Pass(friend.GoTo());
        Assert.True(GameLoop.StepUntil(static () => SceneManager.FindComponent<DuelMatch>()?.Fight is not null, limitSeconds: 20));
        var fight = SceneManager.FindComponent<DuelMatch>()!.Fight;
        StepUntil(() => fight.Phase == BattlePhase.Running);
        Wait(friend.Surrender());
        StepUntil(() => fight.Ending is { Result: FightResult.WON });
        Reach<EndPanel>();
        UiTest.Click("Exit");
        Assert.True(GameLoop.StepUntil(static () => SceneManager.Current?.Name == "Base" && IsLeftAlone() && Modals.Top is ArenaPanel));
        Assert.True(GameLoop.StepUntil(static () => HttpClient.CallsCounter == 0));
        Wait(friend.Leave());
    }

    private string Describe()
    {
        var record = GameJson.Read<Bulk>(Wait(HttpClient.Bulk2())!);
        var held = record.storage.SelectMany(static store => store.data.Values).ToDictionary(static item => item.id, static item => item.amount);
        (held[EntityIds.Rubies], held[EntityIds.Experience]) = (record.user.rubies, record.user.xp);
        foreach (var (id, amount) in _luck)
            held[id] -= amount;
        return string.Join('\n',
        [
            .. held.Where(static item => item.Value != 0).OrderBy(static item => item.Key).Select(static item => $"{item.Key}: {item.Value}"),
            .. record.user_counters.OrderBy(static counter => counter.id).Select(static counter => $"{counter.id}: {counter.amount}"),
            .. record.Village.buildings.Values.OrderBy(static building => building.location)
                .Select(static building => $"{building.location}: {building.id} {building.level} {building.status}"),
            .. record.user.quest.Values.OrderBy(static quest => quest.id).Select(static quest => $"{quest.id}: {quest.status}"),
            // Islands lie where chance has put them.
            .. record.user.fight.Values.Select(static fight => $"{Math.Min(fight.id, MapFights)}: {fight.amount}").Order(),
        ]);
    }
}
