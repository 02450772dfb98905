using Velmor.Engine;
using Velmor.Market;
using Velmor.Model;
using Velmor.Rules.Records;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Developer;

/// <summary>The market without a ship, and the single steps of trade; what the server says to them stands in the log.</summary>
internal static class MarketTools
{
    private const string Group = "Market";
    private const int Wheat = 101, CookieSquad = 6101, SmokeScreen = 6001, CandiedCrust = 6002;
    private const int FirstGuard = 13101, Guards = 8;

    public static void Offer()
    {
        Add("Enter it", static () => UIController.uic?.OpenMarket?.Invoke());
        Add("Stall", static () => Tell(HttpClient.GetUserShopListings()));
        Add("Goods on offer", static () => Tell(HttpClient.UserMarketItems()));
        Add("Wheat on offer", static () => Tell(HttpClient.UserMarketSearch(Wheat, 20, 0)));
        Add("Hold", static () => Tell(HttpClient.GetShipStorage(ShipHandler.activeShip)));
        Add("Load 5 wheat", static () => ShipHandler.LoadShip(Wheat, 5).LogFailure());
        Add("Unload all", static () => ShipHandler.UnloadAll().LogFailure());
        Add("Send the ship", static () => ShipHandler.SendShip().LogFailure());
        Add("Guard the ship", static () => GuardShip().LogFailure());
        Add("Report an attack", static () => Tell(AttackReports.AttackShipResult(1, isDefeated: true, "no such key", [new(CookieSquad, 1)], [new UnitSlot { slot_id = FirstGuard, type_id = CookieSquad }])));
    }

    private static void Add(string title, Action action) => DeveloperScreen.Add(Group, title, action);

    /// <summary>Eight squads and two spells, one on each of its places.</summary>
    private static async Task GuardShip()
    {
        int[] guards = [.. Enumerable.Repeat(CookieSquad, Guards), SmokeScreen, CandiedCrust];
        int village = PlayerData.PlayerBaseID;
        foreach (var (place, guard) in guards.Index())
        {
            var call = new ShipUnitSlotAddItem();
            string answer = "no answer";
            await Task.Run(() => call.Send(new() { action = "add item", village_id = village, dock_id = ShipHandler.activeShip, location = FirstGuard + place, item_id = guard, amount = 1 }, ref answer));
            Log.Info(answer);
        }
    }

    private static void Tell(Task<string?> request)
    {
        Write().LogFailure();

        async Task Write() => Log.Info(await request ?? "no answer");
    }
}
