using Velmor.Rules.Records;

namespace Velmor.Server.Relay;

/// <summary>The master of the report rooms: acts on what players report and answers each of them alone.</summary>
internal sealed class ReportRoom(Players players, TimeProvider clock, Action<Exception> onFailure) : IRoomMember
{
    private static readonly string[] s_names = ["ServerReportRoom", "DevServerReportRoom"];

    private const int LongestId = 64;

    /// <summary>In characters; the result of a fight with all units that there are is half of it.</summary>
    private const int LongestReport = 1 << 14;

    /// <summary>The answer to what cannot be read. Without one, the player would ask for ever.</summary>
    private const string Refused = "false";

    /// <summary>One of each player, so that a crowd of reports keeps nobody waiting but its sender.</summary>
    private readonly TurnOrder _order = new();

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
        if (sender is Visitor visitor)
            visitor.Report = Take(room, visitor, text, id);
    }

    private async Task Take(Room room, Visitor sender, string text, string? id)
    {
        using var turn = await _order.Enter(sender.Player);
        // Behind all that the server has been asked meanwhile. A thread does first what its own work leads to, and here that
        // would be the next report, without end.
        await Task.Factory.StartNew(() => Answer(room, sender, text, id),
            CancellationToken.None, TaskCreationOptions.PreferFairness, TaskScheduler.Default).Unwrap();
    }

    private async Task Answer(Room room, Visitor sender, string text, string? id)
    {
        try
        {
            string result = text.Length <= LongestReport && RelayMessage.Parse(text) is { } message ? await Act(sender.Player, message, id) : Refused;
            sender.Receive(room, this, new RelayMessage(Calls.ReportMessageFromVMO, $"{sender.Nickname}:{result}").ToString(), null);
        }
        catch (Exception error)
        {
            // No answer: the player asks again.
            onFailure(error);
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
