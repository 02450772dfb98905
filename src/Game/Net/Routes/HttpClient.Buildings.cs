using Velmor.Model;

namespace Zurazar;

/// <summary>Acting on one building, named by the slot it stands on.</summary>
public static partial class HttpClient
{
    public static Task<string?> CreateBuilding(int pId, int pLocation, bool pUseRubies)
        => Post("api/village/building/create",
            new { action = "create", village_id = PlayerData.PlayerBaseID, location = pLocation, id = pId, rubies = pUseRubies });

    public static Task<string?> UpgradeBuilding(int pId, int pLocation, bool pRubies)
        => Post("api/village/building/upgrade",
            new { action = "upgrade", village_id = PlayerData.PlayerBaseID, location = pLocation, id = pId, rubies = pRubies });

    public static Task<string?> DeleteBuilding(int pLocation, int pId)
        => Delete("api/village/building/delete",
            new { action = "delete", village_id = PlayerData.PlayerBaseID, location = pLocation, id = pId });

    /// <summary>Brings the building up to date and collects what is finished.</summary>
    public static Task<string?> RefreshBuilding(int pLocation, int pId)
        => Post("api/village/building/refresh",
            new { action = "refresh", village_id = PlayerData.PlayerBaseID, location = pLocation, id = pId });

    public static Task<string?> BuildingResearch(int pId, int pLocation)
        => Post("api/village/building/research",
            new { action = "research", village_id = PlayerData.PlayerBaseID, location = pLocation, id = pId });

    public static Task<string?> BuildingSpeedup(int pId, int pLocation)
        => Post("api/village/building/speedup", new { village_id = PlayerData.PlayerBaseID, location = pLocation, id = pId });

    public static Task<string?> RubiesSpeedup(int pLocation, int pMultiplies)
        => Post("api/village/building/rubies",
            new { action = "rubies", village_id = PlayerData.PlayerBaseID, location = pLocation, multiplies = pMultiplies });

    /// <summary>Passive producers make by themselves, the others produce what the player ordered.</summary>
    public static Task<string?> MakeItem(int pId, int pLocation, int pMultiplier, bool pRubies, bool pPassive)
        => Post("api/village/building/make_item", new
        {
            action = pPassive ? "make" : "produce",
            village_id = PlayerData.PlayerBaseID,
            id = pId,
            location = pLocation,
            multiplier = pMultiplier,
            rubies = pRubies,
        });
}
