using System.Collections.Concurrent;
using Microsoft.AspNetCore.SignalR.Client;
using Velmor.Players;
using Velmor.Rules;
using Velmor.Rules.Fight.Duels;
using Velmor.Rules.Records;

namespace Velmor.Server.Tests;

/// <summary>Two who fight each other over the relay, as their programs would, and as no program of ours does.</summary>
public sealed class DuelTests : IAsyncLifetime
{
    private const int Soup = 6005;

    /// <summary>All whose lines are open.</summary>
    private readonly List<Fighter> _present = [];

    private TestServer _server = null!;
    private Fighter _anna = null!, _ben = null!;

    public async ValueTask InitializeAsync()
    {
        _server = await TestServer.Start(change: options => options with { ContentFolder = ContentFolder.Path });
        (_anna, _ben) = (await Enter("anna"), await Enter("ben"));
        _server.Clock.Advance(TimeSpan.FromMinutes(1));
    }

    public async ValueTask DisposeAsync()
    {
        await _anna.Leave();
        await _ben.Leave();
        await _server.DisposeAsync();
    }

    [Fact]
    public async Task Two_meet_and_a_surrender_counts_once_for_both()
    {
        int soup = await Stock(_ben);
        string room = await Meet();
        var cleo = await Enter("cleo");
        Assert.False(await cleo.Join(room));
        await cleo.Leave();
        Assert.Equal((0, 1), (_anna.Side, _ben.Side));
        await Begin();

        // What a player claims for the other is his own.
        await _ben.Say(Calls.Surrender, "0", order: 1);
        await Until(() => _anna.Heard(Calls.ReportMessageFromVMO) is not null && _ben.Heard(Calls.ReportMessageFromVMO) is not null);
        Assert.Equal((0, 0), (_anna.Read<EndMatchData>(Calls.EndMatchData)!.winner_id, _ben.Read<EndMatchData>(Calls.EndMatchData)!.winner_id));
        Assert.Contains("\"amount\":600", _anna.Heard(Calls.ReportMessageFromVMO));

        _anna.Forget();
        await _anna.GetReady();
        await Until(() => _anna.Heard(Calls.ReportMessageFromVMO) is not null);
        Assert.Equal((1, 0, 25), await Standing(_anna));
        Assert.Equal((0, 1, 0), await Standing(_ben));
        Assert.Equal(soup - 1, await Stock(_ben));
    }

    [Fact]
    public async Task A_place_is_kept_for_half_a_minute()
    {
        string room = await Meet();
        await Begin();
        await _ben.Leave();
        await Pass(20);
        Assert.Null(_anna.Heard(Calls.EndMatchData));
        Assert.Equal(DuelRules.OpponentAway, _anna.Heard(Calls.SentMsg));

        _ben = await Enter("ben");
        Assert.True(await _ben.Join(room));
        await _ben.GetReady();
        await Until(() => _ben.Heard(Calls.OnPlayerEnter) is not null);
        // He has not trained a 6103.
        Assert.Equal([6101, 6102, 6104, 6110], _ben.Read<UnitDecks>(Calls.OnPlayerEnter)!.units_01_id);
        await Pass(20);
        Assert.Null(_anna.Heard(Calls.EndMatchData));
        Assert.Equal(DuelRules.OpponentBack, _anna.Heard(Calls.SentMsg));

        await _ben.Leave();
        await Pass(25);
        Assert.Null(_anna.Heard(Calls.EndMatchData));
        await Until(() => _anna.Heard(Calls.EndMatchData) is not null);
        Assert.Equal(0, _anna.Read<EndMatchData>(Calls.EndMatchData)!.winner_id);

        // Whoever comes back when the room is closed finds a letter.
        await Until(async () => (await _ben.Client.Get("api/user/messages")).Text.Contains(room));
        _ben = await Enter("ben");
        await Until(async () => !await _ben.Join(room));
        Assert.DoesNotContain(room, (await _anna.Client.Get("api/user/messages")).Text);
    }

    [Fact]
    public async Task Who_does_not_come_has_lost_nothing()
    {
        await Meet();
        await _anna.GetReady();
        await _ben.Leave();
        await Until(() => _anna.Heard(Calls.EndMatchData) is not null);
        Assert.Equal(-1, _anna.Read<EndMatchData>(Calls.EndMatchData)!.winner_id);
        Assert.Equal((0, 0, 0), await Standing(_ben));
    }

