using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;

namespace Velmor.Rules.Quests;

/// <summary>
/// What a quest asks for and whether a player has it. Client and server judge by the same lines, so that a quest which
/// shows as done is paid. Both tell what the player holds: nothing for what is not owned at all; the finished levels of
/// a building; a quest as <see cref="QuestRecords.AmountOf"/> says.
/// </summary>
public static class QuestGoals
{
    /// <summary>What must be owned before the quest starts.</summary>
    public static List<QuestNeed> ToStart(QuestMetaNew quest) => Absolute(quest.start_requirements);

    /// <summary>What must be owned for the quest to be done. The first need is the one that the player is led to.</summary>
    /// <param name="quest">The quest.</param>
    /// <param name="start">What the player had when the quest started; nothing while it has not: gains count from now.</param>
    /// <param name="held">What the player has now.</param>
    public static List<QuestNeed> ToFinish(QuestMetaNew quest, GeneralMeta? start, Func<int, int?> held)
    {
        var goal = quest.stop_requirements;
        List<QuestNeed> needs = goal.state is { } state ? Absolute(state) : [];
        if (goal.state_change is not { } change)
            return needs;

        var before = start is null ? null : Read(start);
        foreach (var gain in Read(change))
        {
            int from = before is null ? held(gain.Id) ?? 0 : before.LastOrDefault(had => had.Id == gain.Id).Amount;
            needs.Add(gain with { Amount = (int)Math.Min(int.MaxValue, (long)from + gain.Amount) });
        }
        return needs;
    }

    public static bool AreMet(IEnumerable<QuestNeed> needs, Func<int, int?> held) => needs.All(need => IsMet(need, held));

    /// <summary>A need that names a quest is met only once that quest is collected, whatever else it says.</summary>
    public static bool IsMet(QuestNeed need, Func<int, int?> held) => EntityKinds.Of(need.Id) == ItemTypeE.QUEST
        ? held(need.Id) == QuestRecords.CollectedAmount
        : held(need.Id) >= need.Amount;

    /// <summary>The entities of a block, in the order in which they are shown.</summary>
    public static List<QuestNeed> Read(GeneralMeta block)
    {
        List<QuestNeed> needs =
        [
            .. block.buildings.Select(building => new QuestNeed(building.id, building.level)),
            .. block.counters.Select(counter => new QuestNeed(counter.id, counter.amount)),
            .. block.fight.Select(fight => new QuestNeed(fight.id, fight.amount)),
            .. block.items.Select(item => new QuestNeed(item.id, item.amount)),
            .. block.quests.Select(quest => new QuestNeed(quest.id, QuestRecords.AmountOf(quest.status))),
            .. block.recipes.Select(recipe => new QuestNeed(recipe.id, 0)),
            .. block.skills.Select(skill => new QuestNeed(skill.id, skill.level)),
        ];
        AddUnlessZero(EntityIds.SkillPoints, block.skill_points);
        needs.AddRange(block.tech.Select(tech => new QuestNeed(tech.id, tech.level)));
        AddUnlessZero(EntityIds.PlayerLevel, block.user_level);
        AddUnlessZero(EntityIds.Experience, block.xp);
        AddUnlessZero(EntityIds.Rubies, block.rubies);
        return needs;

        void AddUnlessZero(int id, int amount)
        {
            if (amount != 0)
                needs.Add(new QuestNeed(id, amount));
        }
    }

    /// <summary>Definitions count the levels of buildings from 0, players have finished levels from 1.</summary>
    private static List<QuestNeed> Absolute(GeneralMeta block) =>
    [
        .. Read(block).Select(need => EntityKinds.Of(need.Id) == ItemTypeE.BUILDING ? need with { Amount = need.Amount + 1 } : need),
    ];
}
