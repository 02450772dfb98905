using System.Net;
using System.Net.Sockets;
using messages;
using Velmor.Datagrams;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Server.Tests;

/// <summary>Lane fights as the server sees them: results over the message service, and two who meet in the lobby.</summary>
public sealed class LaneFightTests
{
    /// <summary>Somebody is sent out: from then on there is something to lose.</summary>
    internal static readonly byte[] s_unit = [(byte)NetworkActionE.UnitSpawnServer, 0, 0, 0];

    [Fact]
    public async Task Results_come_in_frames_and_only_from_their_player()
    {
        await using var server = await TestServer.Start();
        var anna = await server.SignIn("anna");
        Assert.True(await Ask(server, RPCMessageID.IncrementBattlePointsRequest, Points(anna.Ticket, 600)));
        Assert.False(await Ask(server, RPCMessageID.MonsterAttackWonRequest, Points("stolen", 1)));
        Assert.Equal((600, 1), (await Amount(anna, CounterIds.CounterPowerPoints), await Amount(anna, CounterIds.Fights)));
    }

    /// <summary>Only developers fight monsters and ships in lanes.</summary>
    [Theory]
    [InlineData(RPCMessageID.IncrementBattlePointsRequest, false)]
    [InlineData(RPCMessageID.FightsWonRequest, true)]
    [InlineData(RPCMessageID.MonsterAttackWonRequest, false)]
    [InlineData(RPCMessageID.LavaIslandWonRequest, false)]
    [InlineData(RPCMessageID.ShipAttackWonRequest, false)]
    [InlineData(RPCMessageID.IncrementSuperTrooperCounterRequest, false)]
    public async Task A_common_server_believes_no_victory_of_a_kind_that_nobody_fights_there(RPCMessageID what, bool isCounted)
    {
        await using var server = await TestServer.Start(change: static options => options with { PaysOnTrust = false });
        var anna = await server.SignIn("anna");
        Assert.Equal(isCounted, await Ask(server, what, Points(anna.Ticket, 1)));
    }

    [Fact]
    public async Task What_is_no_frame_of_ours_ends_the_connection()
    {
        await using var server = await TestServer.Start();
        using var connection = await Connect(server);
        await connection.SendAsync(new byte[] { 0, 49, 255, 255, 255, 255 });
        Assert.Equal(0, await connection.ReceiveAsync(new byte[10]));
    }

    /// <summary>Whoever gave up before a gate was hit tells 0. Nobody wins in less time than it takes, or from somebody who never had to fight.</summary>
    [Theory]
    [InlineData(600, 200, 1, 1)]
    [InlineData(600, 0, 1, 0)]
    [InlineData(600, 600, 0, 0)]
    [InlineData(600, 200, 0, 0, 11)]
    [InlineData(600, 0, 0, 0, 60, false)]
    public async Task Two_meet_speak_and_count_only_what_both_tell(
        ulong annasPoints, ulong bensPoints, int counted, int bensFights, int seconds = 13, bool isFought = true)
    {
        await using var server = await TestServer.Start();
        var (anna, ben) = (await server.SignIn("anna"), await server.SignIn("ben"));
        using (var first = await LobbyGuest.Connect(server, anna))
        using (var second = await LobbyGuest.Connect(server, ben))
        {
            await LobbyGuest.Meet(server, first, second);
            Assert.True(Serializer.Deserialize<MatchmakerMatchResponseT>(first.Heard[0], out var toAnna));
            Assert.True(Serializer.Deserialize<MatchmakerMatchResponseT>(second.Heard[0], out var toBen));
            Assert.NotEqual(toAnna.Master, toBen.Master);

            first.Peer.Send([1, 2, 3]);
            second.Peer.Send([4]);
            if (isFought)
                first.Peer.Send(s_unit);
            await LobbyGuest.Pass(server, seconds, first, second);
            Assert.Equal<byte[]>([[4]], first.Heard[1..]);
            Assert.Equal<byte[]>(isFought ? [[1, 2, 3], s_unit] : [[1, 2, 3]], second.Heard[1..]);
        }

        bool isOld = seconds > 12;
        Assert.Equal(isOld, await Ask(server, RPCMessageID.IncrementBattlePointsRequest, Points(anna.Ticket, annasPoints)));
        Assert.Equal(0, await Amount(anna, CounterIds.Fights));
        Assert.Equal(isOld, await Ask(server, RPCMessageID.IncrementBattlePointsRequest, Points(ben.Ticket, bensPoints)));
        Assert.True(await Ask(server, RPCMessageID.FightsWonRequest, Points(anna.Ticket, 1)));
        Assert.True(await Ask(server, RPCMessageID.FightsLostRequest, Points(ben.Ticket, 1)));
        var ranking = GameJson.Read<PvpUsersResponse>((await anna.Get("api/pvp/rank")).Text);
        Assert.Equal(counted * 25, ranking.user.match_points);
        Assert.Equal((counted, bensFights), (await Amount(anna, CounterIds.Fights), await Amount(ben, CounterIds.Fights)));
        Assert.Equal(counted * 600, await Amount(anna, CounterIds.CounterPowerPoints));
        // Whoever has told the end himself knows it.
        Assert.DoesNotContain("fight_report", (await ben.Get("api/user/messages")).Text);
    }

