using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;

namespace Velmor.Island;

/// <summary>Something the player must have reached first: a level of their own, of a building or of a tech.</summary>
/// <param name="Level">The level as screens show it, from 1.</param>
public sealed record Requirement(int Id, int Level)
{
    public bool IsMet => (Id == EntityIds.PlayerLevel ? PlayerData.PlayerLevel : PlayerData.GetValueForID(Id)) >= Level;

    /// <param name="levelsAbove">How far the definition's building levels lie below the shown ones.</param>
    public static Requirement[] Of(IReadOnlyList<Level_requirements> steps, int level, int levelsAbove)
    {
        if (level >= steps.Count)
            return [];
        var needs = steps[level];
        return
        [
            .. needs.buildings.Where(building => building.id != 0).Select(building => new Requirement(building.id, building.level + levelsAbove)),
            .. needs.tech.Where(tech => tech.id != 0).Select(tech => new Requirement(tech.id, Math.Max(1, tech.level))),
            .. needs.user_level > 0 ? [new Requirement(EntityIds.PlayerLevel, needs.user_level)] : Array.Empty<Requirement>(),
        ];
    }
}
