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

    public void Drop() => drop();

    public void Receive(Room room, IRoomMember sender, string text, string? id) => _ = Send(sender.Nickname, room.Master == sender, text);

    /// <summary>Reserves room for what waits on behalf of this client, and drops a client for whom too much does.</summary>
    /// <returns>False: it was dropped.</returns>
    public bool Reserve(int characters)
    {
        if (Interlocked.Add(ref _waiting, characters) <= MostWaiting)
            return true;
        drop();
        return false;
    }

    public void Release(int characters) => Interlocked.Add(ref _waiting, -characters);

    private async Task Send(string sender, bool isMaster, string text)
    {
        // Every message costs something, even an empty one.
        int size = text.Length + 100;
        try
        {
            if (Reserve(size))
                await client.SendAsync(RelayMessage.Call, sender, isMaster, text);
        }
        finally
        {
            Release(size);
        }
    }
}
