namespace Velmor.Server.Domain;

/// <summary>Time passes without the server doing anything; what fell due is made up for before the next action.</summary>
public static class Settlement
{
    /// <returns>Whether anything had fallen due.</returns>
    public static bool Settle(Turn turn)
    {
        bool any = Punctuality.Restore(turn) | Claims.PayForgotten(turn) | Merchants.Settle(turn) | DailyTasks.Settle(turn)
            | Pirates.Settle(turn) | TradeShips.Settle(turn) | Neighbourhood.Settle(turn);
        foreach (var building in turn.Player.Buildings.Values)
        {
            if (building.Status == BuildingStatus.Upgrading && building.Time <= turn.Now)
                Construction.Complete(turn, building);
            else if (building.Status == BuildingStatus.Researching && building.Jobs[0].End <= turn.Now)
                Research.Complete(turn, building);
            else
                continue;
            any = true;
        }
        return any;
    }
}
