using System.Numerics;

namespace Velmor.Island.Scenery;

/// <summary>Where each building slot lies on the ground: x to the right, y towards the camera. Doors face the camera's left.</summary>
public static class SlotPlaces
{
    public static readonly IReadOnlyDictionary<int, Vector2> All = new Dictionary<int, Vector2>
    {
        // Home, around the square
        [5001] = new(0, -5.9f),
        [5002] = new(6.6f, -5.3f),
        [5003] = new(4.6f, 5.2f),
        [5004] = new(-6.6f, -5.3f),
        [5005] = new(-6.9f, 0.2f),
        [5006] = new(12.5f, 0.7f),
        [5007] = new(11.8f, -4.6f),
        [5008] = new(9.9f, 5.3f),
        [5009] = new(-12.6f, 0.8f),
        [5010] = new(7, 0.1f),
        [5011] = new(-9.6f, 5.4f),

        // Laboratory Hill
        [5012] = new(-28, -6.3f),
        [5013] = new(-22.6f, -6.1f),
        [5014] = new(-27.6f, -11.3f),
        [5015] = new(-22.2f, -11.3f),

        // Spice Meadow
        [5016] = new(-28, 6.6f),
        [5017] = new(-25.4f, 1.8f),
        [5018] = new(-22.6f, 6.6f),

        // Cauldron Coast
        [5019] = new(23, 1.5f),
        [5020] = new(28.2f, 1.7f),
        [5021] = new(23.2f, 6.4f),
        [5030] = new(28.4f, 6.6f),

        // Souffle Summit
        [5022] = new(22.6f, -6.7f),
        [5023] = new(28, -6.8f),
        [5024] = new(25.2f, -11.6f),

        // Pickle Deep
        [5025] = new(-11.8f, -18.4f),
        [5026] = new(-6.2f, -18.6f),

        // Midnight Buffet
        [5027] = new(5.8f, -16.7f),
        [5028] = new(11.3f, -16.7f),
        [5029] = new(6.2f, -21.6f),
        [5031] = new(11.6f, -21.5f),

        // The mines
        [5100] = new(17.2f, 13.7f),
        [5101] = new(22.4f, 13.9f),
        [5102] = new(16.9f, 18.2f),
        [5103] = new(22.1f, 18.4f),
    };

    /// <summary>The slot's place in the scene, at the height of its ground.</summary>
    public static Vector3 Of(int slot)
    {
        var place = All.GetValueOrDefault(slot);
        return new(place.X, IslandMap.HeightAt(place), place.Y);
    }
}
