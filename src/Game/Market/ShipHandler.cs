using Velmor.Engine.Sound;
using Velmor.Model;
using Velmor.Net;
using Velmor.Ui;

namespace Zurazar;

/// <summary>
/// The player's trade ships, as the last record of the server shows them. Whatever is done with one ends with a new
/// record, so goods, gold and hold always agree.
/// </summary>
public static class ShipHandler
{
    /// <summary>The dock of the only ship that the island has a place for.</summary>
    public const int activeShip = 1;

    /// <summary>Nothing as long as the player has no ship.</summary>
    public static MarketShip? Own => LoadBulkUserDataNew.bulkData?.Village.ships.GetValueOrDefault(activeShip) is { } record ? new(record) : null;

    public static Task<bool> CreateShip() => Own is not null ? Task.FromResult(false) : Do(static () => HttpClient.CreateShip(activeShip, 1, pUseRubies: true));

    public static Task<bool> UpgradeShip() => Do(static () => HttpClient.UpgradeShip(activeShip, 1, pRubies: true));

    /// <summary>To the other side: from the village to the market, where it comes with an empty hold, or home.</summary>
    public static Task<bool> SendShip() => Own switch
    {
        { Status: ShipStatus.dockedAtVillage, Sum: > 0 } => Task.FromResult(Refusal.Raise(new("txtPickerUnloadShipTitle"))),
        { IsTravelling: true } => Task.FromResult(false),
        _ => Do(static () => HttpClient.SendShip(activeShip)),
    };

    /// <summary>Brings goods from the village aboard.</summary>
    public static Task<bool> LoadShip(int item, int amount) =>
        Do(() => HttpClient.ShipVillageLoad(activeShip, [new { id = item, price = 0, amount }]), "ship_loaded");

    /// <summary>Brings goods ashore, as many as find room there.</summary>
    public static Task<bool> UnloadShip(int item, int amount) =>
        Do(() => HttpClient.ShipVillageUnload(activeShip, new[] { new { id = item, amount } }), "ship_loaded");

    public static Task<bool> UnloadAll() => Do(static () => HttpClient.ShipVillageUnload(activeShip), "ship_loaded");

    /// <param name="sound">What is heard when it is done.</param>
    /// <returns>False when the server has refused, which the player is told, or still carries out the order before.</returns>
    private static async Task<bool> Do(Func<Task<string?>> request, string? sound = null)
    {
        bool? isDone = null;
        // The next window may offer again what has just been ordered.
        await OneAtATime.Of("ship").Do(async () =>
        {
            isDone = !(await request()).IsRefusal();
            // After a refusal, too: the screen shows something that is no longer so.
            await PlayerData.SyncEntitesWithServerData("ship");
        });
        if (isDone == true && sound is not null)
            GameAudio.Play(sound);
        return isDone == true || isDone == false && Refusal.Raise(Refusal.Server);
    }
}
