using Velmor.Rules.Records;

namespace Velmor.Server.Relay;

/// <summary>The master of the report rooms: acts on what players report and answers each of them alone.</summary>
internal sealed class ReportRoom(Players players, TimeProvider clock, Action<Exception> onFailure) : IRoomMember
{
    private static readonly string[] s_names = ["ServerReportRoom", "DevServerReportRoom"];

    private const int LongestId = 64;

    /// <summary>What a waiting report counts for beside its own text: a game sends one at a time, and thirty are plenty.</summary>
    private const int LeastCost = 1 << 14;

    private readonly FriendDesk _friends = new(players, clock);

    private readonly FightDesk _fights = new(players);

    public string Nickname => "Reports";

    public void OpenIn(Rooms rooms)
    {
        foreach (string name in s_names)
            rooms.Open(new Room(name, isCounter: true), this);
    }

    public void Receive(Room room, IRoomMember sender, string text, string? id)
    {
        if (sender is Visitor visitor && RelayMessage.Parse(text) is { } message)
            _ = Answer(room, visitor, message, id);
    }

    private async Task Answer(Room room, Visitor sender, RelayMessage message, string? id)
    {
        // Reports wait for the disk: who sends them faster than it writes is held to the same bound as who never reads.
        int size = message.Payload.Length + LeastCost;
        try
        {
            if (!sender.Reserve(size))
                return;
            string result = await Act(sender.Player, message, id);
            sender.Receive(room, this, new RelayMessage(Calls.ReportMessageFromVMO, $"{sender.Nickname}:{result}").ToString(), null);
        }
        catch (Exception error)
        {
            // No answer: the player asks again.
            onFailure(error);
        }
        finally
        {
            sender.Release(size);
        }
    }

    private async Task<string> Act(int player, RelayMessage message, string? id)
    {
        string? request = id is { Length: > 0 and <= LongestId } ? id : null;
        return message.Kind switch
        {
            Calls.BeginFight => await _fights.Begin(player, message.Payload),
            Calls.InsertFightResult => await _fights.End(player, message.Payload),
            _ => await _friends.Act(player, message, request),
        };
    }
}