    /// <summary>Somebody may search for no other reason than to keep others from their fights.</summary>
    [Fact]
    public async Task Who_is_called_and_does_not_come_waits_longer_for_the_next()
    {
        await Meet();
        _anna.Forget();
        _ben.Forget();
        // While Ben is awaited, he is called to nobody else.
        var (emil, frida) = (await Enter("emil"), await Enter("frida"));
        foreach (var seeker in new[] { _ben, emil, frida })
            await seeker.Seek();
        await Until(() => emil.Heard(Calls.NewRoomData) is not null);
        Assert.Equal(frida.Id, emil.Read<ControllJSON>(Calls.NewRoomData)!.target_user_id);

        // He has sought elsewhere, so Anna waits for nothing.
        await _anna.GetReady();
        await Until(() => _anna.Heard(Calls.EndMatchData) is not null);

        var cleo = await Enter("cleo");
        foreach (var seeker in new[] { _ben, _anna, cleo })
            await seeker.Seek();
        await Until(() => cleo.Heard(Calls.NewRoomData) is not null);
        Assert.Equal(_anna.Id, cleo.Read<ControllJSON>(Calls.NewRoomData)!.attacker_user_id);
        Assert.Null(_ben.Heard(Calls.NewRoomData));
        Assert.Equal($"{DuelRules.Paused} 1", _ben.Heard(Calls.SentMsg));

        await Pass(60);
        await _ben.Seek();
        await (await Enter("dora")).Seek();
        await Until(() => _ben.Heard(Calls.NewRoomData) is not null);
    }

    /// <summary>Ben sits there and is never ready; Anna is, and leaves.</summary>
    [Theory]
    [InlineData(2, false)]
    [InlineData(20, true)]
    public async Task Who_has_waited_long_enough_may_go(int seconds, bool mayAnnaSeek)
    {
        await Meet();
        await _anna.GetReady();
        await Pass(seconds);
        await _anna.Leave();
        await Until(() => _ben.Heard(Calls.EndMatchData) is not null);

        var (anna, cleo) = (await Enter("anna"), await Enter("cleo"));
        _ben.Forget();
        foreach (var seeker in new[] { mayAnnaSeek ? _ben : anna, mayAnnaSeek ? anna : _ben, cleo })
            await seeker.Seek();
        await Until(() => cleo.Heard(Calls.NewRoomData) is not null
            && (anna.Heard(Calls.NewRoomData) ?? _ben.Heard(Calls.NewRoomData)) is not null);
        Assert.Equal((mayAnnaSeek, !mayAnnaSeek), (anna.Heard(Calls.NewRoomData) is not null, _ben.Heard(Calls.NewRoomData) is not null));
    }

    [Fact]
    public async Task Friends_are_led_to_one_room_and_fight_for_the_fun_of_it()
    {
        string table = Guid.NewGuid().ToString();
        Assert.True(await _ben.Wait(table) && await _anna.Wait(table));
        var (annas, bens) = (await _anna.Challenge(_ben), await _ben.Challenge(_anna));
        Assert.Equal(annas, bens);
        Assert.Equal(_ben.Id, RelayRooms.LeftIn(annas));
        Assert.Equal(400, (await _anna.Client.Post("api/pvp/start", new { target_user_id = 77, fight_type_id = 100, action = "FriendlyFight" })).Status);
        Assert.True(await _anna.Join(annas) && await _ben.Join(bens));
        await Begin();
        await _ben.Say(Calls.Surrender, "1", order: 1);
        await Until(() => _anna.Heard(Calls.EndMatchData) is not null);
        Assert.Equal(_ben.Id, _anna.Read<EndMatchData>(Calls.EndMatchData)!.attacker_id);
        Assert.Equal((0, 0, 0), await Standing(_anna));
    }

    [Fact]
    public async Task Strangers_keep_nobody_from_his_friends()
    {
        for (int i = 0; i < 21; i++)
        {
            var stranger = await _server.SignIn($"stranger {i}");
            Assert.Equal(200, (await stranger.Post("api/pvp/start", new { target_user_id = _anna.Id })).Status);
        }
        Assert.NotEqual("error", await _anna.Challenge(_ben));
        await Meet();
    }

    [Fact]
    public async Task An_invitation_has_room_for_two()
    {
        var cleo = await Enter("cleo");
        string room = Guid.NewGuid().ToString();
        Assert.False(await _anna.Wait("Arena"));
        Assert.True(await _anna.Wait(room) && await _ben.Wait(room));
        Assert.False(await cleo.Wait(room));
        await _ben.Leave();
        await Until(() => cleo.Wait(room));
        await cleo.Leave();
    }

    private async Task<Fighter> Enter(string name)
    {
        var fighter = await Fighter.Enter(_server, name);
        _present.Add(fighter);
        return fighter;
    }

    private async Task<string> Meet()
    {
        foreach (var player in new[] { _anna, _ben })
            await player.Seek();
        await Until(() => _anna.Heard(Calls.NewRoomData) is not null && _ben.Heard(Calls.NewRoomData) is not null);
        string room = _anna.Read<ControllJSON>(Calls.NewRoomData)!.room;
        Assert.True(await _anna.Join(room) && await _ben.Join(room));
        return room;
    }

