using System.Numerics;
using Velmor.Rules.World;

namespace Velmor.Fight.Defence;

/// <summary>Where on a field each place of a defence lies, before the player's own gate. x runs towards the enemy.</summary>
internal static class DefencePlaces
{
    private const float Front = -5.9f, Second = -7.6f, Third = -9.2f, Fourth = -10.8f, Last = -12.3f;

    private static readonly Dictionary<int, Vector2> s_village = new()
    {
        // The first line bars the way, the files behind it flank the road to the gate.
        [13001] = new(Front, 5),
        [13008] = new(Front, 2.6f),
        [13003] = new(Front, 0),
        [13010] = new(Front, -2.6f),
        [13002] = new(Front, -5),
        [13024] = new(Second, 1.6f),
        [13014] = new(Second, -1.6f),
        [13020] = new(Second, -1.6f),
        [13035] = new(Second, 4),
        [13034] = new(Second, -4),
        [13025] = new(Third, 1.6f),
        [13015] = new(Third, -1.6f),
        [13019] = new(Third, -1.6f),
        [13031] = new(Third, 0),
        [13037] = new(Third, 0),
        [13032] = new(Fourth, 1.6f),
        [13023] = new(Fourth, 1.6f),
        [13004] = new(Fourth, -1.6f),
        [13027] = new(Fourth, -1.6f),
        [13029] = new(Fourth, -1.6f),
        [13033] = new(Last, 1.6f),
        [13005] = new(Last, -1.6f),
        [13028] = new(Last, -1.6f),
        [13049] = new(Fourth, 4.4f),
        [13050] = new(Fourth, -4.4f),
    };

    /// <summary>A deck has room between its hatch, its mast and its cabin.</summary>
    private static readonly Vector2[] s_ship =
    [
        new(-3.5f, 2.6f), new(-3.5f, -2.6f), new(-5.5f, 2.6f), new(-5.5f, -2.6f), new(-8.2f, 2.6f), new(-8.2f, -2.6f), new(-10.4f, 2.6f), new(-10.4f, -2.6f),
        new(-8.8f, 0), new(-10.9f, 0),
    ];

    /// <param name="dock">0 for the village.</param>
    public static IEnumerable<(int Location, Vector2 Place)> Of(int dock) =>
        dock == 0 ? s_village.Select(static place => (place.Key, place.Value)) : Formations.OfShip(dock).Zip(s_ship);
}
