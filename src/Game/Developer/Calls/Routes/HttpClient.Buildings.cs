using Velmor.Model;

namespace Zurazar;

/// <summary>Calls that only the developer screen makes.</summary>
public static partial class HttpClient
{
    public static Task<string?> BuildingCancelItem(int pLocation)
        => Post("api/village/building/cancel_item", new { action = "stop", village_id = PlayerData.PlayerBaseID, location = pLocation });

    public static Task<string?> BuildingStorage(int pLocation)
        => Post("api/village/building/storage",
            new { action = "building storage", village_id = PlayerData.PlayerBaseID, location = pLocation });

    public static Task<string?> GetBuilding(int pBuildingId) => Get($"api/village/{PlayerData.PlayerBaseID}/building/{pBuildingId}");
}
