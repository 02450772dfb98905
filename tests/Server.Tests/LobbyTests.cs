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

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Who_floods_a_fight_or_hardly_listens_to_it_has_left_it(bool floods)
    {
        await using var server = await TestServer.Start();
        var (anna, ben) = (await server.SignIn("anna"), await server.SignIn("ben"));
        using var talker = await LobbyGuest.Connect(server, anna);
        using var listener = await LobbyGuest.Connect(server, ben);
        foreach (var guest in new[] { talker, listener })
            guest.Queue();
        await LobbyGuest.Until(server, () => talker.Heard.Count + listener.Heard.Count == 2, talker, listener);

        // Whoever leaves at once has not fought.
        var fought = server.Clock.GetUtcNow().AddSeconds(13);
        while (server.Clock.GetUtcNow() < fought)
        {
            var next = server.Clock.GetUtcNow() + TimeSpan.FromSeconds(1);
            await LobbyGuest.Until(server, () => server.Clock.GetUtcNow() >= next, talker, listener);
        }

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
        Assert.True(await LaneFightTests.Ask(server, RPCMessageID.IncrementBattlePointsRequest, LaneFightTests.Points(stayed.Token, 600)));
        Assert.Equal(600, await LaneFightTests.Amount(stayed, CounterIds.CounterPowerPoints));
        Assert.Equal(0, await LaneFightTests.Amount(gone, CounterIds.CounterPowerPoints));
    }
}
