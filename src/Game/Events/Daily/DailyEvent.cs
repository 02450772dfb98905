using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;

namespace Zurazar;

/// <summary>One of the day's small tasks, as the server keeps it. What it asks and pays is decided there.</summary>
public sealed class DailyEvent
{
    public enum ProduceType
    {
        BASIC,
        FINAL,
        UNIT,
        SPELL,
        GOLD,
        SPELL_TOTAL,
        SUPER_TROOPERS,
        ERR,
    }

    public enum FightType
    {
        ERR = -1,
        ARENA,
        ATTACKISLAND,
        ATTACKSHIP,
        MONSTER,
        ANYFIGHT,
        SWEETLAVA,
        UNDERGROUND,
    }

    public enum TradeType
    {
        BUY,
        SELL,
        ERR,
    }

    private static readonly Dictionary<string, EventType> s_types = new()
    {
        ["item"] = EventType.ITEM,
        ["market"] = EventType.MARKET,
        ["fight"] = EventType.FIGHT,
        ["island"] = EventType.ISLAND,
        ["ship"] = EventType.SHIP,
        ["underground"] = EventType.UNDERGROUND,
    };

    private DailyEvent(BulkDailyEvent entry, BulkDailyEventCounterO goal)
    {
        Id = entry.id;
        Type = s_types.GetValueOrDefault(entry.event_type, EventType.ERR);
        Output = entry.output;
        GoalId = goal.id;
        goalAmount = goal.amount;
        CurrentAmount = PlayerData.GetValueForID(GoalId);
        startAmount = entry.state.items.FirstOrDefault()?.amount ?? entry.state.counters.FirstOrDefault()?.amount ?? CurrentAmount;
        Status = DailyEventStatus.ACTIVE;
        produceType = Type == EventType.ITEM ? checkProduceType(GoalId) : ProduceType.ERR;
        tradeType = Type == EventType.MARKET ? checkTradeType(GoalId) : TradeType.ERR;
        fightType = Type switch
        {
            EventType.FIGHT => checkFightType(GoalId),
            EventType.ISLAND => FightType.MONSTER,
            EventType.SHIP => FightType.ATTACKSHIP,
            EventType.UNDERGROUND => FightType.UNDERGROUND,
            _ => FightType.ERR,
        };
    }

    /// <summary>The key of its definition.</summary>
    public int Id { get; }
    public EventType Type { get; }

    /// <summary>What it brings.</summary>
    public BulkDailyEventOutput Output { get; }

    /// <summary>What is counted for it.</summary>
    public int GoalId { get; }

    /// <summary>How much the player has now, had at the start, and needs. Counters never begin anew, so only the difference says something.</summary>
    public int CurrentAmount { get; private set; }
    public int startAmount { get; }
    public int goalAmount { get; }

    public ProduceType produceType { get; }
    public FightType fightType { get; }
    public TradeType tradeType { get; }

    /// <summary>Events of this type that the player was given today, this one included.</summary>
    public int counter { get; init; }

    public DailyEventStatus Status { get; set; }

    public int Needed => Math.Max(1, goalAmount - From);

    public int Gained => Math.Clamp(CurrentAmount - From, 0, Needed);

    /// <summary>Whoever has less by now than at the start sees what he has, out of all that it takes.</summary>
    private int From => CurrentAmount < startAmount ? 0 : startAmount;

    public bool IsReached => Status is DailyEventStatus.AWAITINGSHOWCOLLECT or DailyEventStatus.AWAITINGCOLLECT or DailyEventStatus.AWAITINGSTOP;

    /// <returns>Nothing for an entry that asks for nothing, which nobody could ever finish.</returns>
    public static DailyEvent? DailyEventFromBulk(BulkDailyEvent entry, int counter)
    {
        var goal = entry.stop_requirements.counters?.FirstOrDefault()
            ?? entry.stop_requirements.items?.Select(static item => new BulkDailyEventCounterO { id = item.id, amount = item.amount }).FirstOrDefault();
        return goal is null ? null : new(entry, goal) { counter = counter };
    }

    public static ProduceType checkProduceType(int id) => id switch
    {
        CounterIds.SpellsCooked => ProduceType.SPELL_TOTAL,
        CounterIds.SuperUnitsMade => ProduceType.SUPER_TROOPERS,
        // What is made is counted apart from what is held, so that a full store stops nobody.
        _ when CounterIds.ProductOf(id) is { } product => checkProduceType(product),
        EntityIds.Gold => ProduceType.GOLD,
        _ => EntityKinds.Of(id) switch
        {
            ItemTypeE.RESOURCE => ProduceType.BASIC,
            ItemTypeE.PRODUCT => ProduceType.FINAL,
            ItemTypeE.UNIT => ProduceType.UNIT,
            ItemTypeE.SPELL => ProduceType.SPELL,
            _ => ProduceType.ERR,
        },
    };

    public static FightType checkFightType(int id) => id switch
    {
        CounterIds.VillagesBeaten => FightType.ATTACKISLAND,
        CounterIds.ShipsBeaten => FightType.ATTACKSHIP,
        CounterIds.MonstersBeaten => FightType.MONSTER,
        CounterIds.Fights => FightType.ANYFIGHT,
        CounterIds.LavaIslandsBeaten => FightType.SWEETLAVA,
        _ => FightType.ERR,
    };

    public static TradeType checkTradeType(int id) => id switch
    {
        CounterIds.Purchases => TradeType.BUY,
        CounterIds.Sales => TradeType.SELL,
        _ => TradeType.ERR,
    };

    /// <summary>Looks how far the player is now. What was reached once stays so, whatever is spent afterwards.</summary>
    public void UpdateState()
    {
        CurrentAmount = PlayerData.GetValueForID(GoalId);
        if (Status == DailyEventStatus.ACTIVE && CurrentAmount >= goalAmount)
            Status = DailyEventStatus.AWAITINGSHOWCOLLECT;
    }
}
