using System.Globalization;
using Microsoft.AspNetCore.SignalR;
using Velmor.Rules.Records;

namespace Velmor.Server.Relay;

/// <summary>A player who is connected to the relay.</summary>
internal sealed class Visitor(int player, IClientProxy client) : IRoomMember
{
    public int Player => player;

    public string Nickname { get; } = player.ToString(CultureInfo.InvariantCulture);

    public Room? Room { get; set; }

    public void Receive(Room room, IRoomMember sender, string text, string? id) =>
        _ = client.SendAsync(RelayMessage.Call, sender.Nickname, room.Master == sender, text);
}
