using Velmor.Analytics;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Market;

/// <summary>Where offers of the shop are taken, wherever they are made: for rubies, or after a short film.</summary>
internal static class Till
{
    private static readonly HashSet<int> s_taking = [];

    static Till() => GameLoop.OnReset(s_taking.Clear);

    /// <param name="taken">Shows the player what is theirs now.</param>
    public static async Task Take(ShopOfferState state, Action taken)
    {
        var offer = state.offer;
        if (Refusal.UnlessRubies(offer.rubies) is { } refusal)
        {
            Refusal.Raise(refusal);
            return;
        }
        if (!s_taking.Add(offer.id))
            return;
        try
        {
            if (offer.film.Length > 0 && !await GameAdverts.Watch(offer.film))
                return;
            if ((await HttpClient.TakeShopOffer(offer.id)).IsRefusal())
            {
                Refusal.Raise(Refusal.Server);
                return;
            }
        }
        finally
        {
            s_taking.Remove(offer.id);
        }
        (state.sold, state.ready) = (EntityKinds.Of(offer.id) == ItemTypeE.TOKEN, GameTime.GetEpochSeconds() + offer.pause);
        AudioContorller.PlayRubiesBuySound();
        taken();
        if (offer.film.Length > 0)
            AppsFlyerCustomEvents.instance.VideoWatchedEvent(offer.film);
        await PlayerData.SyncEntitesWithServerData("shop");
    }
}
