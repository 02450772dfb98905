using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;

namespace Velmor.Model;

/// <summary>Finds the thing behind a goal: quests count deeds by counters and tokens, which say nothing to a player.</summary>
public static class QuestSubjects
{
    private const int ChickenSoup = 6005, FirstUnitTech = 7401, LastUnitTech = 7599;

    private static readonly Dictionary<int, int> s_counted = CountedThings();

    /// <summary>What the first need of a quest is about; 0 for a quest without any.</summary>
    public static int Of(QuestMetaNew quest)
    {
        var goal = quest.stop_requirements;
        return new[] { goal.state, goal.state_change }.OfType<GeneralMeta>().SelectMany(QuestGoals.Read).FirstOrDefault() is { Id: > 0 } first ? Of(first.Id) : 0;
    }

    public static int Of(int need) => EntityKinds.Of(need) switch
    {
        ItemTypeE.COUNTER => s_counted.GetValueOrDefault(need, need),
        ItemTypeE.TOKEN => ProductTokens.ProductOf(need),
        ItemTypeE.TECH when need is >= FirstUnitTech and <= LastUnitTech => need - EntityIds.UnitToTech,
        _ => need,
    };

    private static Dictionary<int, int> CountedThings()
    {
        var things = new Dictionary<int, int>();
        for (int id = 101; id < FirstUnitTech; id++)
        {
            if (CounterIds.Of(id) is { } counter)
                things.TryAdd(counter, id);
        }
        // All spells share a counter; this one can be cooked first.
        things[CounterIds.SpellsCooked] = ChickenSoup;
        return things;
    }
}
