using Velmor.Rules.Records;
using Velmor.Server.Domain;
using Velmor.Server.Duels;

namespace Velmor.Server.Rest;

/// <summary>Fights between friends who have agreed on one.</summary>
internal static class DuelRoutes
{
    public static void Map(PlayerRoutes routes, Players players, DuelHall duels) => routes.Post("api/pvp/start", (turn, body) =>
    {
        int friend = body.Int("target_user_id");
        if (friend == turn.Player.Id || !players.Known.ContainsKey(friend))
            throw new Refusal("there is nobody to fight");
        // They have met: what he wrote on the way would else come after the fight.
        Post.Drop(turn, friend, InvitesData.Fight);
        return Answer.Text(200, duels.Challenge(turn.Player.Id, friend));
    });
}
