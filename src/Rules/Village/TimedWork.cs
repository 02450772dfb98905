using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;

namespace Velmor.Rules.Village;

/// <summary>What a building's work takes, with the player's talents.</summary>
/// <param name="Duration">In seconds.</param>
/// <param name="PricedSeconds">With at least so many seconds left, the whole price is asked; with fewer, its part.</param>
/// <param name="WholePrice">Rubies that all of it is worth.</param>
public readonly record struct TimedWork(float Duration, float PricedSeconds, int WholePrice)
{
    /// <param name="level">From 0, which is the construction.</param>
    public static TimedWork OfLevel(Building_Config building, int level)
    {
        float seconds = building.level_time.ElementAtOrDefault(level);
        return new(seconds, seconds, building.level_price_r.ElementAtOrDefault(level));
    }

    public static TimedWork OfResearch(SkilledBuilding lab, Tech_Config tech) =>
        new(lab.ResearchSeconds(tech), tech.level_time.ElementAtOrDefault(BuildingRules.ResearchLevel),
            tech.level_price_r.ElementAtOrDefault(BuildingRules.ResearchLevel));

    /// <summary>One piece of an order: a recruit costs less the longer he has trained, goods cost the same until they are ready.</summary>
    public static TimedWork OfPiece(SkilledBuilding maker, ItemObject product) => EntityKinds.Of(product.id) == ItemTypeE.UNIT
        ? new(maker.OrderSeconds(product.build_time), product.build_time, product.price_r)
        : new(maker.OrderSeconds(product.build_time), 1, maker.RubiesAPiece(product.price_r));

    public int RubiesToFinish(int secondsLeft) => BuildingRules.RubiesToFinish(secondsLeft, PricedSeconds, WholePrice);
}
