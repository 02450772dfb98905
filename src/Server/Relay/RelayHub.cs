using Microsoft.AspNetCore.SignalR;
using Velmor.Rules.Records;
using Velmor.Server.Rest;

namespace Velmor.Server.Relay;

/// <summary>Where players come in. Who somebody is follows from the session, never from what is said.</summary>
internal sealed class RelayHub(Rooms rooms, Lines lines, Players players, IHubContext<RelayHub> hub) : Hub
{
    public const string Address = "/relay";

    private Visitor? Visitor
    {
        get => Context.Items[nameof(Visitor)] as Visitor;
        set => Context.Items[nameof(Visitor)] = value;
    }

    public override async Task OnConnectedAsync()
    {
        if (await players.FindSession(Context.GetHttpContext()!.Request.Token()) is { } session)
            lines.Add(Visitor = new Visitor(session, hub.Clients.Client(Context.ConnectionId), lines, Context.Abort));
        else
            Context.Abort();
    }

    public override Task OnDisconnectedAsync(Exception? exception)
    {
        if (Visitor is not { } visitor)
            return Task.CompletedTask;
        // Whose program ends, his line does as well. Nobody closes it where the network is away.
        visitor.HasFallenSilent |= exception is OperationCanceledException;
        Leave();
        lines.Remove(visitor);
        return Task.CompletedTask;
    }

    /// <summary>False: there is no such room, or it is full.</summary>
    public bool Join(string room)
    {
        Leave();
        if (Visitor is { } visitor)
            visitor.Room = rooms.Join(room, visitor);
        return Visitor?.Room is not null;
    }

    /// <summary>Joins the room that an invitation names, and opens it for whoever comes first. False: it is full.</summary>
    public bool Meet(string room)
    {
        Leave();
        if (Visitor is { } visitor && Guid.TryParseExact(room, "D", out var name))
            visitor.Room = rooms.Meet($"friends_{name}", visitor);
        return Visitor?.Room is not null;
    }

    public void Leave()
    {
        if (Visitor is not { Room: { } room } visitor)
            return;
        visitor.Room = null;
        rooms.Leave(room, visitor);
    }

    /// <param name="id">The same for a message that is sent again.</param>
    public async Task Send(RelayTarget target, string? text, string? id)
    {
        if (Visitor is not { Room: { } room } visitor)
            return;
        room.Send(visitor, target, text ?? "", id);
        // Nothing more is read from this line meanwhile: who reports faster than that is done waits for himself.
        await visitor.Report;
    }
}
