using Velmor.Engine;
using Velmor.Model;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.World;

/// <summary>When pirates lie before the village. The server keeps their calendar; this device remembers which visit it has seen.</summary>
public static class PirateSchedule
{
    private const string SeenKey = "PirateArrivesOn";

    public static int NextArrivalTimestamp => Visit.arrives;

    public static int FinishTimeStamp => Visit.leaves;

    /// <summary>Seconds until they leave.</summary>
    public static int SecondsLeft => Math.Max(0, Visit.leaves - GameTime.GetEpochSeconds());

    /// <summary>They have arrived, and are still here unless <see cref="CheckIfPirateResultPending"/> says otherwise.</summary>
    public static bool CheckIfPiratePending() => Visit.arrives >= 0 && Visit.arrives < GameTime.GetEpochSeconds();

    /// <summary>Their time is over; the server knows what they took.</summary>
    public static bool CheckIfPirateResultPending() => Visit.leaves >= 0 && Visit.leaves < GameTime.GetEpochSeconds();

    /// <summary>For a developer who cannot wait: the times count from now.</summary>
    public static async Task SchedulePirateTimeOffset(int secondsToArrival, int secondsToDeparture)
    {
        await HttpClient.SchedulePirates(secondsToArrival, secondsToDeparture);
        await PlayerData.SyncEntitesWithServerData(nameof(SchedulePirateTimeOffset));
    }

    private static PirateVisit Visit => LoadBulkUserDataNew.bulkData?.pirates ?? new();

    /// <returns>Whether this visit is new to this device.</returns>
    public static bool NoteVisit()
    {
        if (StoredSettings.GetInt(SeenKey) == Visit.arrives)
            return false;
        StoredSettings.Set(SeenKey, Visit.arrives);
        return true;
    }
}
