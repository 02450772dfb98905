using System.Numerics;
using Velmor.Engine.Picking;
using Velmor.Engine.Scenes;
using Velmor.Island.Scenery;

namespace Velmor.Island;

/// <summary>Keeps clouds over an area until one of its slots is the player's; while they lie there, a tap leads to the fight for it.</summary>
internal sealed class AreaLock(AreaClouds clouds, BuildingsController island) : Component
{
    private readonly SphereCollider _tapped = new() { Radius = 4.2f, Centre = new Vector3(0, 1.5f, 0) };
    private BuildingSlot[] _slots = [];

    private bool IsOpen => _slots.Any(static slot => slot.IsUnlocked);

    protected override void OnCreated()
    {
        int[] places = [.. clouds.Area.Slots];
        _slots = [.. island.slots.Where(slot => places.Contains(slot.locationID))];
        Node.Tag = "UnlockIsland";
        Node.Add(_tapped);
        _tapped.Enabled = clouds.Locked = !IsOpen;
    }

    protected override void OnFrame()
    {
        if (!clouds.Locked || !IsOpen)
            return;
        _tapped.Enabled = false;
        Run(clouds.Open());
    }
}