    /// <summary>
    /// And hears so by mail. Unless the other one's machine told him at once that he has lost, which he did not believe, or the other
    /// one says that he has lost himself, before anybody was missed.
    /// </summary>
    [Theory]
    [InlineData(600, false, 600, 0)]
    [InlineData(600, true, 0, 0)]
    [InlineData(200, false, 200, 1)]
    [InlineData(0, false, 0, 1)]
    public async Task Whoever_leaves_has_lost(ulong annasPoints, bool hasObjected, int gain, int bensFights)
    {
        await using var server = await TestServer.Start();
        var (anna, ben) = (await server.SignIn("anna"), await server.SignIn("ben"));
        using (var stays = await LobbyGuest.Connect(server, anna))
        using (var leaves = await LobbyGuest.Connect(server, ben))
        {
            await LobbyGuest.Meet(server, stays, leaves);
            stays.Peer.Send(s_unit);
            if (hasObjected)
                Assert.False(await Ask(server, RPCMessageID.IncrementBattlePointsRequest, Points(ben.Ticket, 400)));
            await LobbyGuest.Pass(server, 13, stays, leaves);
            leaves.Peer.Disconnect();
            await LobbyGuest.Until(server, () => stays.Peer.State != PeerState.Connected, stays, leaves);
        }

        Assert.True(await Ask(server, RPCMessageID.IncrementBattlePointsRequest, Points(anna.Ticket, annasPoints)));
        Assert.Equal((gain, bensFights), (await Amount(anna, CounterIds.CounterPowerPoints), await Amount(ben, CounterIds.Fights)));
        string[] winners = [.. GameJson.Read<Dictionary<long, string>>((await ben.Get("api/user/messages")).Text).Values
            .Select(static letter => GameJson.Read<EmailContentData>(letter).data["target_name"])];
        Assert.Equal(hasObjected ? [] : [GameJson.Read<PvpUsersResponse>((await anna.Get("api/pvp/rank")).Text).user.username], winners);
    }

    internal static IncrementBattlePointsRequestT Points(string token, ulong points) =>
        new() { Authorization = new() { Value = token }, Points = points };

    internal static async Task<int> Amount(Client player, int counter)
    {
        var bulk = await player.Bulk();
        return bulk.user_counters.Where(c => c.id == counter).Sum(c => c.amount);
    }

    private static async Task<Socket> Connect(TestServer server)
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        await socket.ConnectAsync(IPAddress.Loopback, await server.MessagePort());
        return socket;
    }

    internal static async Task<bool> Ask(TestServer server, RPCMessageID what, IncrementBattlePointsRequestT request)
    {
        Assert.True(Serializer.Deserialize<IncrementBattlePointsResponseT>(await Exchange(server, what, request), out var answer));
        return answer.Result;
    }

    /// <summary>Sends a frame in two pieces, behind one that nobody knows, and takes the answer.</summary>
    internal static async Task<byte[]> Exchange<T>(TestServer server, RPCMessageID what, T request)
        where T : class
    {
        using var connection = await Connect(server);
        byte[] bytes = [.. Serializer.Frame(999, [1, 2]), .. Serializer.Frame(what, request)];
        await connection.SendAsync(bytes.AsMemory(0, 11));
        await connection.SendAsync(bytes.AsMemory(11));
        var frames = new FrameReader();
        var buffer = new byte[2048];
        while (true)
        {
            int length = await connection.ReceiveAsync(buffer);
            Assert.NotEqual(0, length);
            frames.Add(buffer.AsSpan(0, length));
            if (!frames.TryTake(out ushort id, out var payload))
                continue;
            Assert.Equal((ushort)what + 1, id);
            return payload;
        }
    }
}
