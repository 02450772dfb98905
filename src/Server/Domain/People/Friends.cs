using Velmor.Rules.Records;
using Velmor.Rules.World;

namespace Velmor.Server.Domain;

/// <summary>
/// Friendship takes two: whoever was asked may agree, and whoever was given a friend code may use it. A former friend still
/// knows the code, so he has to be asked again.
/// </summary>
public static class Friends
{
    private const int MostFriends = 100, MostAsked = 50;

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
            asked.Remove(asked.MinBy(static entry => entry.Value).Key);
        asked[id] = turn.Now;
        turn.Player.Parted.Remove(id);
        Post.Write(other, title, body, Introduce(turn, InvitesData.InGame, "false", "AddFriend"));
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

    /// <param name="knowsCode">The other has given away his friend code, say with a link.</param>
    /// <returns>False: they were friends already.</returns>
    public static bool Befriend(Turn turn, Turn other, bool knowsCode = false)
    {
        var (one, two) = (turn.Player, other.Player);
        if (one.Id == two.Id)
            throw new Refusal("nobody is his own friend");
        if (Are(turn, two.Id))
            return false;
        if (!two.Asked.ContainsKey(one.Id) && (!knowsCode || two.Parted.Contains(one.Id)))
            throw new Refusal($"{two.Id} has not asked {one.Id}");
        if (one.Friends.Count >= MostFriends || two.Friends.Count >= MostFriends)
            throw new Refusal("nobody has that many friends");
        one.Friends.Add(two.Id);
        two.Friends.Add(one.Id);
        one.Parted.Remove(two.Id);
        two.Parted.Remove(one.Id);
        return true;
    }

    public static void Part(Turn turn, Turn other)
    {
        Forget(turn, other.Player.Id);
        other.Player.Friends.Remove(turn.Player.Id);
        other.Player.Asked.Remove(turn.Player.Id);
        turn.Player.Parted.Add(other.Player.Id);
    }

    public static void Part(Turn turn, Neighbour neighbour) => Forget(turn, neighbour.Id);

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
        }.ToDictionary();

    private static void Forget(Turn turn, int other)
    {
        turn.Player.Friends.Remove(other);
        turn.Player.Asked.Remove(other);
    }
}
