using Velmor.Model;

namespace Zurazar;

/// <summary>Calls that only the developer screen makes.</summary>
public static partial class HttpClient
{
    /// <summary>Villages have no levels of their own here; the server refuses.</summary>
    public static Task<string?> UpgradeVillage(int pId) => Post("api/villages/upgrade", new { action = "upgrade", id = pId });

    /// <summary>A village follows from what its player does; the server refuses one that is handed in.</summary>
    public static Task<string?> VillageOverwrite(string pMap, string pSlots)
        => Post("api/village/overwrite", new { action = "overwrite", id = PlayerData.PlayerBaseID, map = pMap, slots = pSlots });
}
