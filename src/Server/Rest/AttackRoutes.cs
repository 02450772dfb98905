using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Rules.World;
using Velmor.Server.Domain;
using Velmor.Server.Storage;

namespace Velmor.Server.Rest;

/// <summary>Looking at the villages and ships of other players.</summary>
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

        routes.PostWith(body => OwnerOfVillage(players, body), "api/pvp/village/scout", (turn, body) =>
        {
            var other = Assaults.Village(Attacker(turn, body), body.Int("target_village_id"));
            return Scouted(other.Player.Items.Where(static item => StateRecords.ContainerOf(item.Key) == BuildingIds.MainStorage),
                Assaults.Guards(other, Formations.AllOfVillage));
        });
        routes.PostWith(body => OwnerOfShip(players, body), "api/pvp/ship/scout", (turn, body) =>
        {
            int id = body.Int("ship_id");
            var (owner, ship) = Assaults.Ship(Attacker(turn, body), id);
            return Scouted(ship.Cargo, Assaults.Guards(owner, Formations.OfShip(Assaults.DockOf(id))));
        });

        IEnumerable<PublicRecord> InReach(Turn turn, Body body)
        {
            var (lowest, highest) = (body.Int("min_level"), body.Int("max_level"));
            return players.Known.Values.Where(player => player.Village != 0 && player.Id != turn.Player.Id && player.Level >= lowest && player.Level <= highest)
                .OrderByDescending(static player => player.Id);
        }
    }

    internal static int[] OwnerOfVillage(Players players, Body body) => Existing(players, Assaults.OwnerOfVillage(body.Int("target_village_id")));

    internal static int[] OwnerOfShip(Players players, Body body) => Existing(players, Assaults.OwnerOfShip(body.Int("ship_id")));

    internal static Turn Attacker(Turn turn, Body body) => PlayerRoutes.InOwnVillage(turn, body.Int("attacker_village_id"));

    internal static T[] Page<T>(Body body, IEnumerable<T> all) =>
        [.. all.Skip(Math.Max(0, body.Int("offset"))).Take(Math.Clamp(body.Int("limit"), 0, MostListed))];

    private static int[] Existing(Players players, int player) => players.Known.ContainsKey(player) ? [player] : [];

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
