using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Village;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>A building that can be built on a free slot: what the build menu shows of it.</summary>
public sealed class ConstructionOffer(BuildingSlot slot, Building_Config definition)
{
    public BuildingSlot Slot { get; } = slot;
    public int Id => definition.id;
    public string Name => EntityNames.Of(Id);
    public Cost[] Price { get; } = Cost.Of(definition.level_price, 0);
    public int Seconds => (int)definition.level_time.ElementAtOrDefault(0);

    /// <summary>Why it cannot be built now, or nothing.</summary>
    public Refusal? Refusal =>
        BuildingsController.thereIsBuilding ? RunningWork.Blocks(WorkKind.Construction, "cant_build_2")
        : Price.FirstOrDefault(cost => !cost.IsMet) is { } cost ? cost.Refuse("cant_build_1")
        : null;

    /// <summary>The buildings whose requirements are met, in the slot's order.</summary>
    public static ConstructionOffer[] For(BuildingSlot slot) =>
    [
        .. slot.AllowedBuildings.Select(BuildingDataHelper.GetBuildingDataByID).OfType<Building_Config>()
            .Where(building => Requirement.Of(building, 0).All(need => need.IsMet))
            .Select(building => new ConstructionOffer(slot, building)),
    ];
}
