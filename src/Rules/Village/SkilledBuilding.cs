using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;

namespace Velmor.Rules.Village;

/// <summary>
/// A kind of building with the figures that the player's talents give it. The server decides by them and the client
/// shows them, so no talent can promise one thing and do another.
/// </summary>
/// <param name="Definition">The building without any talent.</param>
/// <param name="LevelOfSkill">The player's level of a skill; 0 while it is not learned.</param>
public readonly record struct SkilledBuilding(Building_Config Definition, Func<int, int> LevelOfSkill)
{
    /// <summary>Skills are learned or not: of a modifier's levels only this one is ever used.</summary>
    private const int LearnedLevel = 1;

    /// <summary>Factor on the speed at which the building works by itself.</summary>
    public float Speed => Factor(Definition.skill_mod.queue_capacity);

    private float Room => Factor(Definition.skill_mod.storage_capacity);

    private float Time => Factor(Definition.skill_mod.build_time);

    /// <summary>Pieces that one order may have; for a building that works by itself, how many it can keep.</summary>
    /// <param name="level">From 0.</param>
    public int QueueCapacity(int level) => Definition.IsPassive()
        ? (int)(Room * Definition.queue_capacity.ElementAtOrDefault(level))
        : Definition.queue_capacity.ElementAtOrDefault(level);

    /// <summary>What fits into the building as a store. No talent widens the purse: the piggy bank's is for what it makes.</summary>
    /// <param name="level">From 0.</param>
    /// <param name="producer">Whose goods are brought: the talents of kitchen and barracks widen the garrison for their own.</param>
    public int StoreCapacity(int level, SkilledBuilding? producer = null)
    {
        float widened = Definition.id == BuildingIds.Garrison && producer is { } maker ? maker.Room : 1;
        float room = Definition.id == BuildingIds.Bank ? 1 : Room;
        return (int)(room * widened * Definition.level_capacity.ElementAtOrDefault(level));
    }

    /// <summary>Seconds for ordered pieces, one after another.</summary>
    public float OrderSeconds(int secondsAPiece, int pieces = 1) => Time * secondsAPiece * pieces;

    /// <summary>
    /// Rubies for a piece of goods that shall be ready at once: who makes it quicker has less to buy off. The cheapest
    /// goods cost one ruby, which no talent may turn into none.
    /// </summary>
    public int RubiesAPiece(int price) => Math.Max(Math.Min(price, 1), (int)(Time * price));

    /// <summary>Seconds that a lab takes for a tech.</summary>
    public int ResearchSeconds(Tech_Config tech) =>
        (int)MathF.Ceiling(Time * tech.level_time.ElementAtOrDefault(BuildingRules.ResearchLevel));

    /// <summary>Only the first modifier of a list counts.</summary>
    private float Factor(SkillMod[] modifiers) =>
        modifiers is [{ level_mod.Length: > LearnedLevel } first, ..] && LevelOfSkill(first.id) >= LearnedLevel
            ? first.level_mod[LearnedLevel]
            : 1;
}
