using Velmor.Rules.Definitions;

namespace Velmor.Rules.Village;

/// <summary>What a building's work takes, with the player's talents.</summary>
/// <param name="Duration">In seconds.</param>
/// <param name="WholePrice">Rubies that all of it is worth.</param>
public readonly record struct TimedWork(float Duration, int WholePrice)
{
    /// <param name="level">From 0, which is the construction.</param>
    public static TimedWork OfLevel(Building_Config building, int level) =>
        new(building.level_time.ElementAtOrDefault(level), building.level_price_r.ElementAtOrDefault(level));

    public static TimedWork OfResearch(SkilledBuilding lab, Tech_Config tech) =>
        new(lab.ResearchSeconds(tech), tech.level_price_r.ElementAtOrDefault(BuildingRules.ResearchLevel));

    /// <summary>One piece of an order.</summary>
    public static TimedWork OfPiece(SkilledBuilding maker, ItemObject product) => new(maker.OrderSeconds(product.build_time), product.price_r);

    public int RubiesToFinish(int secondsLeft) => BuildingRules.RubiesToFinish(secondsLeft, Duration, WholePrice);
}
