using Velmor.Engine;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Social;

/// <summary>What the player wants of others: each call ends with the server's answer, or with null when there was none.</summary>
public static class FriendRequestControll
{
    /// <summary>The player's friend code; null when the server gave none.</summary>
    public static async Task<string?> ReadOwnCode()
    {
        string? answer = await HttpClient.UserGetFriendId();
        if (!answer.IsRefusal() && answer.Length > 3)
            return answer[1..^2];
        Log.Error($"cant add friend: {answer}");
        return null;
    }

    /// <summary>Asks another player, by his number, to be a friend.</summary>
    public static async Task<photonResponse?> Invite(int player) => await ReadOwnCode() is { } code
        ? await Send(player, $"{PlayerData.PlayerName} {Vars.read_lok("txtFriendInvitationContent")}",
            Vars.read_lok("txtFriendInvitationContentBtn"), InvitesData.InGame, code)
        : null;

    /// <summary>Agrees to somebody's wish to be friends.</summary>
    public static async Task<bool> AddFriendFromEmail(int friend, string friendCode)
    {
        if (await ReadOwnCode() is not { } code || (await HttpClient.UserAddFriendId(friendCode)).IsRefusal())
            return false;
        await SendFinalConfirmationToFriend(friend, code);
        return true;
    }

    public static Task<photonResponse?> SendFinalConfirmationToFriend(int friend, string code) =>
        Send(friend, Vars.read_lok("emailtitletext_00"), PlayerData.PlayerName + Vars.read_lok("emailcontent_05"), InvitesData.InGameConfirmation, code);

    /// <summary>Makes friends with somebody who has given away his code.</summary>
    /// <param name="isFirst">False in answer to somebody who has done the same.</param>
    public static async Task<photonResponse?> AddFriend(int friend, string friendCode, bool isFirst)
    {
        if (await ReadOwnCode() is not { } code)
            return null;
        string first = isFirst ? "true" : "false";
        HttpClient.SetUserToken();
        return await PhotonMessageController.SendPhotonMessage(GameJson.Write(new FCMdata
        {
            action = InvitesData.Friend,
            first_player = first,
            user_id = PlayerData.PlayerID,
            username = PlayerData.PlayerName,
            friend_id = friendCode,
            friend_user_id = friend,
            jwt = HttpClient.Token,
            user_friend_id = code,
            message = new()
            {
                title = Vars.read_lok("emailtitletext_00"),
                body = $"{PlayerData.PlayerName} {Vars.read_lok("emailcontent_00")}",
                data = (Introduce(InvitesData.Friend, code, first, "push") with { accepted = "true" }).ToDictionary(),
            },
        }), Calls.UserAddFriend);
    }

    public static Task<photonResponse?> RemoveFriend(string friendCode)
    {
        HttpClient.SetUserToken();
        return PhotonMessageController.SendPhotonMessage(
            GameJson.Write(new RemoveFriendData { friend_id = friendCode, jwt = HttpClient.Token, user_id = $"{PlayerData.PlayerID}" }),
            Calls.UserDeleteFriend);
    }

    public static async Task<photonResponse?> CallFriendlyFight(string friendCode, string? room = null)
    {
        room = CommonRoom.Call(friendCode, room);
        return await ReadOwnCode() is { } code
            ? await SendFight(friendCode, " challenged you!", Introduce(InvitesData.Fight, code, "true", "push") with { room = room })
            : null;
    }

    /// <summary>Says no to a fight, and expects no answer to that.</summary>
    /// <param name="isSeen">False: the player knows nothing of it.</param>
    public static Task<photonResponse?> Decline(InvitesData challenge, bool isSeen = true)
    {
        InvitePanelLogic.Declined.Add(challenge.room);
        return AnswerFight(challenge, accepts: false, isSeen ? "" : InvitesData.Unseen);
    }

    /// <summary>Tells whoever has challenged the player whether he fights.</summary>
    public static Task<photonResponse?> AnswerFight(InvitesData challenge, bool accepts, string source = "") =>
        SendFight(challenge.friend_id, accepts ? " challenged you!" : " refuse challenge!", new()
        {
            first = "false",
            type = InvitesData.Fight,
            room = challenge.room,
            user_name = PlayerData.PlayerName,
            accepted = accepts ? "true" : "false",
            source = source,
        });

    /// <summary>The player, as an invitation names him.</summary>
    internal static InvitesData Introduce(string type, string code, string first, string source) => new()
    {
        type = type,
        friend_id = code,
        user_id = $"{PlayerData.PlayerID}",
        user_name = PlayerData.PlayerName,
        first = first,
        source = source,
    };

    private static Task<photonResponse?> SendFight(string friendCode, string title, InvitesData data) =>
        PhotonMessageController.SendPhotonMessage(GameJson.Write(new FcmInviteFriendlyFight
        {
            user_id = PlayerData.PlayerID,
            friend_id = friendCode,
            message = new() { title = PlayerData.PlayerName + title, data = data.ToDictionary() },
        }), Calls.InviteFriendlyFights);

    private static Task<photonResponse?> Send(int player, string title, string body, string type, string code) =>
        PhotonMessageController.SendPhotonMessage(GameJson.Write(new SenderMsgData
        {
            playerId = player,
            title = title,
            body = body,
            data = Introduce(type, code, "false", "AddFriend").ToDictionary(),
        }), Calls.SentMsg);
}
