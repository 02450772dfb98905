using Velmor.Rules.Records;
using Velmor.Rules.World;
using Velmor.Server.Domain;
using static Velmor.Server.Rest.VillageRoutes;

namespace Velmor.Server.Rest;

/// <summary>What only a game in the making calls. Other servers do not know these routes.</summary>
public static class DeveloperRoutes
{
    public static void Map(PlayerRoutes routes, Players players)
    {
        routes.Post("api/village/pirates/schedule",
            (turn, body) => Pirates.Call(Own(turn, body), turn.Now + body.Int("arrival"), turn.Now + body.Int("departure")));

        // Skills count wherever a figure is worked out; there is nothing to apply.
        routes.Post("api/user/building_apply_skill", (turn, body) => { Own(turn, body); });
        routes.Post("api/user/ship_apply_skill", (turn, body) => { Own(turn, body); });

        routes.Ask("api/village/storage", (turn, body) => StateRecords.Storage(Own(turn, body)));
        routes.Ask("api/village/building/storage", (turn, body) => StateRecords.Storage(Own(turn, body)));
        routes.Ask("api/village/item_storage", (turn, body) => new { id = body.Int("id"), amount = Own(turn, body).Amount(body.Int("id")) });
        // Stores follow from what the player owns; an empty one is there already.
        routes.Post("api/village/storage_insert", (turn, body) => { Own(turn, body); });

        routes.Get("api/village/{village:int}/unitslot/all", (turn, request) => PlayerRoutes.InOwnVillage(turn, Number(request, "village"))
            .Player.Guards.Select(guard => StateRecords.Slot(turn, guard.Key, guard.Value)).ToArray());
        routes.Get("api/village/{village:int}/unitslot/{place:int}", (turn, request) =>
            StateRecords.Slot(PlayerRoutes.InOwnVillage(turn, Number(request, "village")), Number(request, "place"),
                turn.Player.Guards.GetValueOrDefault(Number(request, "place")) ?? new Guard(0, 0)));
        // A place itself cannot go; it becomes free.
        foreach (string owner in new[] { "", "ship/" })
            routes.Delete($"api/village/{owner}unitslot/delete", (turn, body) => Defence.Clear(Own(turn, body), body.Int("location")));

        routes.Post("api/village/unitslot/create", (turn, body) =>
        {
            Own(turn, body);
            int place = body.Int("location");
            return DefenceRoutes.Existing(place == Formations.AvatarPlace || Formations.IsInVillage(place));
        });
        routes.Post("api/village/unitslots/additems", (turn, body) =>
        {
            foreach (var place in body.List<GuardPlace>("slots"))
                Defence.Place(Own(turn, body), place.location, place.item_id, place.amount);
        });

        routes.Get("api/village/ship/storage", static (turn, _) => turn.Player.Ships.Select(ship => StateRecords.Ship(turn, ship.Key, ship.Value)).ToArray());

        routes.Ask("api/pvp/village/raid_result", static (turn, body) => Own(turn, body).Player.LastRaid ?? new());
        routes.Ask("api/pvp/bot/attack_start", static (turn, body) => new ControllJSON
        {
            action = body.Text("action"),
            fight_id = body.Int("fight_id"),
            fight_type_id = body.Int("fight_type_id"),
            attacker_village_id = turn.Player.VillageId,
            attacker_user_id = turn.Player.Id,
            key = "-1",
        });
        // Who plays here; nobody keeps a list of those who do so right now.
        routes.Ask("api/users/online", (_, body) => AttackRoutes.Page(body, players.Known.Values.OrderBy(static player => player.Id)
            .Select(static player => new { id = player.Id, username = player.Name, level = player.Level })));

        // There are no achievements beside the quests.
        routes.Get("api/user/achievements", static (_, _) => Answer.Text(200, "[]"));
        routes.Ask("api/user/achievement_end", static (_, _) => Answer.Text(200, "{}"));
        // Each present is drawn when it is due.
        routes.Get("api/user/prize/chart", static (_, _) => Answer.Text(200, "[]"));

        // There are no clans yet: everything is accepted, and nobody is in one.
        string[] questions =
        [
            "create", "get", "update", "join", "leave", "list", "roles", "set_goals", "send_items", "market_list", "market_buy", "event_start", "event_end",
            "user/create", "user/login", "user/list", "user/add", "user/reject", "user/remove", "user/role_update",
        ];
        foreach (string question in questions)
            routes.Ask($"api/clan/{question}", static (_, _) => Answer.Text(200, "{}"));
    }

    private sealed class GuardPlace
    {
        public int location { get; set; }
        public int item_id { get; set; }
        public int amount { get; set; }
    }
}
