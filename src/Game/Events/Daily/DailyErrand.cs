/*
 * Builds the LiveQuest that a card's medal, button and guide work with: Of joins the goal from
 * GoalOf, the type from TypeOf, and the event's rewards and count. The result is a snapshot, so
 * DailyPref asks for a new one when its progress changes.
 */
using Velmor.Model;
using Velmor.Rules.Daily;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Quests;
using Zurazar;

namespace Velmor.Events;

/// <summary>Puts a daily event as a quest, so that it shows like one and the guide knows the way.</summary>
internal static class DailyErrand
{
    private const int General = 1;

    /// <summary>
    /// A reached event counts as full even when goods are spent again: with start 10, goal 30 and
    /// 25 left, Gained is 15, but the quest says 20 of 20.
    /// </summary>
    public static LiveQuest Of(DailyEvent daily) => new(
        new QuestMetaNew
        {
            npc_id = General,
            type = TypeOf(daily).ToString(),
            stop_requirements = new() { state = GoalOf(daily) },
            output = new()
            {
                xp = daily.Output.xp,
                items = [.. daily.Output.items.Select(static item => new GeneralMeta.Items { id = item.id, amount = item.amount })],
            },
        },
        daily.IsReached ? QuestStatusE.done : QuestStatusE.active,
        daily.IsReached ? daily.Needed : daily.Gained,
        daily.Needed);

    /// <summary>
    /// TasksToFights shifts an underground task to its fight id. Counters ask for the whole
    /// goalAmount, not the difference since the start.
    /// </summary>
    private static GeneralMeta GoalOf(DailyEvent daily) => daily.Type == EventType.UNDERGROUND
        ? new() { fight = [new() { id = daily.GoalId + DailyChoice.TasksToFights, amount = 1 }] }
        : new() { counters = [new() { id = daily.GoalId, amount = daily.goalAmount }] };

    /// <summary>
    /// The first matching arm wins, so a named counter must stand before the catch-all of its type.
    /// </summary>
    private static QuestTypeE TypeOf(DailyEvent daily) => (daily.Type, daily.GoalId) switch
    {
        (EventType.ITEM, CounterIds.SpellsCooked) => QuestTypeE.spellProduce,
        (EventType.ITEM, CounterIds.SuperUnitsMade) => QuestTypeE.MakeSuperTrooper,
        (EventType.ITEM, CounterIds.GoldSaved) => QuestTypeE.popupCollect,
        (EventType.ITEM, _) => QuestTypeE.produce,
        (EventType.MARKET, CounterIds.Sales) => QuestTypeE.tradeGlobalMarketSell,
        (EventType.MARKET, _) => QuestTypeE.tradeGlobalMarketBuy,
        (EventType.UNDERGROUND, var fight) => FightIds.IsIn(FightIds.UndergroundOne, fight + DailyChoice.TasksToFights)
            ? QuestTypeE.fightUnder1
            : QuestTypeE.fightUnder2,
        (EventType.FIGHT, CounterIds.Fights) => QuestTypeE.fightArena,
        (_, CounterIds.ShipsBeaten) => QuestTypeE.BeatShip,
        _ => QuestTypeE.BeatIsland,
    };
}
