/*
 * Offers the market's single steps as entries on the developer screen. Ask is for requests that
 * answer with text, which Findings shows; Move is for steps that answer yes or no, where only a
 * yes brings a notice. GuardShip is the one entry that makes several requests, and it joins their
 * answers into one text.
 */
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Rules.World;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Developer;

/// <summary>The market without a ship, and the single steps of trade.</summary>
internal static class MarketTools
{
    private const string Group = "Market";
    private const int Guards = 8;

    public static void Offer()
    {
        Add("Enter it", static () => UIController.uic?.OpenMarket?.Invoke());
        Ask("Stall", HttpClient.GetUserShopListings);
        Ask("Till", HttpClient.GetUserShop);
        Ask("Goods on offer", HttpClient.UserMarketItems);
        Ask("Wheat on offer", static () => HttpClient.UserMarketSearch(EntityIds.Wheat, 20, 0));
        // The lambda reads the active ship when the entry is pressed, not when Offer runs, so a
        // later change of ship is respected.
        Ask("Hold", static () => HttpClient.GetShipStorage(ShipHandler.activeShip));
        // The list pattern matches only if there is a stall with at least one listing. Otherwise
        // the result is false, and no notice appears.
        Move("Take the last listing aboard",
            static async () => MarketNew.Stall is { items: [.., var last] } && await MarketNew.Withdraw(last, ShipHandler.activeShip));
        Move("Load 5 wheat", static () => ShipHandler.LoadShip(EntityIds.Wheat, 5));
        Move("Unload all", ShipHandler.UnloadAll);
        Move("Send the ship", ShipHandler.SendShip);
        Ask("Guard the ship", GuardShip);
        Ask("Report an attack", static () => AttackReports.AttackShipResult(1, isDefeated: true, "no such key",
            [new((int)CardTypeE.CookieSquadBody, 1)], [new UnitSlot { slot_id = Formations.FirstPlaceAboard, type_id = (int)CardTypeE.CookieSquadBody }]));
    }

    private static void Add(string title, Action action) => DeveloperScreen.Add(Group, title, action);

    private static void Ask(string title, Func<Task<string?>> question) => DeveloperScreen.Add(Group, title, () => Findings.Show(title, question()));

    /// <summary>What the ship refuses is told by itself.</summary>
    private static void Move(string title, Func<Task<bool>> move) => DeveloperScreen.Add(Group, title, async () =>
    {
        if (await move())
            Notices.Show($"{title}: done");
    });

    /// <summary>Eight squads and two spells, one on each of its places.</summary>
    private static async Task<string?> GuardShip()
    {
        // Ten entries, whose index becomes the place: squads take FirstPlaceAboard + 0 to + 7, the
        // smoke spell + 8 and the armor spell + 9.
        int[] guards = [.. Enumerable.Repeat((int)CardTypeE.CookieSquadBody, Guards), (int)SpellTypeE.Smoke, (int)SpellTypeE.Armor];
        int village = PlayerData.PlayerBaseID;
        var answers = new List<string>();
        foreach (var (place, guard) in guards.Index())
        {
            var call = new ShipUnitSlotAddItem();
            // Stays as the answer if Send leaves the ref argument untouched.
            string answer = "no answer";
            // Send hands its answer back through a ref argument, so it cannot be awaited itself;
            // Task.Run moves it off the calling thread. Awaiting each call before the next keeps
            // the answers in the order of the places.
            await Task.Run(() => call.Send(new()
            {
                action = "add item",
                village_id = village,
                dock_id = ShipHandler.activeShip,
                location = Formations.FirstPlaceAboard + place,
                item_id = guard,
                amount = 1,
            }, ref answer));
            answers.Add(answer);
        }
        return string.Join('\n', answers);
    }
}
