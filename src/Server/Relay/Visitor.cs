using System.Globalization;
using Microsoft.AspNetCore.SignalR;
using Velmor.Rules.Records;
using Velmor.Server.Storage;

namespace Velmor.Server.Relay;

/// <summary>A player who is connected to the relay.</summary>
/// <param name="lines">All of them, of which this is one.</param>
/// <param name="drop">Ends the connection.</param>
internal sealed class Visitor(Session session, IClientProxy client, Lines lines, Action drop) : IRoomMember
{
    /// <summary>
    /// Bytes that may wait for a client: some seconds of a fight. One that does not read them is gone or means harm, and with
    /// all the lines of one address it still leaves room for others.
    /// </summary>
    private const int MostWaiting = 200_000;

    private int _waiting;

    /// <summary>Bytes that wait until he reads them.</summary>
    public int Waiting => Volatile.Read(ref _waiting);

    public Session Session => session;

    public int Player => session.Player;

    public string Nickname { get; } = session.Player.ToString(CultureInfo.InvariantCulture);

    public Room? Room { get; set; }

    public bool HasFallenSilent { get; set; }

    /// <summary>What is being done about his last report.</summary>
    public Task Report { get; set; } = Task.CompletedTask;

    public void Drop() => drop();

    public void Receive(Room room, IRoomMember sender, string text, string? id) => _ = Send(sender.Nickname, room.Master == sender, text);

    private async Task Send(string sender, bool isMaster, string text)
    {
        // Every message costs something, even an empty one.
        int size = (text.Length + 100) * sizeof(char);
        try
        {
            bool isTooMuch = Interlocked.Add(ref _waiting, size) > MostWaiting;
            lines.Count(size);
            if (isTooMuch)
            {
                HasFallenSilent = true;
                drop();
            }
            else
            {
                await client.SendAsync(RelayMessage.Call, sender, isMaster, text);
            }
        }
        finally
        {
            Interlocked.Add(ref _waiting, -size);
            lines.Count(-size);
        }
    }
}
