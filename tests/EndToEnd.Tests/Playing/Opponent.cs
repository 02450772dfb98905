using System.Collections.Concurrent;
using Microsoft.AspNetCore.SignalR.Client;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Records;
using Velmor.Startup;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>Somebody who plays by the wire alone.</summary>
internal sealed class Opponent
{
    private static readonly int[] s_cards = [6101, 6102, 6104, 6110];

    private HubConnection _relay = null!;
    private readonly ConcurrentQueue<string> _heard = [];
    private string _token = "";

    public int Player { get; private set; }

    public string Code { get; private set; } = "";

    public ControllJSON? Match { get; private set; }

    public async Task Enter()
    {
        var account = GameJson.Read<SignInAnswer>(await HttpClient.LoginAnonymous("another device") ?? "");
        (_token, Player, Code) = (account.jwt, account.id, account.friend_id);
        _relay = new HubConnectionBuilder().WithUrl(ServiceAddresses.Relay, options =>
        {
            options.AccessTokenProvider = () => Task.FromResult<string?>(_token);
            options.Transports = Microsoft.AspNetCore.Http.Connections.HttpTransportType.WebSockets;
            options.SkipNegotiation = true;
        }).WithKeepAliveInterval(TimeSpan.FromSeconds(3)).Build();
        _relay.On<string, bool, string>(RelayMessage.Call, (_, _, text) =>
        {
            _heard.Enqueue(text);
            if (RelayMessage.Parse(text) is { Kind: Calls.NewRoomData } call)
                Match = GameJson.Read<ControllJSON>(call.Payload);
        });
        await _relay.StartAsync();
        await _relay.InvokeAsync<bool>("Join", RelayRooms.Arena);
        await Say(Calls.SecondPlayerId, "", null);
    }

    /// <summary>Waits where the invitation says.</summary>
    public async Task Meet(string room, bool isReady)
    {
        Assert.True(await _relay.InvokeAsync<bool>("Meet", room));
        string state = GameJson.Write(new FriendlyFightComm { playerId = Player, playerName = "Ben", ready = isReady });
        await _relay.InvokeAsync("Send", RelayTarget.Others, new RelayMessage(Calls.FriendlyFightCommunication, state).ToString(), null);
    }

    public bool HasHeard(string text) => _heard.Any(heard => heard.Contains(text));

    /// <summary>Asks for a fight with a friend, as the friend has.</summary>
    public async Task Accept(int friend)
    {
        // The player's own requests go on in his name while this one is answered.
        string? own = LoginFlow.mainJwt;
        LoginFlow.mainJwt = _token;
        var room = HttpClient.PvpStart(friend);
        LoginFlow.mainJwt = own;
        Match = new() { attacker_user_id = Player, room = await room ?? "" };
    }

    public async Task GoTo()
    {
        Assert.True(await Join());
        await Say(Calls.SentMsg, new ReadyMessage(Match!.attacker_user_id, s_cards, 0, -1).ToString(), null);
    }

    /// <summary>False when the room of the fight is closed.</summary>
    public Task<bool> Join() => _relay.InvokeAsync<bool>("Join", Match!.room);

    public Task Surrender() => Say(Calls.Surrender, "0", "1");

    /// <summary>Says nothing in the room of the fight, and is answered after all that was on its way to him.</summary>
    public Task Nod() => _relay.InvokeAsync("Send", RelayTarget.Master, "", null);

    public async Task Leave() => await _relay.DisposeAsync();

    private Task Say(Calls kind, string payload, string? order) =>
        _relay.InvokeAsync("Send", RelayTarget.Master, new RelayMessage(kind, payload).ToString(), order);
}
