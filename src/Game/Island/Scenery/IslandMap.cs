using System.Numerics;
using Velmor.Art;
using Velmor.Rules.Entities;
using static Velmor.Art.Nature;

namespace Velmor.Island.Scenery;

/// <summary>Where everything on the home island lies. x runs to the right, y of a <see cref="Vector2"/> towards the camera.</summary>
public static class IslandMap
{
    /// <summary>All buildings turn a little away from the camera, so that two walls and the roof show.</summary>
    public const float TownTurn = -32;

    /// <summary>The square that holds all land, centred on <see cref="Middle"/>.</summary>
    public const float Size = 68;

    public static readonly Vector2 Middle = new(0, -2);

    public static readonly LandShape Beach = new(new(0, 0.6f), new(17.4f, 12.2f), 0.20f, 3) { Waves = [0.02f, 0.025f, 0.018f, 0.016f, 0.012f] };
    public static readonly LandShape Meadow = new(new(0, -0.4f), new(16.1f, 10.5f), 0.95f, 3) { Waves = [0.015f, 0.02f, 0.014f, 0.014f, 0.01f] };
    public static readonly LandShape Terrace = new(new(0, -5.7f), new(3.9f, 3.1f), 1.7f, 8) { Waves = [0.02f, 0.02f] };

    public static readonly IslandArea[] Areas =
    [
        new("Laboratory Hill", AreaIds.LaboratoryHill, Islet(-25.1f, -8.6f, 6.7f, 5.9f, 5))
        {
            Grass = 0x74B56A,
            Trees = [TreeKind.Fir, TreeKind.Round],
            Landmark = m => m.Milk(0x8CF0B0, 0x5CB84A),
        },
        new("Spice Meadow", AreaIds.SpiceMeadow, Islet(-25.3f, 4.9f, 6.6f, 5.5f, 11))
        {
            Grass = 0xA3BE45,
            Trees = [TreeKind.Autumn, TreeKind.Blossom],
            Landmark = m => m.SpiceJar(0xFF8A3A, 0xB8503A),
        },
        new("Cauldron Coast", AreaIds.CauldronCoast, Islet(25.7f, 4.2f, 6.7f, 5.7f, 4))
        {
            Grass = 0x64B08A,
            Trees = [TreeKind.Round, TreeKind.Blossom],
            Landmark = m => m.Pot(0x4A4656),
        },
        new("Souffle Summit", AreaIds.SouffleSummit, Islet(25.3f, -9, 6.7f, 5.6f, 9))
        {
            Grass = 0xC9C069,
            Trees = [TreeKind.Autumn, TreeKind.Round],
            Landmark = m => m.Cream(),
        },
        new("Pickle Deep", AreaIds.PickleDeep, Islet(-9, -18.4f, 6.4f, 3.9f, 14)) { Grass = 0x5FA04A, Trees = [TreeKind.Fir], Landmark = m => m.Pickle() },
        new("Midnight Buffet", AreaIds.MidnightBuffet, Islet(8.7f, -19, 6.7f, 5.6f, 2))
        {
            Grass = 0x6E9BB8,
            Trees = [TreeKind.Blossom, TreeKind.Fir],
            Landmark = m => m.Bowl(0xFFC233, 0x8A6AF0, 0xFFF0A0, crown: true),
        },
        new("The mines", 0, Islet(19.7f, 16, 6.3f, 5.2f, 21)) { Grass = 0xB9A67C, Trees = [TreeKind.Fir], Landmark = m => m.Crystals() },
    ];

    public static readonly Vector2 Square = new(0, 1);

    public static readonly Vector2 LighthouseRock = new(-17.2f, 11.6f);

    /// <summary>Where the four piers begin; they run towards the camera.</summary>
    public static readonly Vector2[] Docks = [new(-4.6f, 11.2f), new(0.2f, 11.6f), new(5, 11.4f), new(9.6f, 10.4f)];

    public static readonly (Vector2 Place, int Roof)[] Houses = [(new(-4.3f, 5.9f), 0x3E9CD0), (new(-12.1f, -4.3f), 0xD85A5A)];

