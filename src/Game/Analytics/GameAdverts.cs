/*
 * Keeps one advert service, made on first use and dropped at a game reset, and turns its Rewarded
 * and Closed events into a single awaitable answer.
 */
using Velmor.Engine.Scenes;
using Velmor.Engine.Services;
using Velmor.Rules.Daily;

namespace Velmor.Analytics;

/// <summary>The advert service that the whole game shares.</summary>
public static class GameAdverts
{
    private static IAdverts? s_service;

    static GameAdverts() => GameLoop.OnReset(() =>
    {
        (s_service as IDisposable)?.Dispose();
        s_service = null;
    });

    public static IAdverts Service => s_service ??= new LocalAdverts(new Dictionary<string, int>(), FilmRules.Seconds);

    /// <summary>Shows an advert; true when the player has watched it to its end.</summary>
    public static async Task<bool> Watch(string placement)
    {
        var service = Service;
        var ended = new TaskCompletionSource<bool>();
        bool isRewarded = false;
        void Reward(AdvertReward reward) => isRewarded |= reward.Placement == placement;
        // The answer is fixed at closing: a reward counts only if it came before, and events of
        // other placements are ignored.
        void End(string closed)
        {
            if (closed == placement)
                ended.TrySetResult(isRewarded);
        }
        // Subscribed before Show, so that an advert which closes during that call is not missed.
        service.Rewarded += Reward;
        service.Closed += End;
        try
        {
            return service.Show(placement) && await ended.Task;
        }
        finally
        {
            service.Rewarded -= Reward;
            service.Closed -= End;
        }
    }
}
