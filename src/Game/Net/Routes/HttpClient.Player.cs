using Velmor.Model;

namespace Zurazar;

/// <summary>Profile, rubies, experience, skills, recipes, fights and tokens.</summary>
public static partial class HttpClient
{
    public static Task<string?> GetUser() => Get("api/user");

    public static Task<string?> GetUnitStats() => Get("api/user/unit_stats");

    public static Task<string?> AddRubies(int pAmount) => Post("api/user/add_rubies", new { action = "rubies", amount = pAmount });

    public static Task<string?> UserAddXP(int pAmount, string? pLastingId = null)
        => Post("api/user/add_xp", new { action = "xp", amount = pAmount }, pLastingId);

    public static Task<string?> UserAddSkill(int pId, int pPoints)
        => Post("api/user/add_skill", new { action = "add", id = pId, points = pPoints });

    public static Task<string?> UserAddSkillPoints(int pId, int pPoints)
        => Post("api/user/add_skill_points", new { action = "add", id = pId, points = pPoints });

    public static Task<string?> UserUpdateName(string? pName) => Post("api/user/update_name", new { name = pName });

    public static Task<string?> InsertRecipe(int pId) => Post("api/user/insert_recipe", new { action = "insert", id = pId });

    /// <summary>The whole fight list as one JSON text; "{}" clears it.</summary>
    public static Task<string?> InsertFight(string pData) => Post("api/user/insert_fight", new { action = "fight", data = pData });

    public static Task<string?> BuyToken(int pId, int pAmount, string? pLastingId = null)
        => Post("api/user/buy_token", new { village_id = PlayerData.PlayerBaseID, id = pId, amount = pAmount }, pLastingId);

    public static Task<string?> BuySpeedup(int pId, int pAmount)
        => Post("api/user/buy_speedup", new { village_id = PlayerData.PlayerBaseID, id = pId, amount = pAmount });

    /// <summary>What the shop has for this player.</summary>
    public static Task<string?> ShopOffers() => Get("api/user/shop");

    /// <summary>Takes an offer of the shop, for its price or after its film.</summary>
    public static Task<string?> TakeShopOffer(int pId) => Post("api/user/shop/take", new { id = pId });
}
