using messages;
using Velmor.Engine;
using Zurazar;

namespace Velmor.LaneFight;

/// <summary>What the server counts of lane fights: the requests for all counters have the same form.</summary>
internal static class LaneCounters
{
    /// <returns>Whether it was counted; null if the server was not reached, which has been logged already.</returns>
    public static async Task<bool?> Count(RPCMessageID what, ulong points)
    {
        var reply = await MessageClient.Ask<IncrementBattlePointsRequestT, IncrementBattlePointsResponseT>(
            what, new() { Authorization = MessageClient.Authorization, Points = points });
        if (reply is { Result: false })
        {
            Log.Error(what switch
            {
                RPCMessageID.IncrementBattlePointsRequest => "Battle point increment failed",
                RPCMessageID.MonsterAttackWonRequest => "Monster attack increment failed",
                RPCMessageID.ShipAttackWonRequest => "Ship Attack increment failed",
                _ => $"{what.ToString().Replace("Request", "")} increment failed",
            });
        }
        return reply?.Result;
    }
}
