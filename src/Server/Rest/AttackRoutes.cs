using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Rules.World;
using Velmor.Server.Domain;
using Velmor.Server.Storage;

namespace Velmor.Server.Rest;

/// <summary>Looking at, and attacking, the villages and ships of other players.</summary>
internal static class AttackRoutes
{
    private const int MostListed = 100;

    public static void Map(PlayerRoutes routes, Players players)
    {
        routes.Ask("api/pvp/village/map", (turn, body) => Page(body, InReach(turn, body).Select(static player =>
            new VillageMapSingle { id = player.Village, name = player.Name, user_level = player.Level })));
        routes.Ask("api/pvp/ship/map", (turn, body) => Page(body, InReach(turn, body).SelectMany(static player =>
            Enumerable.Range(1, 2).Where(dock => (player.Docks >> dock & 1) > 0).Select(dock => new ShipMapSingle
            {
                id = Assaults.ShipId(player.Village, dock),
                name = player.Name,
                uuid = $"{player.Village}-{dock}",
                user_level = player.Level,
            }))));

        routes.PostWith(OwnerOfVillage, "api/pvp/village/scout", (turn, body) =>
        {
            var other = Assaults.Village(Attacker(turn, body), body.Int("target_village_id"));
            return Scouted(other.Player.Items.Where(static item => StateRecords.ContainerOf(item.Key) == BuildingIds.MainStorage),
                Assaults.Guards(other, Formations.AllOfVillage));
        });
        routes.PostWith(OwnerOfVillage, "api/pvp/village/attack_start", (turn, body) =>
        {
            int village = body.Int("target_village_id");
            var other = Assaults.Village(Attacker(turn, body), village);
            return new ControllJSON
            {
                action = "attack",
                fight_id = 1,
                fight_type_id = 1,
                attacker_village_id = turn.Player.VillageId,
                target_village_id = village,
                attacker_user_id = turn.Player.Id,
                target_user_id = other.Player.Id,
                key = Assaults.Begin(turn, other, village).Key,
            };
        });
        routes.PostWith(OwnerOfVillage, "api/pvp/village/attack_result", (turn, body) =>
            Assaults.EndAtVillage(Attacker(turn, body), body.Int("target_village_id"), body.Text("key"), body.Flag("target_defeated")));

        routes.PostWith(OwnerOfShip, "api/pvp/ship/scout", (turn, body) =>
        {
            int id = body.Int("ship_id");
            var (owner, ship) = Assaults.Ship(Attacker(turn, body), id);
            return Scouted(ship.Cargo, Assaults.Guards(owner, Formations.OfShip(Assaults.DockOf(id))));
        });
        routes.PostWith(OwnerOfShip, "api/pvp/ship/attack_start", (turn, body) =>
        {
            int ship = body.Int("ship_id");
            var (owner, _) = Assaults.Ship(Attacker(turn, body), ship);
            return new ControllJSON
            {
                action = "attack",
                attacker_village_id = turn.Player.VillageId,
                ship_id = ship,
                attacker_user_id = turn.Player.Id,
                target_user_id = owner.Player.Id,
                key = Assaults.Begin(turn, owner, ship).Key,
            };
        });
        routes.PostWith(OwnerOfShip, "api/pvp/ship/attack_result", (turn, body) =>
            Assaults.EndAtShip(Attacker(turn, body), body.Int("ship_id"), body.Text("key"), body.Flag("target_defeated")));

        int[] OwnerOfVillage(Body body) => Existing(Assaults.OwnerOfVillage(body.Int("target_village_id")));

        int[] OwnerOfShip(Body body) => Existing(Assaults.OwnerOfShip(body.Int("ship_id")));

        int[] Existing(int player) => players.Known.ContainsKey(player) ? [player] : [];

        IEnumerable<PublicRecord> InReach(Turn turn, Body body)
        {
            var (lowest, highest) = (body.Int("min_level"), body.Int("max_level"));
            return players.Known.Values.Where(player => player.Village != 0 && player.Id != turn.Player.Id && player.Level >= lowest && player.Level <= highest)
                .OrderByDescending(static player => player.Id);
        }
    }

    private static Turn Attacker(Turn turn, Body body) => PlayerRoutes.InOwnVillage(turn, body.Int("attacker_village_id"));

    internal static T[] Page<T>(Body body, IEnumerable<T> all) =>
        [.. all.Skip(Math.Max(0, body.Int("offset"))).Take(Math.Clamp(body.Int("limit"), 0, MostListed))];

    private static ScoutResult Scouted(IEnumerable<KeyValuePair<int, int>> goods, DeckData guards) => new()
    {
        storage = [goods.Where(static item => item.Value > 0).ToDictionary(static item => item.Key, static item => new ScoutStorage
        {
            id = item.Key,
            amount = item.Value,
        })],
        deck = new() { [ScoutResult.Defence] = guards },
    };
}
