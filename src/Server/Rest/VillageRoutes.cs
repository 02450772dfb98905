using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Server.Domain;

namespace Velmor.Server.Rest;

/// <summary>The village as a whole, what lies in it, and who guards it.</summary>
public static class VillageRoutes
{
    public static void Map(PlayerRoutes routes, Starts starts, Action<Turn, int, int> pay, bool trusts)
    {
        routes.Ask("api/bulk2", (turn, body) =>
        {
            var record = StateRecords.Bulk(Own(turn, body));
            record.read = turn.Programs.Read();
            return record;
        });
        routes.Get("api/villages", (turn, _) => turn.Player.VillageId == 0
            ? Answer.Text(404, "No villages found")
            : new[] { StateRecords.Village(turn) });
        routes.Get("api/village/{village:int}", (turn, request) =>
            StateRecords.Village(PlayerRoutes.InOwnVillage(turn, Number(request, "village"))));

        routes.Post("api/villages/create", (turn, _) =>
        {
            NewGame.FoundVillage(turn, starts.For(turn));
            return StateRecords.Village(turn);
        });
        routes.Delete("api/villages/delete", (turn, body) => NewGame.AbandonVillage(OwnById(turn, body)));
        routes.Post("api/village/reset", (turn, body) => NewGame.BeginAnew(OwnById(turn, body), starts.For(turn)));
        routes.Post("api/village/unlock_slots", (turn, body) =>
        {
            int[] slots = body.Read<int[]>("slots");
            if (!trusts)
                Hearsay.CheckSlots(turn, slots);
            Slots.Unlock(OwnById(turn, body), slots);
        });

        routes.Post("api/village/insert_reward", (turn, body) =>
        {
            Films.Watched(Own(turn, body), body.Int("id"));
            pay(turn, body.Int("id"), body.Int("amount"));
        });
        routes.Post("api/village/insert_item", (turn, body) => pay(Own(turn, body), body.Int("id"), body.Int("amount")));
        routes.Post("api/village/insert_rewards", (turn, body) =>
        {
            foreach (var item in body.List<Item>("items"))
                pay(Own(turn, body), item.id, item.amount);
        });
        routes.Post("api/village/spend_item", (turn, body) =>
        {
            CheckSpent(body.Int("id"));
            Own(turn, body).Take(body.Int("id"), body.Int("amount"));
            MapFights.Spent(turn, body.Int("id"), body.Int("amount"));
        });
        routes.Post("api/village/spend_items", (turn, body) =>
        {
            var items = body.List<Item>("items");
            foreach (var item in items)
                CheckSpent(item.id);
            Own(turn, body).Take(items);
        });
        routes.Post("api/village/buy_item_rubies", (turn, body) => Shop.BuyForRubies(turn, body.Int("id"), body.Int("amount")));

        // Whoever got rid of the mark of an opened chest could open it again.
        void CheckSpent(int item)
        {
            if (!trusts && EntityKinds.Of(item) == ItemTypeE.TOKEN)
                throw new Refusal("what has happened cannot be spent");
        }
    }

    internal static Turn Own(Turn turn, Body body) => PlayerRoutes.InOwnVillage(turn, body.Int("village_id"));

    internal static int Number(Microsoft.AspNetCore.Http.HttpRequest request, string name) =>
        int.TryParse(request.RouteValues[name] as string, out int number) ? number : throw new Refusal($"{name} is no number");

    private static Turn OwnById(Turn turn, Body body) => PlayerRoutes.InOwnVillage(turn, body.Int("id"));
}
