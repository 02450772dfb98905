using Velmor.Rules.Records;
using Velmor.Rules.World;
using Velmor.Server.Domain;
using static Velmor.Server.Rest.VillageRoutes;

namespace Velmor.Server.Rest;

/// <summary>Who guards the village and its ships, and the player's avatar, which is kept in the same way.</summary>
public static class DefenceRoutes
{
    public static void Map(PlayerRoutes routes)
    {
        // Every place exists from the start, and those of a ship with the ship.
        routes.Post("api/village/unitslot/create_default", (turn, body) => { Own(turn, body); });
        routes.Post("api/village/ship/unitslot/create", (turn, body) =>
        {
            int dock = body.Int("dock_id");
            Ships.At(Own(turn, body), dock);
            return Existing(Formations.OfShip(dock).Contains(body.Int("location")));
        });

        foreach (string owner in new[] { "", "ship/" })
        {
            routes.Post($"api/village/{owner}unitslot/additem", (turn, body) =>
            {
                int location = body.Int("location");
                Defence.Place(Own(turn, body), location, body.Int("item_id"), body.Int("amount"));
                return Slot(turn, location);
            });
            routes.Post($"api/village/{owner}unitslot/removeitems", (turn, body) =>
            {
                int location = body.Int("location");
                Defence.Clear(Own(turn, body), location);
                return Slot(turn, location);
            });
            routes.Post($"api/village/{owner}unitslot/removeitem", (turn, body) =>
            {
                int location = body.Int("location");
                Defence.Remove(Own(turn, body), location, body.Int("item_id"), body.Int("amount"));
                return Slot(turn, location);
            });
        }

        routes.Post("api/village/pirates/engage", (turn, body) => Pirates.Engage(Own(turn, body)));

        // The avatar comes first: that is where the client looks for it.
        routes.Ask("api/village/unitslot/storage", (turn, body) => Own(turn, body).Player.Guards.Keys
            .Where(location => location <= Formations.AvatarPlace)
            .OrderByDescending(location => location == Formations.AvatarPlace)
            .Select(location => Slot(turn, location)).ToArray());
        routes.Ask("api/village/ship/unitslot/storage", (turn, body) => OnShip(Own(turn, body), body.Int("dock_id")));
        routes.Get("api/village/{village:int}/shipunitslot/{dock:int}/all", (turn, request) =>
            OnShip(PlayerRoutes.InOwnVillage(turn, Number(request, "village")), Number(request, "dock"))
                .Select(slot => new BulkUnitSlot { id = slot.id, location = slot.sslot_id }));
        // Here the place comes before the dock.
        routes.Get("api/village/{village:int}/shipunitslot/{place:int}/{dock:int}", (turn, request) =>
            OnShip(PlayerRoutes.InOwnVillage(turn, Number(request, "village")), Number(request, "dock"))
                .Where(slot => slot.id == Number(request, "place"))
                .Select(slot => new BulkUnitSlot { id = slot.id, location = slot.sslot_id })
                .FirstOrDefault() ?? throw new Refusal("the ship has no such place"));
    }

    internal static Answer Existing(bool isPlace) => isPlace ? Answer.PlaceExists : throw new Refusal("there is no such place");

    private static UnitSlot[] OnShip(Turn turn, int dock)
    {
        Ships.At(turn, dock);
        return [.. Formations.OfShip(dock).Select(location => Slot(turn, location))];
    }

    private static UnitSlot Slot(Turn turn, int location) =>
        StateRecords.Slot(turn, location, turn.Player.Guards.GetValueOrDefault(location) ?? new Guard(0, 0));
}
