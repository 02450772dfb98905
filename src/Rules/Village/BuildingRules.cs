using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;

namespace Velmor.Rules.Village;

/// <summary>The figures of building work that the server decides by and the client shows.</summary>
public static class BuildingRules
{
    public const int DemolitionRubies = 30;

    private const int CollectedPieceXp = 8, CollectedUnitXp = 25, TrainedUnitXp = 8;

    /// <summary>A lab's tech has one level; research reads this entry of its lists.</summary>
    public const int ResearchLevel = 1;

    /// <summary>Whether a building works by itself, one piece after another.</summary>
    public static bool IsPassive(this Building_Config building) =>
        (BuildingTypeE)building.type is BuildingTypeE.PassivProductionBuilding or BuildingTypeE.PassiveSpiceProduceBuilding;

    /// <summary>
    /// Whether the player knows how a building makes something: any pair of spices may be tried, and the barracks always know
    /// how super troops are made; elsewhere a recipe must be known.
    /// </summary>
    /// <param name="isSuper">The product is a super unit.</param>
    public static bool IsKnown(IHoldings held, int building, int recipe, bool isSuper) =>
        building == BuildingIds.SpellKitchen || isSuper || held.Amount(recipe) > 0;

    /// <summary>
    /// Whether the spell kitchen lets anybody in: once its spices are being looked for underground, or for whoever has some of both.
    /// </summary>
    /// <param name="isOnTheWay">The quest for the spices has begun, or is over.</param>
    public static bool IsKitchenOpen(IHoldings held, bool isOnTheWay) =>
        isOnTheWay || held.Amount(EntityIds.DrowsyDill) > 0 && held.Amount(EntityIds.HoneySaffron) > 0;

    /// <summary>What a building offers; for a lab, techs.</summary>
    public static IEnumerable<int> Offers(this Building_Config building) =>
        building.recipe.Select(offer => offer.id).TakeWhile(id => id != 0);

    /// <summary>How many pieces a building that works by itself has ready.</summary>
    public static int ReadyPieces(int secondsAtWork, int secondsAPiece, float speed, int capacity) =>
        (int)Math.Clamp(Math.Floor(secondsAtWork * (double)speed / Math.Max(1, secondsAPiece)), 0, capacity);

    /// <summary>The experience that bringing in ordered goods is worth; a unit's training counts, too.</summary>
    public static int CollectionXp(int item, int amount) =>
        amount * (EntityKinds.Of(item) == ItemTypeE.UNIT ? CollectedUnitXp + TrainedUnitXp : CollectedPieceXp);

    /// <summary>What it costs to finish running work at once: never more than the whole price, whatever a wrong clock says.</summary>
    public static int RubiesToFinish(int secondsLeft, float duration, int wholePrice) =>
        secondsLeft <= 0 || duration <= 0 ? 0 : Math.Max(0, (int)MathF.Ceiling(Math.Min(1, secondsLeft / duration) * wholePrice));
}
