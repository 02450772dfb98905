using Velmor.Rules.Entities;

namespace Velmor.Server.Domain;

/// <summary>The places that hold the village's guards, and the one that holds the player's avatar.</summary>
public static class Defence
{
    public const int AvatarLocation = 13100;

    private const int FirstPlace = 13001;
    private const int LastPlace = 13050;

    /// <summary>Icons up to here are everybody's; the others must be owned.</summary>
    private const int LastFreeIcon = 3508;

    /// <summary>The ten places on the ship of a dock.</summary>
    public static IEnumerable<int> PlacesOnShip(int dock) => Enumerable.Range(FirstPlace + 100 * dock, 10);

    /// <summary>The last two places of each formation take a spell, the others a unit.</summary>
    public static bool IsForSpells(int location) =>
        location is 13049 or 13050 || (location > AvatarLocation && location % 100 is 9 or 10);

    public static void Place(Turn turn, int location, int item, int amount)
    {
        if (amount < 1)
            throw new Refusal("nothing to place");
        if (turn.Player.Guards.GetValueOrDefault(location) is { Amount: > 0 })
            throw new Refusal($"{location} is taken");

        if (location == AvatarLocation)
        {
            if (amount != 1 || EntityKinds.Of(item) != ItemTypeE.ICON || (item > LastFreeIcon && turn.Amount(item) < 1))
                throw new Refusal($"{item} is no avatar of this player");
        }
        else
        {
            if (!IsPlace(turn, location) || EntityKinds.Of(item) != (IsForSpells(location) ? ItemTypeE.SPELL : ItemTypeE.UNIT))
                throw new Refusal($"{item} cannot stand on {location}");
            turn.Take(item, amount);
        }
        turn.Player.Guards[location] = new Guard(item, amount);
    }

    /// <summary>Empties a place; the guard returns to the garrison.</summary>
    public static Guard Clear(Turn turn, int location)
    {
        if (turn.Player.Guards.GetValueOrDefault(location) is { Amount: > 0 } placed && location != AvatarLocation)
            turn.Grant(placed.Item, placed.Amount);
        return turn.Player.Guards[location] = new Guard(0, 0);
    }

    /// <summary>Sends some of the guards at a place back to the garrison.</summary>
    public static void Remove(Turn turn, int location, int item, int amount)
    {
        var placed = turn.Player.Guards.GetValueOrDefault(location);
        if (location == AvatarLocation || placed is null || placed.Item != item || amount < 1 || amount > placed.Amount)
            throw new Refusal($"{amount} of {item} do not stand on {location}");
        turn.Grant(item, amount);
        turn.Player.Guards[location] = amount < placed.Amount ? placed with { Amount = placed.Amount - amount } : new Guard(0, 0);
    }

    private static bool IsPlace(Turn turn, int location) => location is >= FirstPlace and <= LastPlace
        || turn.Player.Ships.Keys.Any(dock => PlacesOnShip(dock).Contains(location));
}
