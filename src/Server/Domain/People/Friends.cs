using Velmor.Rules.Records;
using Velmor.Rules.World;

namespace Velmor.Server.Domain;

/// <summary>
/// Friendship takes two: whoever was asked may agree, and whoever was given a friend code may use it. Who has parted still
/// knows the code: he has to ask, or be given a new one.
/// </summary>
public static class Friends
{
    private const int MostFriends = 100, MostAsked = 50, MostPartings = 500;

    /// <summary>Places that nobody takes without a yes to him alone.</summary>
    private const int KeptPlaces = 50;

    /// <summary>Before that, asking again writes no second letter.</summary>
    private const int Patience = 86400;

    public static bool Are(Turn turn, int other) => turn.Player.Friends.Contains(other);

    public static void Ask(Turn turn, Turn other, string title, string body)
    {
        int id = other.Player.Id;
        var asked = turn.Player.Asked;
        if (Are(turn, id) || (asked.TryGetValue(id, out int before) && turn.Now - before < Patience))
            return;
        if (asked.Count >= MostAsked)
        {
            var oldest = asked.MinBy(static entry => entry.Value);
            if (turn.Now - oldest.Value < Patience)
                throw new Refusal("too many questions are open");
            asked.Remove(oldest.Key);
        }
        Post.Request(other, turn.Player.Id, title, body, Introduce(turn, InvitesData.InGame, "false", "AddFriend"));
        asked[id] = turn.Now;
        turn.Player.Partings.Remove(id);
    }

    /// <summary>Tells whoever has asked that the answer is yes. There is one answer to a question.</summary>
    public static void Confirm(Turn turn, Turn other, string title, string body)
    {
        if (!other.Player.Asked.ContainsKey(turn.Player.Id))
            throw new Refusal("nobody has asked");
        Befriend(turn, other);
        other.Player.Asked.Remove(turn.Player.Id);
        Post.Write(other, title, body, Introduce(turn, InvitesData.InGameConfirmation, "false", "AddFriend"));
    }

    /// <param name="code">What the other has given away, say with a link.</param>
    /// <returns>False: they were friends already.</returns>
    public static bool Befriend(Turn turn, Turn other, string? code = null)
    {
        var (one, two) = (turn.Player, other.Player);
        if (one.Id == two.Id)
            throw new Refusal("nobody is his own friend");
        if (Are(turn, two.Id))
            return false;
        if (!two.Asked.ContainsKey(one.Id) && (code is null || !Opens(code, turn, other)))
            throw new Refusal($"{two.Id} has not asked {one.Id}");
        if (one.Friends.Count >= MostFriends || two.Friends.Count >= MostFriends)
            throw new Refusal("nobody has that many friends");
        one.Friends.Add(two.Id);
        two.Friends.Add(one.Id);
        one.Partings.Remove(two.Id);
        two.Partings.Remove(one.Id);
        return true;
    }

    /// <summary>Whether the player may come in by the other's code. A parting uses up those given away before.</summary>
    public static bool Opens(string code, Turn turn, Turn other) =>
        !other.Player.Partings.TryGetValue(turn.Player.Id, out int parted) || FriendCodes.TimeOf(code, other.Player) > parted;

    /// <summary>Whether so many have come by links that the next one had better ask.</summary>
    public static bool IsCrowded(Turn turn) => turn.Player.Friends.Count >= MostFriends - KeptPlaces;

    public static void Part(Turn turn, Turn other)
    {
        var (one, two) = (turn.Player, other.Player);
        if (Are(turn, two.Id))
        {
            two.Friends.Remove(one.Id);
            Remember(other, one.Id);
            // Either may ask again on the same day. Whoever takes back a mere question may not.
            one.Asked.Remove(two.Id);
            two.Asked.Remove(one.Id);
            Post.Drop(other, one.Id, InvitesData.Friend);
        }
        one.Friends.Remove(two.Id);
        Remember(turn, two.Id);
    }

    public static void Part(Turn turn, Neighbour neighbour)
    {
        turn.Player.Friends.Remove(neighbour.Id);
        turn.Player.Asked.Remove(neighbour.Id);
    }

    /// <summary>Who the player is, as others are told.</summary>
    public static Dictionary<string, string> Introduce(Turn turn, string type, string first, string source, string room = "", string accepted = "") =>
        new InvitesData
        {
            room = room,
            type = type,
            friend_id = turn.Player.FriendCode,
            user_id = $"{turn.Player.Id}",
            user_name = turn.Player.Name,
            first = first,
            source = source,
            accepted = accepted,
            avatar = Profile.AvatarOf(turn.Player) is > 0 and var face ? $"{face}" : "",
        }.ToDictionary();

    private static void Remember(Turn turn, int parted)
    {
        var partings = turn.Player.Partings;
        partings[parted] = turn.Now;
        if (partings.Count > MostPartings)
            partings.Remove(partings.MinBy(static entry => entry.Value).Key);
    }
}
