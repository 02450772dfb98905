using Velmor.Rules.World;
using Zurazar;

namespace Velmor.Developer;

/// <summary>The places of guards, ashore and aboard, and the ships themselves.</summary>
internal static class UnitSlotTools
{
    private const string Group = "Guards and ships";
    private const int Ashore = Formations.FirstPlace, Aboard = Formations.FirstPlaceAboard, Dock = 1, Squad = (int)CardTypeE.CookieSquadBody;

    public static void Offer()
    {
        Add("Places ashore", static _ => HttpClient.GetVillageUnitSlots());
        Add("One place ashore", static values => HttpClient.GetVillageUnitSlot(values[0]), ("Place", Ashore));
        Add("Who stands ashore", static _ => HttpClient.VillageUnitSlotStorage());
        Add("Post a guard ashore", static values => HttpClient.UnitSlotAddItem(values[0], values[1], 1), ("Place", Ashore), ("Unit", Squad));
        Add("Call one guard back ashore", static values => HttpClient.UnitSlotRemoveItem(values[0], values[1], 1), ("Place", Ashore), ("Unit", Squad));
        Add("Clear a place ashore", static values => HttpClient.UnitSlotRemoveItems(values[0]), ("Place", Ashore));
        Add("Delete a place ashore", static values => HttpClient.DeleteVillageUnitSlot(values[0]), ("Place", Ashore));
        Add("Places aboard", static values => HttpClient.GetShipUnitSlots(values[0]), ("Dock", Dock));
        Add("One place aboard", static values => HttpClient.GetShipUnitSlot(values[0], values[1]), ("Place", Aboard), ("Dock", Dock));
        Add("Who stands aboard", static values => HttpClient.ShipUnitSlotStorage(values[0]), ("Dock", Dock));
        Add("Post a guard aboard", static values => HttpClient.ShipUnitSlotAddItem(values[0], values[1], values[2], 1),
            ("Dock", Dock), ("Place", Aboard), ("Unit", Squad));
        Add("Call one guard back aboard", static values => HttpClient.ShipUnitSlotRemoveItem(values[0], values[1], values[2], 1),
            ("Dock", Dock), ("Place", Aboard), ("Unit", Squad));
        Add("Clear a place aboard", static values => HttpClient.ShipUnitSlotRemoveItems(values[0], values[1]), ("Dock", Dock), ("Place", Aboard));
        Add("Delete a place aboard", static values => HttpClient.DeleteShipUnitSlot(values[0], values[1]), ("Dock", Dock), ("Place", Aboard));
        Add("Ship", static values => HttpClient.GetShip(values[0]), ("Ship", Dock));
        Add("Refresh a ship", static values => HttpClient.RefreshShip(values[0]), ("Dock", Dock));
        Add("Send a ship", static values => HttpClient.SendShip(values[0]), ("Dock", Dock));
    }

    private static void Add(string title, Func<int[], Task<string?>> call, params (string, int)[] fields)
    {
        if (fields.Length > 0)
            CallTools.Ask(Group, title, title, call, fields);
        else
            DeveloperScreen.Add(Group, title, () => Findings.Show(title, call([])));
    }
}