    public static readonly (Vector2 Place, float Turn, int Awning)[] Stalls =
        [(new(-3.2f, -1), 24, 0xE4553B), (new(3.5f, -1.2f), -30, 0x2BB39E), (new(-2.2f, 8.9f), -12, 0xF2913D)];

    /// <summary>The doors to what lies below the island.</summary>
    public static readonly Vector2[] Cellars = [new(-1.45f, 5.2f), new(-13.1f, 4.7f)];

    /// <summary>Main streets; lanes lead from them to each door.</summary>
    public static readonly (Vector2 From, Vector2 To)[] Streets =
    [
        (new(0, -2.7f), Square), (Square, new(0.6f, 10.6f)), (Square, new(-14.6f, 3.3f)), (Square, new(14.6f, 3.4f)),
        (new(0, -2.2f), new(-13.6f, -1.9f)), (new(0, -2.2f), new(13.6f, -1.9f)), (new(0.4f, 7.7f), new(-10.6f, 7.6f)), (new(0.4f, 7.7f), new(10.8f, 7.4f)),
    ];

    /// <summary>Rounds of the villagers along the streets, through one house and out of another.</summary>
    public static readonly WalkPoint[][] Walks =
    [
        [new(Square), new(new(-13.6f, 3.1f), Door.In), new(new(-12.6f, -1.9f), Door.Out), new(new(-1, -2))],
        [new(Square), new(new(13.6f, 3.2f), Door.In), new(new(12.6f, -1.9f), Door.Out), new(new(1, -2))],
        [new(new(0.4f, 7.7f)), new(new(-9.8f, 7.6f), Door.In), new(new(-13.6f, 3.1f), Door.Out), new(Square)],
        [new(new(0.6f, 10.2f)), new(new(0.4f, 7.7f)), new(new(9.8f, 7.4f), Door.In), new(new(13.6f, 3.2f), Door.Out), new(Square)],
    ];

    /// <summary>All ways that are painted on the ground, the streets first.</summary>
    public static readonly (Vector2 From, Vector2 To)[] Roads = [.. Streets, .. Areas.SelectMany(Lanes)];

    public static float HeightAt(Vector2 place)
    {
        if (Terrace.Contains(place))
            return Terrace.Height;
        if (Meadow.Contains(place))
            return Meadow.Height;
        return Areas.FirstOrDefault(area => area.Land.Contains(place))?.Land.Height ?? Beach.Height;
    }

    /// <summary>Whether a plant may stand here: this far from everything built or to be built, and from the roads.</summary>
    public static bool IsFree(Vector2 place, float distance)
    {
        foreach (var (slot, centre) in SlotPlaces.All)
        {
            if (Vector2.Distance(place, centre) < (slot == SlotIds.Headquarters ? 3.2f : 2.35f) + distance)
                return false;
        }
        return !Houses.Any(cottage => Vector2.Distance(place, cottage.Place) < 1.5f + distance)
            && !Stalls.Any(stall => Vector2.Distance(place, stall.Place + new Vector2(0, 0.5f)) < 1.1f + distance)
            && Vector2.Distance(place, Square) > 2.9f + distance * 0.3f
            && !Roads.Any(road => DistanceTo(place, road) < 0.75f + distance * 0.3f);
    }

    private static LandShape Islet(float x, float z, float width, float depth, int seed) =>
        new(new(x, z), new(width, depth), 0.85f, seed) { Waves = [0.03f, 0.025f, 0.02f, 0.012f] };

    private static IEnumerable<(Vector2, Vector2)> Lanes(IslandArea area) =>
        area.Slots.Select(slot => (area.Hub, SlotPlaces.All[slot] + new Vector2(-0.6f, 1))).Append((area.Hub, area.Bridge.To));

    private static float DistanceTo(Vector2 place, (Vector2 From, Vector2 To) road)
    {
        var along = road.To - road.From;
        float share = Math.Clamp(Vector2.Dot(place - road.From, along) / along.LengthSquared(), 0, 1);
        return Vector2.Distance(place, road.From + along * share);
    }
}
