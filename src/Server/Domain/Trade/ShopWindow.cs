using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;

namespace Velmor.Server.Domain;

/// <summary>The shop on the island: packs that are sold once, gold for rubies, and presents for watching films.</summary>
public static class ShopWindow
{
    public static IEnumerable<ShopOfferState> Show(Turn turn) =>
        turn.Content.ShopOffers.Values.Where(offer => IsOpen(turn, offer)).Select(offer => new ShopOfferState
        {
            offer = offer.At(HallOf(turn)),
            sold = IsPack(offer) && turn.Amount(offer.id) > 0,
            ready = turn.Player.NextFilms.GetValueOrDefault(offer.id),
        });

    public static void Take(Turn turn, int id)
    {
        var offer = turn.Content.ShopOffers.GetValueOrDefault(id) ?? throw new Refusal($"the shop has no {id}");
        if (!IsOpen(turn, offer))
            throw new Refusal($"offer {id} comes after quest {offer.after}");
        if (IsPack(offer) && turn.Amount(id) > 0)
            throw new Refusal($"pack {id} is sold once");
        if (turn.Now < turn.Player.NextFilms.GetValueOrDefault(id))
            throw new Refusal($"film {id} was watched just now");
        if (offer.film.Length > 0 && !Films.HasRun(turn))
            throw new Refusal("nobody watches two films at a time");
        turn.Take(EntityIds.Rubies, offer.rubies);
        if (IsPack(offer))
            turn.Grant(id, 1);
        if (offer.pause > 0)
            turn.Player.NextFilms[id] = turn.Now + offer.pause;
        // What was paid for is never lost to a full store.
        foreach (var item in offer.At(HallOf(turn)).items)
            turn.Grant(item.id, item.amount);
    }

    private static bool IsOpen(Turn turn, ShopOffer offer) => offer.after == 0 || Quests.IsCollected(turn, offer.after);

    private static int HallOf(Turn turn) => turn.FinishedLevels(BuildingIds.Headquarters);

    private static bool IsPack(ShopOffer offer) => EntityKinds.Of(offer.id) == ItemTypeE.TOKEN;
}
