using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;

namespace Velmor.Rules.Village;

/// <summary>Something the player must have reached first: a level of their own, of a building or of a tech.</summary>
/// <param name="Level">The level as screens show it, from 1.</param>
public sealed record Requirement(int Id, int Level)
{
    public bool IsMetBy(IHoldings held) => held.Amount(Id) >= Level;

    /// <param name="level">From 0, which is the construction.</param>
    public static Requirement[] Of(Building_Config building, int level) =>
        // Only for a construction definitions count the levels of other buildings as screens do.
        Of(building.level_requirements, level, levelsAbove: level == 0 ? 0 : 1);

    public static Requirement[] Of(Tech_Config tech, int level) => Of(tech.level_requirements, level, levelsAbove: 1);

    public static Requirement[] Of(Recipe recipe) => [.. Of(recipe.requirements.buildings, levelsAbove: 1)];

    private static Requirement[] Of(IReadOnlyList<Level_requirements> steps, int level, int levelsAbove)
    {
        if (level >= steps.Count)
            return [];
        var needs = steps[level];
        return
        [
            .. Of(needs.buildings, levelsAbove),
            .. needs.tech.Where(tech => tech.id != 0).Select(tech => new Requirement(tech.id, Math.Max(1, tech.level))),
            .. needs.user_level > 0 ? [new Requirement(EntityIds.PlayerLevel, needs.user_level)] : Array.Empty<Requirement>(),
        ];
    }

    private static IEnumerable<Requirement> Of(IEnumerable<Buildings> buildings, int levelsAbove) =>
        buildings.Where(building => building.id != 0).Select(building => new Requirement(building.id, building.level + levelsAbove));
}
