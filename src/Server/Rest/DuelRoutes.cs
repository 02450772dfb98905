using Velmor.Server.Domain;
using Velmor.Server.Duels;

namespace Velmor.Server.Rest;

/// <summary>Fights between friends who have agreed on one.</summary>
internal static class DuelRoutes
{
    public static void Map(PlayerRoutes routes, Players players, DuelHall duels) => routes.Post("api/pvp/start", (turn, body) =>
        body.Int("target_user_id") is var friend && friend != turn.Player.Id && players.Known.ContainsKey(friend)
            ? Answer.Text(200, duels.Challenge(turn.Player.Id, friend))
            : throw new Refusal("there is nobody to fight"));
}
