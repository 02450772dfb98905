using Velmor.Rules.Definitions;

namespace Velmor.Server.Domain;

/// <summary>Reading the per-level lists of buildings and techs, and what they ask for.</summary>
public static class Steps
{
    /// <summary>The entry of a level; a list that ends before it has no such level.</summary>
    public static T At<T>(this IReadOnlyList<T> list, int level) =>
        level >= 0 && level < list.Count ? list[level] : throw new Refusal($"there is no level {level}");

    public static void Require(Turn turn, IReadOnlyList<Level_requirements> steps, int level, int levelsAbove)
    {
        if (level >= steps.Count)
            return;
        var needs = steps[level];
        if (turn.Player.Level < needs.user_level)
            throw new Refusal($"player level {needs.user_level} needed");
        foreach (var building in needs.buildings.Where(building => building.id != 0))
        {
            if (turn.FinishedLevels(building.id) < building.level + levelsAbove)
                throw new Refusal($"building {building.id} needed at {building.level}");
        }
        foreach (var tech in needs.tech.Where(tech => tech.id != 0))
        {
            if (turn.Amount(tech.id) < Math.Max(1, tech.level))
                throw new Refusal($"tech {tech.id} needed at {tech.level}");
        }
    }
}
