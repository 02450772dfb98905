using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Rules.World;

namespace Velmor.Server.Domain;

/// <summary>
/// The places that hold the guards of village and ships, and the one that holds the player's avatar. Guards stay in the
/// garrison's count: a place only reserves one of them, so that none can get lost or be there twice.
/// </summary>
public static class Defence
{
    public static void Place(Turn turn, int location, int item, int amount)
    {
        if (amount != 1)
            throw new Refusal("a place holds one");
        if (turn.Player.Guards.GetValueOrDefault(location) is { Amount: > 0 })
            throw new Refusal($"{location} is taken");

        if (location == Formations.AvatarPlace)
        {
            if (EntityKinds.Of(item) != ItemTypeE.ICON || (item > AvatarIds.LastFree && turn.Amount(item) < 1))
                throw new Refusal($"{item} is no avatar of this player");
        }
        else if (!IsPlace(turn, location) || EntityKinds.Of(item) != (Formations.IsForSpells(location) ? ItemTypeE.SPELL : ItemTypeE.UNIT))
        {
            throw new Refusal($"{item} cannot stand on {location}");
        }
        else if (Free(turn, item) < 1)
        {
            throw new Refusal($"no {item} is free");
        }
        turn.Player.Guards[location] = new Guard(item, amount);
    }

    public static void Clear(Turn turn, int location)
    {
        if (turn.Player.Guards.ContainsKey(location))
            turn.Player.Guards[location] = new Guard(0, 0);
    }

    public static void Remove(Turn turn, int location, int item, int amount)
    {
        if (location == Formations.AvatarPlace || turn.Player.Guards.GetValueOrDefault(location) != new Guard(item, amount) || amount < 1)
            throw new Refusal($"{amount} of {item} do not stand on {location}");
        Clear(turn, location);
    }

    /// <summary>How many of a unit or spell stand guard nowhere.</summary>
    public static int Free(Turn turn, int item) => turn.Amount(item) - Posts(turn, item).Count();

    public static int GuardsOfVillage(Turn turn) =>
        turn.Player.Guards.Count(static guard => Formations.IsInVillage(guard.Key) && guard.Value.Amount > 0);

    /// <summary>Whoever spends the last of a kind takes it from its post.</summary>
    public static void StandDown(Turn turn, int item)
    {
        if (!StoreRules.IsGarrisoned(item))
            return;
        foreach (int location in Posts(turn, item).Skip(turn.Amount(item)).ToArray())
            Clear(turn, location);
    }

    private static IEnumerable<int> Posts(Turn turn, int item) => turn.Player.Guards
        .Where(guard => guard.Value.Amount > 0 && guard.Value.Item == item).Select(static guard => guard.Key);

    private static bool IsPlace(Turn turn, int location) => Formations.IsInVillage(location)
        || turn.Player.Ships.Keys.Any(dock => Formations.OfShip(dock).Contains(location));
}
