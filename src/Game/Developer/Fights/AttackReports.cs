using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Developer;

/// <summary>Tells the server how an attack on somebody else's village or ship has ended, in the texts that it reads.</summary>
internal static class AttackReports
{
    /// <param name="key">What the server gave out when the attack began.</param>
    /// <param name="spent">Units and spells of the attacker.</param>
    /// <param name="killed">Defenders, each at his place.</param>
    /// <returns>The server's answer.</returns>
    public static Task<string?> AttackShipResult(int ship, bool isDefeated, string key, IEnumerable<GameEntity> spent, IEnumerable<UnitSlot> killed) =>
        HttpClient.AttackShipResult(ship, isDefeated, key, HttpClient.GameEntityesToString(spent), "{" + string.Join(',', killed.Select(Describe)) + "}");

    public static Task<string?> AttackVillageResult(int village, bool isDefeated, string key,
        IEnumerable<GameEntity> spent, IEnumerable<UnitSlot> killed, IEnumerable<GameEntity> loot) =>
        HttpClient.AttackVillageResult(village, isDefeated, key, HttpClient.GameEntityesToString(spent), Killed(killed), HttpClient.GameEntityesToString(loot));

    /// <summary>A village's report loses a brace after each defender on its way, so each has one to spare.</summary>
    private static string Killed(IEnumerable<UnitSlot> killed) => "{" + string.Join(',', killed.Select(static slot => Describe(slot) + "}")) + "}";

    private static string Describe(UnitSlot slot) => $$$"""
        "{{{slot.slot_id}}}":{"{{{slot.type_id}}}":{"id":{{{slot.type_id}}},"amount":1}}
        """;
}
