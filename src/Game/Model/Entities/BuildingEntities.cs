using Velmor.Rules.Entities;

namespace Zurazar;

/// <summary>A building kind that the player has built; the amount is its highest level.</summary>
public abstract class BuildingEntity(int id, int level = 0) : GameEntity(id, level)
{
    /// <summary>The entity for a building of a type, or nothing when such a building cannot be held.</summary>
    public static BuildingEntity? Create(BuildingTypeE type, int id, int level) => type switch
    {
        BuildingTypeE.ActiveProductionBuilding => new ActiveProductionBuilding(id, level),
        BuildingTypeE.PassivProductionBuilding => new PassivProductionBuilding(id, level),
        BuildingTypeE.UnitStorageBuilding => new UnitStorageBuilding(id, level),
        BuildingTypeE.SpiceStorageBuilding => new SpiceStorageBuilding(id, level),
        BuildingTypeE.ResearchBuilding => new ResearchBuilding(id, level),
        BuildingTypeE.SpecialBuilding => new SpecialBuilding(id, level),
        BuildingTypeE.PassiveSpiceProduceBuilding => new PassiveSpiceProduceBuilding(id, level),
        _ => null,
    };
}

public class ActiveProductionBuilding(int id, int level = 0) : BuildingEntity(id, level);

public class PassivProductionBuilding(int id, int level = 0) : BuildingEntity(id, level);

public class UnitStorageBuilding(int id, int level = 0) : BuildingEntity(id, level);

public class SpiceStorageBuilding(int id, int level = 0) : BuildingEntity(id, level);

public class ResearchBuilding(int id, int level = 0) : BuildingEntity(id, level);

public class SpecialBuilding(int id, int level = 0) : BuildingEntity(id, level);

public class PassiveSpiceProduceBuilding(int id, int level = 0) : BuildingEntity(id, level);
