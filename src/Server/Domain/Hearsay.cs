using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Rules.Village;

namespace Velmor.Server.Domain;

/// <summary>
/// What a client says that its player has done. Only the client can see what somebody has looked at, and that is believed;
/// whatever the server can know by itself has to be so.
/// </summary>
public static class Hearsay
{
    private const int Samuel = 3301, Mike = 3302, Karlos = 3303, MapIsland = 3306, MapMonster = 3308, MapShip = 3311, OwnShip = 3312, OwnName = 3313, Balloon = 3315;
    private const int FirstPack = 3316, LastPack = 3318, FirstStar = 3376, LastStar = 3381, PiratesFought = 3398, PiratesCome = 3399, FirstHarvest = 3400, SecondMill = 3401;
    private const int Mill = 1006, MikesOpener = 10037, HarbourOpener = 10091;

    /// <summary>Refuses a token for something that has not happened.</summary>
    public static void CheckToken(Turn turn, int token)
    {
        if (turn.Amount(token) == 0 && !Happened(turn, token))
            throw new Refusal($"{token} stands for something that has not happened");
    }

    /// <summary>Refuses plots of an area whose fights are not all won.</summary>
    public static void CheckSlots(Turn turn, IEnumerable<int> slots)
    {
        foreach (int slot in slots.Where(slot => !turn.Player.Slots.Contains(slot)))
        {
            int area = Areas.Plots.FirstOrDefault(area => area.Value.Contains(slot)).Key;
            if (area == 0 || turn.Content.Fights.Values.Any(fight => fight.fight_requirements.island_key == area && turn.Amount(fight.id) < 1))
                throw new Refusal($"the way to plot {slot} is not free");
        }
    }

    private static bool Happened(Turn turn, int token) => token switch
    {
        // The server hands these out itself.
        Samuel or Karlos or PiratesCome or (>= FirstPack and <= LastPack) => false,
        Mike => IsCollected(turn, MikesOpener),
        OwnShip => IsCollected(turn, HarbourOpener),
        OwnName => turn.Player.Name.Length > 0,
        Balloon => turn.Player.NextBalloon > 0,
        PiratesFought => turn.Amount(CounterIds.Fights) > 0,
        MapShip => turn.Amount(CounterIds.ShipsBeaten) > 0,
        MapIsland or MapMonster or (>= FirstStar and <= LastStar) => turn.Amount(CounterIds.MonstersBeaten) > 0,
        SecondMill => turn.Player.Buildings.Values.Count(building => building.Id == Mill) > 1,
        FirstHarvest => true,
        // First pieces are noted when they are made.
        _ => ProductTokens.ProductOf(token) == token,
    };

    private static bool IsCollected(Turn turn, int quest) => turn.Player.Quests.GetValueOrDefault(quest) is { Collected: true };
}
