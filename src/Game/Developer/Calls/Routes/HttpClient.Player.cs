using Velmor.Model;

namespace Zurazar;

/// <summary>Calls that only the developer screen makes.</summary>
public static partial class HttpClient
{
    public static Task<string?> GetUserCounters() => Get("api/user/counters");

    public static Task<string?> GetUserFight() => Get("api/user/fight");

    public static Task<string?> UserSkillLevelUp(int pId) => Post("api/user/skill_levelup", new { action = "level", id = pId });

    public static Task<string?> BuildingApplySkill(int pLocation)
        => Post("api/user/building_apply_skill", new { action = "skill", village_id = PlayerData.PlayerBaseID, location = pLocation });

    public static Task<string?> ShipApplySkill(int pSlot_id)
        => Post("api/user/ship_apply_skill", new { action = "skill", village_id = PlayerData.PlayerBaseID, slot_id = pSlot_id });
}
