using Velmor.Model;

namespace Zurazar;

/// <summary>Fights against other players: announcing, reporting, scouting, ranking.</summary>
public static partial class HttpClient
{
    public static Task<string?> PvpStart(int pTargetUserId)
        => Post("api/pvp/start", new { target_user_id = pTargetUserId, fight_type_id = 100, action = Vars.actionType.ToString() });

    /// <param name="pTlimit">How many of the best are named.</param>
    /// <param name="pUlimit">How many above and below the player.</param>
    public static Task<string?> GetPvpRank(int pTlimit, int pUlimit) => Get($"api/pvp/rank?tlimit={pTlimit}&ulimit={pUlimit}");

    /// <summary>Holds the pirates before the village until the fight against them is decided.</summary>
    public static Task<string?> EngagePirates() => Post("api/village/pirates/engage", new { village_id = PlayerData.PlayerBaseID });

    /// <summary>Calls pirates; only a developer's server listens.</summary>
    public static Task<string?> SchedulePirates(int pArrival, int pDeparture)
        => Post("api/village/pirates/schedule", new { village_id = PlayerData.PlayerBaseID, arrival = pArrival, departure = pDeparture });
}
