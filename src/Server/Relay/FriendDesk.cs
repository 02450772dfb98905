using System.Text;
using System.Text.Json;
using Velmor.Rules;
using Velmor.Rules.Records;
using Velmor.Rules.World;
using Velmor.Server.Domain;

namespace Velmor.Server.Relay;

/// <summary>
/// What players want of each other: friendship, fights, parting. Whoever is meant gets only what the server itself knows
/// of the sender, whatever the message claims.
/// </summary>
internal sealed class FriendDesk(Players players, TimeProvider clock)
{
    private const string Done = "ok", Asked = "true", Silenced = "true", Refused = "false", Unknown = "UNREGISTERED";

    /// <summary>New friends in an hour who come by links: the next ones ask.</summary>
    private readonly HourlyShare<int> _newcomers = new(10, clock);

    /// <summary>
    /// Words in an hour that answer no question the server knows of, as a link may have brought it, or somebody turns back: to
    /// one player from the same one, and from all who are no friends.
    /// </summary>
    private readonly HourlyShare<(int From, int To)> _answers = new(10, clock);
    private readonly HourlyShare<int> _allAnswers = new(40, clock);

    private readonly Silences _silences = new(clock);

    public async Task<string> Act(int player, RelayMessage message, string? request)
    {
        try
        {
            return message.Kind switch
            {
                Calls.SentMsg => await Write(player, GameJson.Read<SenderMsgData>(message.Payload), request),
                Calls.InviteFriendlyFights => await Challenge(player, GameJson.Read<FcmInviteFriendlyFight>(message.Payload), request),
                Calls.UserAddFriend => await Befriend(player, GameJson.Read<FCMdata>(message.Payload), request),
                Calls.UserDeleteFriend => await Part(player, GameJson.Read<RemoveFriendData>(message.Payload), request),
                _ => Refused,
            };
        }
        catch (JsonException)
        {
            return Refused;
        }
    }

    private Task<string> Write(int player, SenderMsgData letter, string? request)
    {
        string type = letter.data.GetValueOrDefault("type") ?? "";
        // A note to oneself.
        if (letter.playerId == player)
            return Do(player, request, turn => Post.Write(turn, letter.title, letter.body, Friends.Introduce(turn, "info", "", "")));
        if (Neighbours.Of(letter.playerId) is { } neighbour)
            return Do(player, request, turn => Neighbourhood.Read(turn, neighbour, type));
        if (!players.Known.ContainsKey(letter.playerId))
            return Task.FromResult(Unknown);
        return type switch
        {
            InvitesData.InGame => Do(player, request, turn => Friends.Ask(turn, turn.Others[0], letter.title, letter.body), letter.playerId),
            InvitesData.InGameConfirmation => Do(player, request, turn => Friends.Confirm(turn, turn.Others[0], letter.title, letter.body), letter.playerId),
            _ => Task.FromResult(Refused),
        };
    }

    private Task<string> Challenge(int player, FcmInviteFriendlyFight challenge, string? request)
    {
        var wish = InvitesData.Of(challenge.message.data);
        if (challenge.user_id != player || !Guid.TryParseExact(wish.room, "D", out _))
            return Task.FromResult(Refused);
        bool isQuestion = wish.first == "true";
        // A neighbour asks nobody: who says no turns back from a fight, and that is all.
        if (Neighbours.Of(challenge.friend_id) is { } neighbour)
            return isQuestion ? Do(player, request, turn => Neighbourhood.Challenge(turn, neighbour, wish.room)) : Task.FromResult(Done);
        if (players.FindByCode(challenge.friend_id) is not { } friend || friend == player)
            return Task.FromResult(Unknown);
        return Do(player, request, turn =>
        {
            var other = turn.Others[0];
            // A link may have brought the question, so the answer can come from somebody who is no friend yet.
            bool isFriend = Friends.Are(turn, friend);
            if (!isFriend && (isQuestion || !Friends.Opens(challenge.friend_id, turn, other)))
                throw new Refusal("only friends challenge each other");
            if (isQuestion && !_silences.MayAsk(player, friend))
                return Silenced;
            if (!isQuestion && !_silences.Answer(friend, player, isNo: wish.accepted != "true" && wish.source != InvitesData.Unseen)
                && !(_answers.Take((player, friend)) && (isFriend || _allAnswers.Take(friend))))
                throw new Refusal("nobody has asked so often");
            // The first no takes the link from whoever bothers somebody with it; a yes wants to hear of him.
            if (!isFriend && wish.accepted == "true")
                turn.Player.Partings.Remove(friend);
            else if (!isFriend)
                Friends.Part(turn, other);
            var data = Friends.Introduce(turn, InvitesData.Fight, isQuestion ? "true" : "false",
                "push", wish.room, isQuestion ? "" : wish.accepted == "true" ? "true" : "false");
            // Pressing twice asks once, and the last word counts.
            Post.Drop(other, player, InvitesData.Fight);
            // One answer is enough, too: a later press may still be on its way to whoever has just answered the first.
            if (!isQuestion && wish.source != InvitesData.Unseen)
                Post.DropQuestions(turn, friend, InvitesData.Fight);
            Post.Write(other, challenge.message.title, "", data, isCall: true);
            return Done;
        }, friend);
    }

    private async Task<string> Befriend(int player, FCMdata wish, string? request)
    {
        if (wish.user_id != player || await players.Find(wish.jwt) != player)
            return Refused;
        if (Neighbours.Of(wish.friend_id) is { } neighbour)
            return await Do(player, request, turn => Neighbourhood.Befriend(turn, neighbour));
        if (players.FindByCode(wish.friend_id) is not { } friend)
            return Unknown;
        if (friend != wish.friend_user_id || friend == player)
            return Refused;
        return await Do(player, request, turn =>
        {
            var other = turn.Others[0];
            bool isNew = !Friends.Are(turn, friend) && !other.Player.Asked.ContainsKey(player);
            if (isNew && Friends.Opens(wish.friend_id, turn, other) && (Friends.IsCrowded(other) || !_newcomers.Take(friend)))
            {
                Friends.Ask(turn, other, wish.message.title, wish.message.body);
                return Asked;
            }
            // Two who are friends already would otherwise go on telling each other.
            if (Friends.Befriend(turn, other, wish.friend_id))
                Post.Write(other, wish.message.title, wish.message.body,
                    Friends.Introduce(turn, InvitesData.Friend, "true", "push", accepted: "true"), isCall: true);
            return Done;
        }, friend);
    }

    private async Task<string> Part(int player, RemoveFriendData wish, string? request)
    {
        if (wish.user_id != $"{player}" || await players.Find(wish.jwt) != player)
            return Refused;
        if (Neighbours.Of(wish.friend_id) is { } neighbour)
            return await Do(player, request, turn => Friends.Part(turn, neighbour));
        if (players.FindByCode(wish.friend_id) is not { } friend || friend == player)
            return Refused;
        return await Do(player, request, turn => Friends.Part(turn, turn.Others[0]), friend);
    }

    private Task<string> Do(int player, string? request, Action<Turn> act, params int[] others) => Do(player, request, turn =>
    {
        act(turn);
        return Done;
    }, others);

    /// <summary>The word is kept with the request: whoever has not heard it, and asks again, hears the same.</summary>
    private async Task<string> Do(int player, string? request, Func<Turn, string> act, params int[] others)
    {
        var answer = await players.Act(player, request, changes: true, turn => Answer.Text(Answer.Done.Status, act(turn)), others);
        return answer.Status == Answer.Done.Status ? Encoding.UTF8.GetString(answer.Body) : Refused;
    }
}
