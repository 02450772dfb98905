using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Zurazar;

namespace Velmor.Rules.Quests;

/// <summary>Finds the thing behind a goal: quests count deeds by counters and tokens, which say nothing to a player.</summary>
public static class QuestSubjects
{
    private const int FirstUnitTech = 7401, LastUnitTech = 7599;

    /// <summary>What the first need of a quest is about; 0 for a quest without any.</summary>
    public static int Of(QuestMetaNew quest) => NeedsOf(quest).FirstOrDefault() is { Id: > 0 } first ? Of(first.Id) : 0;

    /// <summary>
    /// Whether a quest wants a thing made, built or learned. The subject says less: it stands for a troop that is to learn,
    /// or to win a fight, as well as for one that is to be trained.
    /// </summary>
    public static bool AsksFor(QuestMetaNew quest, int entity) => NeedsOf(quest).Any(need =>
        need.Id == entity || need.Id == CounterIds.Of(entity) || need.Id == ProductTokens.TokenOf(entity));

    public static int Of(int need) => EntityKinds.Of(need) switch
    {
        // All spells share a counter; this one can be cooked first.
        ItemTypeE.COUNTER when need == CounterIds.SpellsCooked => (int)SpellTypeE.Heal,
        ItemTypeE.COUNTER => CounterIds.ProductOf(need) ?? need,
        ItemTypeE.TOKEN => ProductTokens.ProductOf(need),
        ItemTypeE.TECH when need is >= FirstUnitTech and <= LastUnitTech => need - EntityIds.UnitToTech,
        _ => need,
    };

    private static IEnumerable<QuestNeed> NeedsOf(QuestMetaNew quest) =>
        new[] { quest.stop_requirements.state, quest.stop_requirements.state_change }.OfType<GeneralMeta>().SelectMany(QuestGoals.Read);
}