    private async Task Begin()
    {
        await _anna.GetReady();
        await _ben.GetReady();
        await Until(() => _anna.Heard(Calls.MatchTimerLogic) is not null && _ben.Heard(Calls.MatchTimerLogic) is not null);
    }

    /// <summary>Turns the clock until something has happened.</summary>
    private Task Until(Func<bool> isDone) => Until(() => Task.FromResult(isDone()));

    private async Task Until(Func<Task<bool>> isDone)
    {
        for (int i = 0; i < 3000; i++)
        {
            if (await isDone())
                return;
            await Beat();
        }
        Assert.Fail("It did not happen.");
    }

    private async Task Pass(int seconds)
    {
        for (int i = 0; i < seconds * 10; i++)
            await Beat();
    }

    /// <summary>
    /// Time passes no faster than everybody can say that he has heard of it: on a busy machine, some would seem to have been silent
    /// for long, and lose their lines.
    /// </summary>
    private async Task Beat()
    {
        await _server.Pass(TimeSpan.FromMilliseconds(100));
        _present.RemoveAll(static fighter => fighter.HasLeft);
        await Task.WhenAll(_present.Select(static fighter => fighter.Nod()));
    }

    private static async Task<int> Stock(Fighter player) =>
        (await player.Client.Bulk()).storage.SelectMany(store => store.data.Values).Where(item => item.id == Soup).Sum(item => item.amount);

    private static async Task<(int Won, int Lost, int Points)> Standing(Fighter player)
    {
        var statistics = GameJson.Read<PvpUsersResponse>((await player.Client.Get("api/pvp/rank")).Text).user;
        return (statistics.match_won, statistics.match_lost, statistics.match_points);
    }

    private sealed class Fighter
    {
        private readonly ConcurrentDictionary<Calls, string> _heard = [];
        private readonly HubConnection _relay;

        private Fighter(Client client, int id)
        {
            (Client, Id) = (client, id);
            _relay = new HubConnectionBuilder().WithUrl($"{client.Http.BaseAddress}relay", options =>
            {
                options.AccessTokenProvider = () => Task.FromResult<string?>(client.Token);
                options.Transports = Microsoft.AspNetCore.Http.Connections.HttpTransportType.WebSockets;
                options.SkipNegotiation = true;
            }).WithKeepAliveInterval(TimeSpan.FromSeconds(3)).Build();
            _relay.On<string, bool, string>(RelayMessage.Call, (_, _, text) => Hear(text));
        }

        public Client Client { get; }
        public int Id { get; }
        public int Side => Read<ControllJSON>(Calls.NewRoomData)!.attacker_user_id == Id ? 0 : 1;

        public static async Task<Fighter> Enter(TestServer server, string name)
        {
            var client = await server.SignIn(name);
            var fighter = new Fighter(client, (await client.Bulk()).user.id);
            await fighter._relay.StartAsync();
            return fighter;
        }

        public Task<bool> Join(string room) => _relay.InvokeAsync<bool>("Join", room);

        /// <summary>Looks for anybody to fight.</summary>
        public async Task Seek()
        {
            Assert.True(await Join(RelayRooms.Arena));
            await Say(Calls.SecondPlayerId, "");
        }

        /// <summary>Goes where friends wait for each other.</summary>
        public Task<bool> Wait(string room) => _relay.InvokeAsync<bool>("Meet", room);

        public Task Say(Calls kind, string payload, int? order = null) =>
            _relay.InvokeAsync("Send", RelayTarget.Master, new RelayMessage(kind, payload).ToString(), order?.ToString());

        public async Task GetReady()
        {
            await Say(Calls.SentMsg, new ReadyMessage(Id, [6101, 6102, 6103, 6104, 6110], 0, Soup).ToString());
            // Answered only when his deck was looked at: on a slow machine, the clock would run out before.
            await Client.Bulk();
        }

        public async Task<string> Challenge(Fighter friend) =>
            (await Client.Post("api/pvp/start", new { target_user_id = friend.Id, fight_type_id = 100, action = "FriendlyFight" })).Text;

        public bool HasLeft { get; private set; }

        public async Task Leave()
        {
            HasLeft = true;
            await _relay.DisposeAsync();
        }

        /// <summary>Says nothing, and is answered after all that was on its way to him.</summary>
        public Task Nod() => _relay.InvokeAsync("Send", RelayTarget.Master, "", null);

        public string? Heard(Calls kind) => _heard.GetValueOrDefault(kind);

        public T? Read<T>(Calls kind) where T : class => Heard(kind) is { } payload ? GameJson.Read<T>(payload) : null;

        public void Forget() => _heard.Clear();

        private void Hear(string text)
        {
            if (RelayMessage.Parse(text) is not { } message)
                return;
            _heard[message.Kind] = message.Payload;
            foreach (string part in message.Kind == Calls.Bulk ? GameJson.Read<string[]>(message.Payload) : [])
                Hear(part);
        }
    }
}
