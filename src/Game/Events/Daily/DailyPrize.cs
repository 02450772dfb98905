using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Events;

/// <summary>What a daily event brings: the server pays first, only then is there something to show.</summary>
internal static class DailyPrize
{
    /// <param name="paid">Called before the reward shows, which waits for no window.</param>
    /// <returns>False when the server has not paid.</returns>
    public static async Task<bool> Collect(DailyEvent daily, Action? paid = null)
    {
        if (DailyEventController.instance is not { } controller)
            return false;
        if (!await controller.EndEvent(daily))
        {
            if (daily.Status == DailyEventStatus.AWAITINGCOLLECT)
                Refusal.Raise(Refusal.Server);
            return false;
        }
        List<GameEntity> rewards = [.. daily.Output.items.Select(static item => new GameEntity(item.id, item.amount))];
        if (daily.Output.xp > 0)
            rewards.Add(new(EntityIds.Experience, daily.Output.xp));
        paid?.Invoke();
        UIController.AtHome(home => home.SetNewCards("", rewards, pWait: false));
        return true;
    }
}
