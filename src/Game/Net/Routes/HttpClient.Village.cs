using Velmor.Model;

namespace Zurazar;

/// <summary>The player's village as a whole.</summary>
public static partial class HttpClient
{
    /// <summary>The record from which the whole player state is rebuilt.</summary>
    public static Task<string?> Bulk2() => Post("api/bulk2", new { village_id = PlayerData.PlayerBaseID });

    public static Task<string?> GetVillages() => Get("api/villages");

    public static Task<string?> GetVillage(int pId) => Get($"api/village/{pId}");

    public static Task<string?> CreateVillage() => Post("api/villages/create", new { action = "create", name = "Zona 1", id = 0 });

    public static Task<string?> DeleteVillage()
        => Delete("api/villages/delete", new { action = "delete", id = PlayerData.PlayerBaseID });

    public static Task<string?> ResetVillage()
        => Post("api/village/reset", new { action = "reset", id = PlayerData.PlayerBaseID });

    public static Task<string?> ResetUser() => Post("api/user/reset", new { });
}
