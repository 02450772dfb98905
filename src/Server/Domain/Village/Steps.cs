using Velmor.Rules.Village;

namespace Velmor.Server.Domain;

/// <summary>Reading the per-level lists of buildings and techs, and what they ask for.</summary>
public static class Steps
{
    /// <summary>The entry of a level; a list that ends before it has no such level.</summary>
    public static T At<T>(this IReadOnlyList<T> list, int level) =>
        level >= 0 && level < list.Count ? list[level] : throw new Refusal($"there is no level {level}");

    public static void Require(Turn turn, IEnumerable<Requirement> needs)
    {
        if (needs.FirstOrDefault(need => !need.IsMetBy(turn)) is { } missing)
            throw new Refusal($"{missing.Id} needed at {missing.Level}");
    }
}
