using Velmor.Rules.Records;
using Velmor.Server.Domain;
using static Velmor.Server.Rest.AttackRoutes;

namespace Velmor.Server.Rest;

/// <summary>Attacking the villages and ships of other players. No screen of the game offers it yet: only developers can.</summary>
internal static class AssaultRoutes
{
    public static void Map(PlayerRoutes routes, Players players)
    {
        routes.PostWith(body => OwnerOfVillage(players, body), "api/pvp/village/attack_start", (turn, body) =>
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
        routes.PostWith(body => OwnerOfVillage(players, body), "api/pvp/village/attack_result", (turn, body) =>
            Assaults.EndAtVillage(Attacker(turn, body), body.Int("target_village_id"), body.Text("key"), body.Flag("target_defeated")));

        routes.PostWith(body => OwnerOfShip(players, body), "api/pvp/ship/attack_start", (turn, body) =>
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
        routes.PostWith(body => OwnerOfShip(players, body), "api/pvp/ship/attack_result", (turn, body) =>
            Assaults.EndAtShip(Attacker(turn, body), body.Int("ship_id"), body.Text("key"), body.Flag("target_defeated")));
    }
}
