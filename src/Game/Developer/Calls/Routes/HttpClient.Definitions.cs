namespace Zurazar;

/// <summary>Calls that only the developer screen makes.</summary>
public static partial class HttpClient
{
    public static Task<string?> GetBuildingsMeta() => Get("api/public/buildings/meta");

    public static Task<string?> GetMetaRecipes() => Get("api/public/meta/recipes");

    public static Task<string?> GetMetaTechs() => Get("api/public/meta/techs");

    public static Task<string?> GetMetaFights() => Get("api/public/meta/fights");

    public static Task<string?> GetMetaBuildings() => Get("api/public/meta/buildings");

    public static Task<string?> GetMetaQuests() => Get("api/public/meta/quests");

    // Single definitions, and what belongs to what. The game knows all of them already; these are for looking one up.

    public static Task<string?> GetItem(int pId) => Get($"api/public/items/{pId}");

    public static Task<string?> GetItemTypes() => Get("api/public/item_type");

    public static Task<string?> GetItemRecipes(int pId) => Get($"api/public/recipes/item/{pId}");

    public static Task<string?> GetItemBuildings(int pId) => Get($"api/public/buildings/item/{pId}");

    public static Task<string?> GetBuildingRecipes(int pId) => Get($"api/public/recipes/building/{pId}");

    public static Task<string?> GetBuildingItems(int pId) => Get($"api/public/items/building/{pId}");

    public static Task<string?> GetMetaBuilding(int pId) => Get($"api/public/meta/building/{pId}");

    public static Task<string?> GetMetaQuest(int pId) => Get($"api/public/meta/quests/{pId}");

    public static Task<string?> GetMetaRecipe(int pId) => Get($"api/public/meta/recipe/{pId}");

    public static Task<string?> GetMetaTech(int pId) => Get($"api/public/meta/tech/{pId}");

    public static Task<string?> GetMetaSettings(int pId) => Get($"api/public/meta_single/settings?id={pId}");

    public static Task<string?> GetPrizeList() => Get("api/public/prize/list");

    public static Task<string?> SlotBuildings(int pId) => Get($"api/public/slots/{pId}");

    // For a server that keeps its definitions in a database; ours reads files and refuses.

    public static Task<string?> InsertMeta(string pType, int pId, string pName, string pMeta)
        => Post("api/admin/insert_meta", new { type = pType, id = pId, name = pName, meta = pMeta });

    public static Task<string?> InsertItemType(string pType) => Post("api/admin/insert_item_type", new { item_type = pType });

    public static Task<string?> InsertRelation(string pTable, int pBuilding_id, int pRecipe_id)
        => Post("api/admin/insert_relation", new { table = pTable, building_id = pBuilding_id, recipe_id = pRecipe_id });

    public static Task<string?> PvpResult(string pResult) => Post("api/admin/pvp_result", new { result = pResult });
}
