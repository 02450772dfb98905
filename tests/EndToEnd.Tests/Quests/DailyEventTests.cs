using Velmor.Engine.Scenes;
using Velmor.Events;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>The day's tasks count by themselves and pay once, whatever happens on the way.</summary>
public sealed class DailyEventTests : IslandGame
{
    private const int Gold = 3001;

    private readonly Meddler _line = new();

    public DailyEventTests()
    {
        HttpClient.AnswerWith(_line);
        Begin();
    }

    protected override string Start => "settled";

    private static DailyEvent Item => DailyEventController.DailyEventsD[EventType.ITEM];

    private static int Reward => Item.Output.items.Single(item => item.id == Gold).amount;

    [Fact]
    public void Only_kinds_with_a_place_begin_and_each_three_times_a_day()
    {
        Assert.Equal([EventType.ITEM, EventType.FIGHT, EventType.ISLAND, EventType.SHIP], DailyEventController.DailyEventsD.Keys);
        for (int given = 1; given <= 3; given++)
        {
            Assert.Equal((given, false), (DailyEventController.GivenToday(EventType.ITEM), Item.IsReached));
            Reach();
            Assert.True(Do(DailyEventController.instance!.EndEvent(Item)));
            Pass(0);
        }
        Assert.DoesNotContain(EventType.ITEM, DailyEventController.DailyEventsD.Keys);

        Pass(86400);
        Assert.True(GameLoop.StepUntil(() => DailyEventController.DailyEventsD.ContainsKey(EventType.ITEM)));
        Assert.Equal(1, DailyEventController.GivenToday(EventType.ITEM));
        Compare();
    }

    [Fact]
    public void A_refused_end_leaves_the_reward_waiting()
    {
        Reach();
        int gold = Held(Gold), reward = Reward;
        _line.Answers["daily_event_end"] = "error";
        Assert.False(Do(DailyEventController.instance!.EndEvent(Item)));
        Assert.Equal((DailyEventStatus.AWAITINGCOLLECT, gold), (Item.Status, Held(Gold)));

        _line.Answers.Clear();
        var ended = Item;
        Assert.True(Do(DailyEventController.instance.EndEvent(ended)));
        Assert.False(Do(DailyEventController.instance.EndEvent(ended)));
        Assert.Equal(gold + reward, Held(Gold));
    }

    [Fact]
    public void A_program_that_dies_before_it_hears_of_the_reward_finds_it_paid_once()
    {
        Reach();
        int gold = Held(Gold) + Reward;
        var line = new UnheardAnswers();
        HttpClient.AnswerWith(line);
        _ = DailyEventController.instance!.EndEvent(Item);
        Assert.True(GameLoop.StepUntil(() => line.IsAnswered));

        StartAgain();
        Begin();
        Assert.Equal((gold, false, 2), (Held(Gold), Item.IsReached, DailyEventController.GivenToday(EventType.ITEM)));
        Compare();
    }

    [Fact]
    public void A_kind_that_cannot_begin_holds_up_no_other()
    {
        EventType[] before = [.. DailyEventController.DailyEventsD.Keys];
        AtServer(static turn =>
        {
            // The market has opened for somebody without a ship.
            turn.Player.Quests[QuestIds.OwnShip] = new() { Collected = true };
            turn.Player.Tasks = new();
        });
        Pass(0);
        Assert.True(GameLoop.StepUntil(() => before.All(DailyEventController.DailyEventsD.ContainsKey)));
        Assert.DoesNotContain(EventType.MARKET, DailyEventController.DailyEventsD.Keys);
    }

    private void Begin()
    {
        SceneManager.Current!.Add(new Node("Daily events") { Components = { new DailyEventController() } });
        Pass(0);
        Assert.True(GameLoop.StepUntil(() => DailyEventController.DailyEventsD.Count == 4));
        Pass(0);
    }

    /// <summary>Buys what the task asks for, as one who can't wait.</summary>
    private void Reach()
    {
        Wait(HttpClient.InsertReward(PlayerData.rubinID, 5000));
        for (int i = 0; i < 40 && !Item.IsReached; i++)
        {
            var building = Village.buildingsOnSlots.Values.First(building => building.Recepies.Any(IsAsked));
            Do(building.ProductionFromResourcesClick(building.QueueCapacity, building.Recepies.First(IsAsked), rubies: true));
            Do(building.Collect());
        }
        Assert.True(Item.IsReached);
    }

    private static bool IsAsked(int recipe) => RecepiesDataHelper.GetIDProductByRecipeID(recipe) == QuestSubjects.Of(Item.GoalId);
}
