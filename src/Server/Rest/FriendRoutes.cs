using Velmor.Rules;
using Velmor.Rules.Records;
using Velmor.Rules.World;
using Velmor.Server.Domain;

namespace Velmor.Server.Rest;

/// <summary>The player's friends and mail. What players want of each other goes through the report room.</summary>
internal static class FriendRoutes
{
    public static void Map(PlayerRoutes routes, Players players)
    {
        // The client cuts off the quotation marks and the line end.
        routes.Get("api/user/friend_id", (turn, _) => Answer.Text(200, $"\"{FriendCodes.Give(turn)}\"\n"));
        routes.Get("api/user/friend_list",
            (turn, _) => turn.Player.Friends.Select(Describe).OfType<FriendsData>().ToDictionary(static friend => friend.friend_id));
        routes.PostWith(Meant, "api/user/friend_add", (turn, body) =>
        {
            if (Neighbours.Of(body.Text("value")) is { } neighbour)
                Neighbourhood.Befriend(turn, neighbour);
            else
                Friends.Befriend(turn, Other(turn));
            return null;
        });
        routes.PostWith(Meant, "api/user/friend_delete", (turn, body) =>
        {
            if (Neighbours.Of(body.Text("value")) is { } neighbour)
                Friends.Part(turn, neighbour);
            else
                Friends.Part(turn, Other(turn));
            return null;
        });
        // No social network is connected, so nobody is found there.
        routes.Ask("api/user/facebook_friends", (_, _) => Array.Empty<FriendsData>());

        // Games ask for both all the time, and let go of nothing before they have it.
        routes.Get("api/user/messages", (turn, _) =>
            Post.Collect(turn, calls: false).ToDictionary(static letter => letter.Id, static letter => GameJson.Write(new EmailContentData
            {
                notification = new() { title = letter.Title, body = letter.Body },
                data = letter.Data,
            })));
        routes.Get("api/user/calls", (turn, _) => Post.Collect(turn, calls: true)
            .Select(static letter => new Dictionary<string, string>(letter.Data) { [InvitesData.CallId] = $"{letter.Id}" }).ToArray());
        routes.Post("api/user/received", (turn, body) => Post.Confirm(turn, body.Read<long[]>("ids")));

        int[] Meant(Body body) => players.FindByCode(body.Text("value")) is { } friend ? [friend] : [];

        FriendsData? Describe(int friend) =>
            Neighbours.Of(friend) is { } neighbour ? new() { username = neighbour.Name, friend_id = neighbour.Code, avatar = neighbour.Avatar }
            : players.Known.GetValueOrDefault(friend) is { } player ? new()
            {
                username = player.Name,
                friend_id = player.FriendCode,
                avatar = player.Avatar,
                match_points = player.Points,
            }
            : null;
    }

    private static Turn Other(Turn turn) => turn.Others is [var other] ? other : throw new Refusal("nobody has this friend code");
}
