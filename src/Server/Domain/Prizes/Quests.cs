/*
 * Moves each quest of a player through its life in turn.Player.Quests: no entry before it starts,
 * an open entry while it runs, and a collected one that stays for good. Start checks the
 * requirements and stores a snapshot of what the player holds; IsDone hands that snapshot and the
 * present holdings to QuestGoals; End pays the reward and drops the snapshot. Start therefore has
 * to come before Progress, IsDone and End, which refuse a quest that does not run. IsCollected
 * also serves as a gate elsewhere, for gifts and daily tasks.
 */
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;

namespace Velmor.Server.Domain;

/// <summary>Decides when a quest may start and whether it is done. The client shows the same, by the same rules.</summary>
public static class Quests
{
    /// <summary>Starts a quest. One that runs already goes on undisturbed: the client asks again when an answer is lost.</summary>
    public static void Start(Turn turn, int id)
    {
        var definition = Definition(turn, id);
        if (turn.Player.Quests.TryGetValue(id, out var quest))
        {
            if (quest.Collected)
                throw new Refusal($"quest {id} is collected already");
            return;
        }
        // Checked only for a quest without an entry, so one that runs is not refused when its
        // requirements no longer hold.
        if (!QuestGoals.AreMet(QuestGoals.ToStart(definition), turn.Held))
            throw new Refusal($"quest {id} may not start yet");
        turn.Player.Quests.Add(id, Begun(turn, definition));
    }

    /// <summary>A quest that runs from now on.</summary>
    public static Quest Begun(Turn turn, QuestMetaNew definition) => new() { Start = Snapshot(turn, definition.stop_requirements) };

    public static bool IsCollected(Turn turn, int id) => turn.Player.Quests.GetValueOrDefault(id) is { Collected: true };

    /// <summary>Whether it is open and still to be done.</summary>
    public static bool IsRunning(Turn turn, int id) => turn.Player.Quests.GetValueOrDefault(id) is { Collected: false } && !IsDone(turn, id);

    /// <summary>
    /// Throws, rather than answering false, for a quest that is not open; IsRunning tests the entry
    /// first for that reason.
    /// </summary>
    public static bool IsDone(Turn turn, int id) =>
        QuestGoals.AreMet(QuestGoals.ToFinish(Definition(turn, id), Running(turn, id).Start, turn.Held), turn.Held);

    /// <summary>
    /// Replaces the earlier value, even by a lower one; -3 is stored as 0.
    /// </summary>
    public static void Progress(Turn turn, int id, int value) => Running(turn, id).Progress = Math.Max(0, value);

    public static void End(Turn turn, int id)
    {
        if (!IsDone(turn, id))
            throw new Refusal($"quest {id} is not done");
        var quest = Running(turn, id);
        // From here on Running refuses the quest, so a second End pays nothing.
        quest.Collected = true;
        quest.Start = null;

        // Cannot refuse at this point, as IsDone has looked up the same definition.
        var reward = Definition(turn, id).output;
        turn.AddExperience(reward.xp);
        turn.Grant(EntityIds.Rubies, reward.rubies);
        turn.Grant(EntityIds.SkillPoints, reward.skill_points);
        foreach (var item in reward.items)
            turn.Grant(item.id, item.amount);
        foreach (var tech in reward.tech)
            turn.GrantTech(tech.id, tech.level);
        // Recipes is a set: one that the player already knows changes nothing.
        foreach (var recipe in reward.recipes)
            turn.Player.Recipes.Add(recipe.id);
    }

    private static QuestMetaNew Definition(Turn turn, int id) =>
        turn.Content.Quests.GetValueOrDefault(id) ?? throw new Refusal($"there is no quest {id}");

    private static Quest Running(Turn turn, int id) =>
        turn.Player.Quests.GetValueOrDefault(id) is { Collected: false } quest ? quest : throw new Refusal($"quest {id} does not run");

    /// <summary>What the player has now of everything that the goal names: gains count from here.</summary>
    private static GeneralMeta Snapshot(Turn turn, StopRequirements goal)
    {
        // Either half may be null and is then left out; without both, the lists below stay empty.
        GeneralMeta[] halves = [.. new[] { goal.state, goal.state_change }.OfType<GeneralMeta>()];
        return new GeneralMeta
        {
            user_level = turn.Player.Level,
            xp = turn.Player.Xp,
            rubies = turn.Player.Rubies,
            skill_points = turn.Player.SkillPoints,
            items = [.. Ids(half => half.items.Select(item => item.id)).Select(id => new GeneralMeta.Items { id = id, amount = turn.Amount(id) })],
            buildings = [.. Ids(half => half.buildings.Select(building => building.id)).Select(id => new Rules.Definitions.Buildings
            {
                id = id,
                level = turn.Amount(id),
            })],
            counters = [.. Ids(half => half.counters.Select(counter => counter.id))
                .Select(id => new GeneralMeta.Counters { id = id, amount = turn.Amount(id) })],
            tech = [.. Ids(half => half.tech.Select(tech => tech.id)).Select(id => new GeneralMeta.Techs { id = id, level = turn.Amount(id) })],
            fight = [.. Ids(half => half.fight.Select(fight => fight.id)).Select(id => new GeneralMeta.Fights { id = id, amount = turn.Amount(id) })],
        };

        // An id named in both halves gets one entry: 5 and 7 in one, 7 and 9 in the other give 5,
        // 7, 9.
        IEnumerable<int> Ids(Func<GeneralMeta, IEnumerable<int>> named) => halves.SelectMany(named).Distinct();
    }
}
