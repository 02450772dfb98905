using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Rules.World;

namespace Velmor.Server.Domain;

/// <summary>
/// Keeps company to players who have nobody else: the simulated neighbours come by one after the other, answer after some
/// seconds, and leave as soon as there are real friends. Their letters are keys of texts, which every client has in its
/// own language.
/// </summary>
public static class Neighbourhood
{
    public const int SecondsBetweenVisits = 86400;
    private const int AnswerSeconds = 6;

    /// <summary>Lets the next neighbour introduce himself.</summary>
    /// <returns>Whether one came by.</returns>
    public static bool Settle(Turn turn)
    {
        var player = turn.Player;
        if (player.NeighboursMet >= Neighbours.All.Count || turn.Now < player.NextNeighbour
            || !Quests.IsCollected(turn, QuestIds.Naming) || player.Friends.Any(static id => id < Neighbours.FirstId))
        {
            return false;
        }
        var neighbour = Neighbours.All[player.NeighboursMet++];
        player.NextNeighbour = turn.Now + SecondsBetweenVisits;
        if (!Friends.Are(turn, neighbour.Id))
            Write(turn, neighbour, "hello", InvitesData.InGame, delay: 0);
        return true;
    }

    /// <summary>Answers a letter.</summary>
    public static void Read(Turn turn, Neighbour neighbour, string type)
    {
        if (type == InvitesData.InGame && !Friends.Are(turn, neighbour.Id) && !IsWriting(turn, neighbour))
            Write(turn, neighbour, "agrees", InvitesData.InGameConfirmation, AnswerSeconds);
        else if (type == InvitesData.InGameConfirmation && !IsWriting(turn, neighbour))
            Write(turn, neighbour, "thanks", "info", AnswerSeconds);
    }

    public static void Befriend(Turn turn, Neighbour neighbour) => turn.Player.Friends.Add(neighbour.Id);

    /// <summary>Who is played by the computer has always time for a fight.</summary>
    public static void Challenge(Turn turn, Neighbour neighbour, string room)
    {
        if (!Friends.Are(turn, neighbour.Id))
            throw new Refusal("neighbours fight friends only");
        if (IsWriting(turn, neighbour, isCall: true))
            return;
        Post.Drop(turn, neighbour.Id, InvitesData.Fight);
        Post.Write(turn, "", "", Introduce(neighbour, InvitesData.Fight, room, accepted: "true"), AnswerSeconds, isCall: true);
    }

    /// <summary>The answer is on its way already.</summary>
    private static bool IsWriting(Turn turn, Neighbour neighbour, bool isCall = false) =>
        turn.Player.Letters.Exists(letter =>
            letter.IsCall == isCall && letter.Time > turn.Now && letter.Data.GetValueOrDefault("user_id") == $"{neighbour.Id}");

    private static void Write(Turn turn, Neighbour neighbour, string what, string type, int delay) =>
        Post.Write(turn, $"neighbour_{neighbour.Number}", $"neighbour_{neighbour.Number}_{what}", Introduce(neighbour, type), delay);

    private static Dictionary<string, string> Introduce(Neighbour neighbour, string type, string room = "", string accepted = "") => new InvitesData
    {
        room = room,
        type = type,
        friend_id = neighbour.Code,
        user_id = $"{neighbour.Id}",
        user_name = neighbour.Name,
        first = "false",
        source = "neighbour",
        accepted = accepted,
        avatar = $"{neighbour.Avatar}",
    }.ToDictionary();
}
