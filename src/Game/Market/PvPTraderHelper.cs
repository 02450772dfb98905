using Velmor.Engine;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Records;

namespace Zurazar;

/// <summary>
/// Answers of the server about stalls and guards, as records. Nothing comes back when it refused or did not answer.
/// </summary>
public static class PvPTraderHelper
{
    /// <summary>The stall with what is offered there.</summary>
    public static Task<UserShopListingsResponse?> GetUserShopListings() => Read<UserShopListingsResponse>(HttpClient.GetUserShopListings());

    /// <summary>Who guards the village, place by place.</summary>
    public static Task<UnitSlot[]?> VillageUnitSlotStorage() => Read<UnitSlot[]>(HttpClient.VillageUnitSlotStorage());

    /// <summary>Who guards the ship of a dock.</summary>
    public static Task<UnitSlot[]?> ShipUnitSlotStorage(int pDockId) => Read<UnitSlot[]>(HttpClient.ShipUnitSlotStorage(pDockId));

    /// <summary>Empties a place of the village.</summary>
    public static Task<UnitSlot?> UnitSlotRemoveItems(int pLocation) => Read<UnitSlot>(HttpClient.UnitSlotRemoveItems(pLocation));

    public static async Task<T?> Read<T>(Task<string?> request) where T : class
    {
        string? answer = await request;
        if (!answer.IsRefusal())
            return GameJson.Read<T>(answer);
        Log.Warning($"No {typeof(T).Name}: {answer ?? "no answer"}");
        return null;
    }
}
