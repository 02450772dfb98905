using messages;
using Velmor.Datagrams;
using Velmor.Rules.Entities;
using Zurazar;

namespace Velmor.Server.Tests;

public sealed class LobbyTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task The_newest_challenge_is_answered_first(bool acceptsNewest)
    {
        await using var server = await TestServer.Start();
        var cleo = await server.SignIn("cleo");
        using var first = await LobbyGuest.Connect(server, await server.SignIn("anna"));
        using var newest = await LobbyGuest.Connect(server, await server.SignIn("ben"));
        using var asked = await LobbyGuest.Connect(server, cleo);
        int player = Rules.GameJson.Read<Rules.Records.BulkUser>((await cleo.Get("api/user")).Text).id;
        foreach (var guest in new[] { asked, first, newest })
            await guest.Enter(server);
        foreach (var (number, challenger) in new[] { first, newest }.Index())
        {
            challenger.Say(RPCMessageID.MatchmakerLobbyMatchRequest, new MatchmakerLobbyMatchRequestT { User = new() { Id = (ulong)player } });
            await LobbyGuest.Until(server, () => asked.Heard.Count == number + 2, challenger, asked);
        }

        if (!acceptsNewest)
            asked.Say(RPCMessageID.MatchmakerLobbyConfirmationResponse, new MatchmakerLobbyConfirmationResponseT { Result = false });
        asked.Say(RPCMessageID.MatchmakerLobbyConfirmationResponse, new MatchmakerLobbyConfirmationResponseT { Result = true });
        await LobbyGuest.Until(server, () => asked.Has(RPCMessageID.MatchmakerLobbyMatchStart), first, newest, asked);
        var (chosen, other) = acceptsNewest ? (newest, first) : (first, newest);
        await LobbyGuest.Until(server, () => chosen.Has(RPCMessageID.MatchmakerLobbyMatchStart), first, newest, asked);
        Assert.False(other.Has(RPCMessageID.MatchmakerLobbyMatchStart));
    }

    /// <summary>Somebody is called, says one word and goes. Whoever had no time to come is none who lets others wait.</summary>
    [Theory]
    [InlineData(3, 0)]
    [InlineData(16, 60)]
    public async Task Who_had_the_time_to_come_and_did_not_is_called_to_nobody_for_a_while_and_hears_it(int seconds, int pause)
    {
        await using var server = await TestServer.Start();
        var (anna, ben) = (await server.SignIn("anna"), await server.SignIn("ben"));
        using (var guest = await LobbyGuest.Connect(server, anna))
        {
            using var left = await LobbyGuest.Connect(server, ben);
            await LobbyGuest.Meet(server, guest, left);
            guest.Peer.Send([1]);
            await LobbyGuest.Pass(server, seconds, guest, left);
            guest.Peer.Disconnect();
            await LobbyGuest.Until(server, () => left.Peer.State == PeerState.Disconnected, guest, left);
        }
        Assert.Equal((0u, (uint)pause), (await LobbyGuest.PauseOf(server, anna), await LobbyGuest.PauseOf(server, ben)));
    }

    /// <summary>He would tell of one fight and be heard of the other, and whoever has beaten him there would get nothing.</summary>
    [Fact]
    public async Task Who_plays_on_two_computers_is_called_to_one_opponent()
    {
        await using var server = await TestServer.Start();
        var (anna, ben, cleo) = (await server.SignIn("anna"), await server.SignIn("ben"), await server.SignIn("cleo"));
        using var home = await LobbyGuest.Connect(server, anna);
        using var laptop = await LobbyGuest.Connect(server, anna);
        using var first = await LobbyGuest.Connect(server, ben);
        using var second = await LobbyGuest.Connect(server, cleo);
        await LobbyGuest.Meet(server, home, laptop, first);
        second.Queue();
        await LobbyGuest.Pass(server, 3, home, laptop, first, second);
        Assert.Empty(second.Heard);

        // Ben wins, and both say so.
        (home.Heard.Count > 0 ? home : laptop).Peer.Send(LaneFightTests.s_unit);
        await LobbyGuest.Pass(server, 13, home, laptop, first, second);
        Assert.True(await LaneFightTests.Ask(server, RPCMessageID.IncrementBattlePointsRequest, LaneFightTests.Points(ben.Ticket, 600)));
        Assert.True(await LaneFightTests.Ask(server, RPCMessageID.IncrementBattlePointsRequest, LaneFightTests.Points(anna.Ticket, 200)));
        Assert.Equal(600, await LaneFightTests.Amount(ben, CounterIds.CounterPowerPoints));
    }

    /// <summary>He need not wait until his line is missed, nor until he has left the result.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Who_has_told_how_it_ended_or_whose_program_was_killed_is_called_to_the_next(bool hasTold)
    {
        await using var server = await TestServer.Start();
        var (anna, ben, cleo) = (await server.SignIn("anna"), await server.SignIn("ben"), await server.SignIn("cleo"));
        using var killed = await LobbyGuest.Connect(server, anna);
        using var first = await LobbyGuest.Connect(server, ben);
        await LobbyGuest.Meet(server, killed, first);
        killed.Peer.Send(LaneFightTests.s_unit);
        await LobbyGuest.Pass(server, 13, killed, first);
        if (hasTold)
            Assert.True(await LaneFightTests.Ask(server, RPCMessageID.IncrementBattlePointsRequest, LaneFightTests.Points(anna.Ticket, 200)));

        using var next = await LobbyGuest.Connect(server, anna);
        using var second = await LobbyGuest.Connect(server, cleo);
        second.Queue();
        next.Queue();
        // The queue's patience ends after half a minute.
        await LobbyGuest.Pass(server, hasTold ? 1 : 20, hasTold ? [killed, first, next, second] : [first, next, second]);
        Assert.Equal((1, 1), (next.Heard.Count, second.Heard.Count));
    }

    /// <summary>Two wait for each other, and the end of that fight is all that they wait for.</summary>
    [Fact]
    public async Task Who_waits_with_a_second_program_is_called_as_soon_as_the_first_has_told_its_end()
    {
        await using var server = await TestServer.Start();
        var (anna, ben, cleo) = (await server.SignIn("anna"), await server.SignIn("ben"), await server.SignIn("cleo"));
        using var home = await LobbyGuest.Connect(server, anna);
        using var first = await LobbyGuest.Connect(server, ben);
        await LobbyGuest.Meet(server, home, first);
        home.Peer.Send(LaneFightTests.s_unit);
        using var laptop = await LobbyGuest.Connect(server, anna);
        using var second = await LobbyGuest.Connect(server, cleo);
        laptop.Queue();
        second.Queue();
        await LobbyGuest.Pass(server, 13, home, first, laptop, second);
        Assert.Empty(second.Heard);

        Assert.True(await LaneFightTests.Ask(server, RPCMessageID.IncrementBattlePointsRequest, LaneFightTests.Points(anna.Ticket, 200)));
        await LobbyGuest.Pass(server, 1, home, first, laptop, second);
        Assert.Equal((1, 1), (laptop.Heard.Count, second.Heard.Count));
    }

    /// <summary>Both have gone before the server misses the one whose line broke. What the other one has told still counts for him.</summary>
    [Theory]
    [InlineData(0, 0, 600)]
    [InlineData(200, 200, 600)]
    [InlineData(600, 600, 0)]
    public async Task Whose_line_broke_has_what_the_other_one_told_before_he_left(ulong told, int annas, int bens)
    {
        await using var server = await TestServer.Start();
        var (anna, ben) = (await server.SignIn("anna"), await server.SignIn("ben"));
        using var stayed = await LobbyGuest.Connect(server, anna);
        using var silent = await LobbyGuest.Connect(server, ben);
        await LobbyGuest.Meet(server, stayed, silent);
        stayed.Peer.Send(LaneFightTests.s_unit);
        await LobbyGuest.Pass(server, 13, stayed, silent);

        stayed.Peer.Send([1]);
        await LobbyGuest.Pass(server, 1, stayed);
        Assert.True(await LaneFightTests.Ask(server, RPCMessageID.IncrementBattlePointsRequest, LaneFightTests.Points(anna.Ticket, told)));
        stayed.Peer.Disconnect();
        await LobbyGuest.Pass(server, 40, stayed);
        Assert.Equal(annas, await LaneFightTests.Amount(anna, CounterIds.CounterPowerPoints));
        Assert.Equal(bens, await LaneFightTests.Amount(ben, CounterIds.CounterPowerPoints));
        Assert.Contains("fight_report", (await ben.Get("api/user/messages")).Text);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Who_floods_a_fight_or_hardly_listens_to_it_has_left_it(bool floods)
    {
        await using var server = await TestServer.Start();
        var (anna, ben) = (await server.SignIn("anna"), await server.SignIn("ben"));
        using var talker = await LobbyGuest.Connect(server, anna);
        using var listener = await LobbyGuest.Connect(server, ben);
        await LobbyGuest.Meet(server, talker, listener);

        talker.Peer.Send(LaneFightTests.s_unit);
        // Whoever leaves at once has not fought.
        await LobbyGuest.Pass(server, 13, talker, listener);

        listener.IsSlow = !floods;
        // The whole of it would be 20 MB; a lively fight is told with a tenth as much a second.
        byte[] word = new byte[floods ? 20_000 : 1000];
        int said = 0;
        for (; said < 20_000_000 && talker.Peer.Send(word); said += word.Length)
        {
            var next = server.Clock.GetUtcNow() + TimeSpan.FromMilliseconds(10);
            await LobbyGuest.Until(server, () => server.Clock.GetUtcNow() >= next, talker, listener);
        }
        Assert.InRange(said, 300_000, 4_000_000);

        var (stayed, gone) = floods ? (ben, anna) : (anna, ben);
        Assert.True(await LaneFightTests.Ask(server, RPCMessageID.IncrementBattlePointsRequest, LaneFightTests.Points(stayed.Ticket, 600)));
        Assert.Equal(600, await LaneFightTests.Amount(stayed, CounterIds.CounterPowerPoints));
        Assert.Equal(0, await LaneFightTests.Amount(gone, CounterIds.CounterPowerPoints));
    }
}
