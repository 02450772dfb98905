using System.Globalization;
using Microsoft.AspNetCore.SignalR;
using Velmor.Rules.Records;
using Velmor.Server.Storage;

namespace Velmor.Server.Relay;

/// <summary>A player who is connected to the relay.</summary>
/// <param name="drop">Ends the connection.</param>
internal sealed class Visitor(Session session, IClientProxy client, Action drop) : IRoomMember
{
    /// <summary>Characters that may wait for a client. One that does not read them is gone or means harm.</summary>
    private const int MostWaiting = 1 << 19;

    private int _waiting;

    public Session Session => session;

    public int Player => session.Player;

    public string Nickname { get; } = session.Player.ToString(CultureInfo.InvariantCulture);

    public Room? Room { get; set; }

    /// <summary>What is being done about his last report.</summary>
    public Task Report { get; set; } = Task.CompletedTask;

    public void Drop() => drop();

    public void Receive(Room room, IRoomMember sender, string text, string? id) => _ = Send(sender.Nickname, room.Master == sender, text);

    private async Task Send(string sender, bool isMaster, string text)
    {
        // Every message costs something, even an empty one.
        int size = text.Length + 100;
        try
        {
            if (Interlocked.Add(ref _waiting, size) <= MostWaiting)
                await client.SendAsync(RelayMessage.Call, sender, isMaster, text);
            else
                drop();
        }
        finally
        {
            Interlocked.Add(ref _waiting, -size);
        }
    }
}
