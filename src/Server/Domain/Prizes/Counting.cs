using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Quests;

namespace Velmor.Server.Domain;

/// <summary>Raises the counters that quests, daily events and missions watch. Nothing else does.</summary>
public static class Counting
{
    public static void Produced(Turn turn, int id, int amount)
    {
        if (CounterIds.Of(id) is { } counter)
            turn.Grant(counter, amount);
        // The first piece of some things stays on record, whatever becomes of it.
        if (ProductTokens.TokenOf(id) is var token && token != id)
            turn.Player.Items[token] = 1;
        if (turn.Content.Units.GetValueOrDefault(id) is { super: true })
            turn.Grant(CounterIds.SuperUnitsMade, amount);
    }

    /// <summary>Somebody has bought of the player's own offers, a whole one or a part.</summary>
    public static void Sold(Turn turn) => turn.Grant(CounterIds.Sales, 1);

    public static void Bought(Turn turn) => turn.Grant(CounterIds.Purchases, 1);

    public static void FinishedTask(Turn turn) => turn.Grant(CounterIds.DailyTasksDone, 1);

    public static void Fought(Turn turn, FightReport report)
    {
        turn.Grant(CounterIds.Fights, 1);
        DailyTasks.Fought(turn, report.Id);
        turn.Grant(CounterIds.CounterPowerPoints, PowerPoints.Of(report.Result));
        if (report.Result == FightResult.WON && CounterOf(report.Type) is { } counter)
            turn.Grant(counter, 1);
    }

    private static int? CounterOf(FightTypeEnum type) => type switch
    {
        FightTypeEnum.AttackOnVillage => CounterIds.VillagesBeaten,
        FightTypeEnum.AttackOnShip => CounterIds.ShipsBeaten,
        FightTypeEnum.MonsterFight => CounterIds.MonstersBeaten,
        FightTypeEnum.MonsterLava => CounterIds.LavaIslandsBeaten,
        _ => null,
    };
}
