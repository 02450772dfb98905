using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;

namespace Velmor.Island.Scenery;

/// <summary>An islet beside the home island; clouds hide it until the player has opened it.</summary>
/// <param name="Key">The item that lets the player fight for it; 0 for the mines, which no key opens.</param>
public sealed record IslandArea(string Name, int Key, LandShape Land)
{
    public Rgb Grass { get; init; } = 0x7DBA42;

    public Nature.TreeKind[] Trees { get; init; } = [Nature.TreeKind.Round];

    /// <summary>What stands on a pedestal in its middle.</summary>
    public Action<MeshBuilder> Landmark { get; init; } = _ => { };

    /// <summary>Where its roads meet.</summary>
    public Vector2 Hub => Land.Centre;

    public IEnumerable<int> Slots => SlotPlaces.All.Where(slot => Land.Contains(slot.Value)).Select(slot => slot.Key);

    /// <summary>Both ends of the bridge that leads here.</summary>
    public (Vector2 From, Vector2 To) Bridge
    {
        get
        {
            // Seen from the home island's middle, flattened as the island itself is.
            var home = IslandMap.Meadow;
            var away = Land.Centre - home.Centre;
            var from = home.Edge(MathF.Atan2(away.Y, away.X), -0.25f);
            var back = from - Land.Centre;
            return (from, Land.Edge(MathF.Atan2(back.Y, back.X), -0.25f));
        }
    }
}
