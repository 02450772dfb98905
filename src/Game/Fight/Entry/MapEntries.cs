using Velmor.World;

namespace Velmor.Fight;

/// <summary>The ways between the world map, fights and the island.</summary>
public static class MapEntries
{
    public static WorldMapWays Ways { get; } = new(GarrisonPanel.Prepare, static () => PreFightCanvas.instance.defaultPanel.FlyHome(), static () => PreFightLoadingPanel.TappedToContinue);
}
