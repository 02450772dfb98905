using System.Net;
using System.Net.Sockets;
using messages;
using Zurazar;

namespace Velmor.Server.LaneFight;

/// <summary>
/// The second entrance of the server, for what lane fights tell and ask: short frames over a connection of their own.
/// </summary>
internal sealed class MessageService : IAsyncDisposable
{
    /// <summary>A game asks one thing on each, and one after the other.</summary>
    private const int MostLinesFromOneAddress = 200;

    /// <summary>Nobody stays longer without a word.</summary>
    private static readonly TimeSpan s_patience = TimeSpan.FromSeconds(30);

    private readonly Doorkeeper _door = new(MostLinesFromOneAddress);
    private readonly TcpListener _listener;
    private readonly Tickets _tickets;
    private readonly LaneResults _results;
    private readonly LobbyHost _lobby;
    private readonly Action<Exception> _onFailure;
    private readonly CancellationTokenSource _end = new();
    private readonly Task _work;

    public MessageService(TcpListener listener, LaneResults results, LobbyHost lobby, Tickets tickets, Action<Exception> onFailure)
    {
        (_listener, _results, _lobby, _tickets, _onFailure) = (listener, results, lobby, tickets, onFailure);
        _work = Welcome();
    }

    public int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    public async ValueTask DisposeAsync()
    {
        await _end.CancelAsync();
        _listener.Stop();
        await _work;
        _end.Dispose();
    }

    private async Task Welcome()
    {
        while (!_end.IsCancellationRequested)
        {
            try
            {
                _ = Receive(await _listener.AcceptSocketAsync(_end.Token));
            }
            catch (Exception error) when (error is OperationCanceledException or ObjectDisposedException)
            {
                return;
            }
            catch (SocketException)
            {
                // He was gone before he was let in.
            }
        }
    }

    private async Task Receive(Socket socket)
    {
        using var connection = socket;
        var address = (socket.RemoteEndPoint as IPEndPoint)?.Address;
        if (!_door.Enter(address))
            return;
        await Serve(socket);
        _door.Leave(address);
    }

    private async Task Serve(Socket socket)
    {
        // Whoever is still being answered while the service ends finds its source gone, but not this.
        var end = _end.Token;
        try
        {
            var frames = new FrameReader();
            var buffer = new byte[2048];
            while (true)
            {
                using var patience = CancellationTokenSource.CreateLinkedTokenSource(end);
                patience.CancelAfter(s_patience);
                int length = await socket.ReceiveAsync(buffer, patience.Token);
                if (length == 0)
                    return;
                frames.Add(buffer.AsSpan(0, length));
                while (frames.TryTake(out ushort id, out var payload))
                {
                    if (await Answer(socket, (RPCMessageID)id, payload) is { } answer)
                        await socket.SendAsync(answer, patience.Token);
                }
            }
        }
        catch (Exception error) when (error is OperationCanceledException or SocketException or InvalidDataException)
        {
            // Gone, silent for too long, or not one of ours.
        }
        catch (Exception error)
        {
            _onFailure(error);
        }
    }

    private async Task<byte[]?> Answer(Socket socket, RPCMessageID id, byte[] payload)
    {
        switch (id)
        {
            case RPCMessageID.MatchRequest:
                var asking = Serializer.Deserialize<MatchRequestT>(payload, out var match) ? Who(match.Authorization) : null;
                return Serializer.Frame(RPCMessageID.MatchResponse, new MatchResponseT
                {
                    Result = asking != null,
                    Pause = asking is { } guest ? _lobby.PauseOf(guest) : 0,
                    // Only the port counts: behind a proxy, or in a cloud, this machine does not know by which address it is reached.
                    Host = asking != null
                        ? new HostT
                        {
                            Address = ((IPEndPoint)socket.LocalEndPoint!).Address.ToString(),
                            Port = (ushort)_lobby.Port,
                            HostType = match!.MatchType,
                        }
                        : null,
                });

            case RPCMessageID.AIResultUploadRequest:
                bool isTaken = Serializer.Deserialize<AIResultUploadRequestT>(payload, out var upload)
                    && Who(upload.Authorization) is { } player
                    && await _results.End(player, upload.Outcome, upload.Points);
                return Serializer.Frame(RPCMessageID.AIResultUploadResponse, new AIResultUploadResponseT { Result = isTaken });

            case RPCMessageID.IncrementBattlePointsRequest:
            case RPCMessageID.MonsterAttackWonRequest:
            case RPCMessageID.VillageAttackWonRequest:
            case RPCMessageID.ShipAttackWonRequest:
            case RPCMessageID.TraderItemsBoughtRequest:
            case RPCMessageID.IncrementSuperTrooperCounterRequest:
            case RPCMessageID.LavaIslandWonRequest:
            case RPCMessageID.LavaIslandLostRequest:
            case RPCMessageID.FightsWonRequest:
            case RPCMessageID.FightsLostRequest:
                // These all have the same form, and so have their answers, each with the number that follows.
                bool isCounted = Serializer.Deserialize<IncrementBattlePointsRequestT>(payload, out var counter)
                    && Who(counter.Authorization) is { } sender
                    && await _results.Take(sender, id, counter.Points);
                return Serializer.Frame(id + 1, new IncrementBattlePointsResponseT { Result = isCounted });

            default:
                return null;
        }
    }

    private int? Who(AuthorizationT? authorization) =>
        authorization is { Type: AuthorizationType.JsonToken, Value: var ticket } ? _tickets.Read(ticket)?.Player : null;
}
