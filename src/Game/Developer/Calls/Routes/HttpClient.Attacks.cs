using Velmor.Model;

namespace Zurazar;

/// <summary>Calls that only the developer screen makes.</summary>
public static partial class HttpClient
{
    /// <summary>The answer's key belongs into the report of this fight.</summary>
    public static Task<string?> AttackVillageStart(int pVillageId)
        => Post("api/pvp/village/attack_start", new
        {
            action = "attack",
            attacker_village_id = PlayerData.PlayerBaseID,
            target_village_id = pVillageId,
            fight_id = 1,
            fight_type_id = 1,
        });

    /// <summary>The three lists are JSON texts and stand in the body as that JSON.</summary>
    public static Task<string?> AttackVillageResult(
        int pVillageId, bool pTargetDefeated, string pKey, string pAttackUnits, string pKilledUnits, string pLoot)
        => CallMethod("api/pvp/village/attack_result", CustomSerializeA(new
        {
            action = "result",
            attacker_village_id = PlayerData.PlayerBaseID,
            target_village_id = pVillageId,
            target_defeated = pTargetDefeated,
            key = pKey,
            attacker_units = pAttackUnits,
            killed_units = pKilledUnits,
            loot = pLoot,
        }), MethotType.POST);

    public static Task<string?> AttackShipStart(int pShipId)
        => Post("api/pvp/ship/attack_start",
            new { action = "attack", attacker_village_id = PlayerData.PlayerBaseID, ship_id = pShipId });

    /// <summary>Unlike a village's, a ship's report carries its lists as texts.</summary>
    public static Task<string?> AttackShipResult(
        int pShipId, bool pTargetDefeated, string pKey, string pAttackerUnits, string pKilledUnits)
        => Post("api/pvp/ship/attack_result", new
        {
            action = "result",
            attacker_village_id = PlayerData.PlayerBaseID,
            ship_id = pShipId,
            target_defeated = pTargetDefeated,
            key = pKey,
            attacker_units = pAttackerUnits,
            killed_units = pKilledUnits,
        });

    /// <summary>Announces a fight against the computer, which needs nobody's leave.</summary>
    public static Task<string?> AttackBotStart(int fightId, int fightTypeId, string action)
        => Post("api/pvp/bot/attack_start", new { fight_id = fightId, fight_type_id = fightTypeId, action });

    /// <summary>What the last raid took from the village.</summary>
    public static Task<string?> VillageRaidResult()
        => Post("api/pvp/village/raid_result", new { action = "loot", village_id = PlayerData.PlayerBaseID });

    public static Task<string?> ScoutVillage(int pTarget_village_id)
        => Post("api/pvp/village/scout",
            new { action = "scout", attacker_village_id = PlayerData.PlayerBaseID, target_village_id = pTarget_village_id });

    public static Task<string?> ScoutShip(int pShip_id)
        => Post("api/pvp/ship/scout", new { action = "scout", attacker_village_id = PlayerData.PlayerBaseID, ship_id = pShip_id });

    public static Task<string?> ShipMap(int pMin_level, int pMax_level, int pTimestamp, int pLimit, int pOffset)
        => Post("api/pvp/ship/map", new
        {
            action = "ship map",
            min_level = pMin_level,
            max_level = pMax_level,
            timestamp = pTimestamp,
            limit = pLimit,
            offset = pOffset,
        });

    public static Task<string?> VillageMap(int pMin_level, int pMax_level, int pLimit, int pOffset, int pTimestamp)
        => Post("api/pvp/village/map", new
        {
            action = "village map",
            min_level = pMin_level,
            max_level = pMax_level,
            limit = pLimit,
            offset = pOffset,
            timestamp = pTimestamp,
        });
}
