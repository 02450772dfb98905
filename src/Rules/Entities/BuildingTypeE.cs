/*
 * Names the kinds of building, numbered from NONE at 0 in written order.
 */
namespace Velmor.Rules.Entities;

public enum BuildingTypeE
{
    NONE, ActiveProductionBuilding, PassivProductionBuilding, UnitStorageBuilding, SpiceStorageBuilding,
    GeneralStorage, ResearchBuilding, SpecialBuilding, PassiveSpiceProduceBuilding,
}
