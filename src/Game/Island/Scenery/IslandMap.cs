using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;

namespace Velmor.Island.Scenery;

/// <summary>Something built: its place, its turn and the ground that it needs.</summary>
public sealed record BuildingPlace(string Name, Action<MeshBuilder> Build, Vector2 Place, Vector2 Size, float Turn = IslandMap.TownTurn);

/// <summary>Where everything on the home island lies. x runs to the right, y of a <see cref="Vector2"/> towards the camera.</summary>
public static class IslandMap
{
    /// <summary>All buildings turn a little away from the camera, so that two walls and the roof show.</summary>
    public const float TownTurn = -32;

    public const float Size = 46;

    public static readonly LandShape Beach = new(new(0, 0.4f), new(14.9f, 10.4f), 0.20f, 3) { Waves = [0.03f, 0.035f, 0.02f, 0.018f, 0.012f] };
    public static readonly LandShape Meadow = new(new(0, -0.5f), new(13.4f, 8.6f), 0.95f, 3) { Waves = [0.025f, 0.03f, 0.018f, 0.016f, 0.012f] };
    public static readonly LandShape Terrace = new(new(-0.4f, -5.6f), new(5.2f, 3.3f), 2.0f, 8);

    public static readonly LandShape[] Islets =
    [
        new(new(17.0f, -11.5f), new(6, 4), 0.8f, 5) { Waves = [0.05f, 0.04f] },
        new(new(-17.0f, -11.0f), new(6, 4.2f), 0.8f, 11) { Waves = [0.05f, 0.04f] },
    ];

    public static readonly Vector2 Square = new(0.6f, 1.1f);

    public static readonly Vector2 LighthouseRock = new(-14.6f, 7.6f);

    public static readonly BuildingPlace[] Town =
    [
        new("Town hall", m => m.TownHall(), new(-0.4f, -5.9f), new(5.8f, 4.6f), TownTurn * 0.62f),
        new("Bank", m => m.Bank(), new(6.3f, -4.3f), new(4.2f, 4.2f)),
        new("Observatory", m => m.Observatory(), new(-8.0f, -5.0f), new(3.4f, 3.2f)),
        new("Barracks", m => m.Barracks(), new(-8.4f, 0.3f), new(5.0f, 4.2f)),
        new("Farm", m => m.Farm(), new(9.6f, 1.2f), new(4.6f, 3.4f)),
        new("Mill", m => m.Mill(), new(10.6f, -3.3f), new(3, 3)),
        new("Storehouse", m => m.Storehouse(), new(2.6f, 5.1f), new(4.6f, 3.8f)),
        new("Plot", m => m.BuildingPlot(), new(5.2f, 0.6f), new(3.3f, 2.9f)),
        new("Orange house", m => m.House(0xE87A4A), new(-3.4f, 5.0f), new(2.5f, 2.2f)),
        new("Blue house", m => m.House(0x3E9CD0, gableInFront: true), new(-6.1f, 4.9f), new(2.5f, 2.2f), TownTurn + 12),
        new("Red house", m => m.House(0xD85A5A), new(-3.9f, -1.9f), new(2.5f, 2.2f), TownTurn - 6),
    ];

    public static readonly (Vector2 From, Vector2 To)[] Roads =
    [
        (Square, new(0.75f, -2.2f)), (Square, new(-8.0f, 2.8f)), (Square, new(5.4f, -1.9f)), (new(5.4f, -1.9f), new(11.6f, -1.2f)), (Square, new(5.0f, 8.0f)),
        (new(-8.0f, 2.8f), new(-11.0f, -2.4f)), (new(-4.9f, 2.0f), new(-5.4f, 6.9f)), (new(-5.2f, 0), new(-8.2f, -2.6f)), (new(-3, 1.6f), new(-5.2f, 0)),
    ];

    public static readonly (Vector2 Centre, Vector2 Size, Props.Crop Crop)[] Fields =
    [
        (new(7.6f, 4.3f), new(3.0f, 2.2f), Props.Crop.Wheat), (new(10.6f, 4.0f), new(2.2f, 2.0f), Props.Crop.Cabbage),
    ];

    public static float HeightAt(Vector2 place) => Terrace.Contains(place) ? Terrace.Height : Meadow.Contains(place) ? Meadow.Height : Beach.Height;

    /// <summary>Whether a plant may stand here: on the meadow, this far from everything built.</summary>
    public static bool IsFree(Vector2 place, float distance)
    {
        foreach (var building in Town)
        {
            var away = Vector2.Abs(place - building.Place) - building.Size / 2;
            if (away.X < distance && away.Y < distance)
                return false;
        }
        foreach (var (centre, size, _) in Fields)
        {
            var away = Vector2.Abs(place - centre) - size / 2;
            if (away.X < distance + 0.4f && away.Y < distance + 0.4f)
                return false;
        }
        return Vector2.Distance(place, Square) > 3.3f + distance * 0.3f && !Roads.Any(road => DistanceTo(place, road) < 0.85f + distance * 0.3f);
    }

    private static float DistanceTo(Vector2 place, (Vector2 From, Vector2 To) road)
    {
        var along = road.To - road.From;
        float share = Math.Clamp(Vector2.Dot(place - road.From, along) / along.LengthSquared(), 0, 1);
        return Vector2.Distance(place, road.From + along * share);
    }
}
