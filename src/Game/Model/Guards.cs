using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Records;
using Velmor.Rules.Village;
using Velmor.Rules.World;
using Zurazar;

namespace Velmor.Model;

/// <summary>Who stands guard, in the village and aboard. Only the server knows, and is asked when it matters.</summary>
public static class Guards
{
    /// <param name="dock">Of a ship that is read as well, whether the player's record has it yet or not.</param>
    /// <returns>Who stands where; nothing when the server has not said so.</returns>
    public static async Task<Dictionary<int, int>?> Read(int dock = 0)
    {
        var guards = new Dictionary<int, int>();
        foreach (int each in Docks.Prepend(0).Append(dock).Distinct())
        {
            string? answer = await (each == 0 ? HttpClient.VillageUnitSlotStorage() : HttpClient.ShipUnitSlotStorage(each));
            if (answer.IsRefusal())
                return null;
            foreach (var slot in GameJson.Read<UnitSlot[]>(answer).Where(static slot => slot.Holds > 0))
                guards[each == 0 ? slot.slot_id : slot.sslot_id] = slot.Holds;
        }
        return guards;
    }

    /// <summary>Whether a price takes somebody from his post: the garrison counts its guards, and spends them last.</summary>
    public static async Task<bool> ArePaidWith(IEnumerable<(int Id, int Amount)> price)
    {
        // Most prices leave enough for every post that there is.
        int posts = Formations.AllOfVillage.Count + Docks.Count() * Formations.Places;
        var left = price.Select(static cost => (cost.Id, Left: PlayerData.GetValueForID(cost.Id) - cost.Amount))
            .Where(cost => StoreRules.IsGarrisoned(cost.Id) && cost.Left >= 0 && cost.Left < posts).ToArray();
        return left.Length > 0 && await Read() is { } guards && left.Any(cost => guards.Values.Count(guard => guard == cost.Id) > cost.Left);
    }

    private static IEnumerable<int> Docks => LoadBulkUserDataNew.bulkData?.Village.ships.Keys ?? Enumerable.Empty<int>();
}
