using Velmor.Engine.Scenes;
using Velmor.Model;

namespace Velmor.Island;

/// <summary>A place that a building can stand on; the building is a child of its node.</summary>
public sealed class BuildingSlot(int location) : Component
{
    public int locationID { get; } = location;

    /// <summary>In the order in which the build menu shows them.</summary>
    public IReadOnlyList<int> AllowedBuildings => Vars.MetaSlotsD.GetValueOrDefault(locationID, []);

    public Building? Building { get; internal set; }

    public bool hasBuilding => Building is not null;

    /// <summary>The player may build here.</summary>
    public bool IsUnlocked => PlayerData.GetValueForID(locationID) > 0;
}
