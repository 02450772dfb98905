using Velmor.Rules;

namespace Zurazar;

/// <summary>Calls that only the developer screen makes.</summary>
public static partial class HttpClient
{
    public static Task<string?> RefreshShip(int pSlot_id) => PostShip("refresh", pSlot_id);

    public static Task<string?> GetShipStorage(int pSlot_id) => PostShip("storage", pSlot_id);

    public static Task<string?> GetShip(int pShip_id) => Get("api/village/ship/storage");
}
