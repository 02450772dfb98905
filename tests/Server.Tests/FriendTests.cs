using Microsoft.Extensions.Time.Testing;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Records;
using Velmor.Rules.World;
using Velmor.Server.Domain;
using Velmor.Server.Relay;
using Velmor.Server.Storage;

namespace Velmor.Server.Tests;

/// <summary>Anna, Ben and whoever claims to be one of them.</summary>
public sealed class FriendTests : IAsyncLifetime
{
    private static readonly GameContent s_content = GameContent.Load(TestServer.SmallGame);

    private readonly string _folder = Directory.CreateTempSubdirectory("velmor-friends-").FullName;
    private readonly FakeTimeProvider _clock = new(new DateTimeOffset(2030, 1, 1, 0, 0, 0, TimeSpan.Zero));
    private Journal _journal = null!;
    private Players _players = null!;
    private FriendDesk _desk = null!;
    private SignedIn _anna = null!, _ben = null!, _cleo = null!;

    public async ValueTask InitializeAsync()
    {
        _journal = new Journal(new Database(_folder));
        _players = new Players(_journal, s_content, _clock);
        _desk = new FriendDesk(_players, _clock);
        (_anna, _ben, _cleo) = (await Join("Anna"), await Join("Ben"), await Join("Cleo"));
    }

    public async ValueTask DisposeAsync()
    {
        await _journal.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public async Task A_request_is_written_once_and_one_answer_makes_friends()
    {
        for (int press = 0; press < 3; press++)
            Assert.Equal("ok", await Write(_anna, _ben.Id, InvitesData.InGame));
        var letter = Assert.Single(await Mail(_ben));
        Assert.Equal(($"{_anna.Id}", "Anna", _anna.FriendCode), (letter.Data["user_id"], letter.Data["user_name"], letter.Data["friend_id"]));
        Assert.Empty(await Mail(_ben));

        Assert.Equal("ok", await Write(_ben, _anna.Id, InvitesData.InGameConfirmation));
        Assert.Equal("false", await Write(_ben, _anna.Id, InvitesData.InGameConfirmation));
        Assert.Equal("Ben", Assert.Single(await Mail(_anna)).Data["user_name"]);
        Assert.Equal([_ben.Id], await FriendsOf(_anna));
        Assert.Equal([_anna.Id], await FriendsOf(_ben));
    }

    [Fact]
    public async Task Nobody_becomes_a_friend_unasked()
    {
        Assert.Equal("false", await Write(_ben, _anna.Id, InvitesData.InGameConfirmation));
        // The code of somebody else, another one's session, another one's name.
        Assert.Equal("false", await Befriend(_ben, _anna.Id, _cleo.FriendCode, _ben.Token, _ben.Id));
        Assert.Equal("false", await Befriend(_ben, _anna.Id, _anna.FriendCode, _cleo.Token, _ben.Id));
        Assert.Equal("false", await Befriend(_ben, _anna.Id, _anna.FriendCode, _cleo.Token, _cleo.Id));
        Assert.Equal("UNREGISTERED", await Befriend(_ben, 77, "NOSUCH22", _ben.Token, _ben.Id));
        Assert.Equal("false", await Say(_ben, Calls.UserAddFriend, "{"));
        Assert.Empty(await FriendsOf(_anna));
        Assert.Empty(await FriendsOf(_cleo));
    }

    [Fact]
    public async Task A_friend_code_opens_the_door_until_its_owner_closes_it()
    {
        Assert.Equal("ok", await Befriend(_ben, _anna.Id, _anna.FriendCode, _ben.Token, _ben.Id));
        Assert.Equal("true", Assert.Single(await Called(_anna))["accepted"]);
        // The answer to the answer: without an end they would thank each other for ever.
        Assert.Equal("ok", await Befriend(_anna, _ben.Id, _ben.FriendCode, _anna.Token, _anna.Id));
        Assert.Empty(await Called(_ben));

        Assert.Equal("ok", await Part(_anna, _ben, _anna.Token));
        Assert.Equal("ok", await Part(_anna, _ben, _anna.Token));
        Assert.Empty(await FriendsOf(_ben));
        Assert.Equal("false", await Befriend(_ben, _anna.Id, _anna.FriendCode, _ben.Token, _ben.Id));
        Assert.Equal("false", await Part(_cleo, _ben, _anna.Token));
        Assert.Equal("ok", await Write(_anna, _ben.Id, InvitesData.InGame));
        Assert.Equal("ok", await Write(_ben, _anna.Id, InvitesData.InGameConfirmation));
        Assert.Equal([_ben.Id], await FriendsOf(_anna));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_parting_uses_up_the_links_from_before_whoever_left(bool isGuest)
    {
        string old = await CodeOf(_anna);
        _clock.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal("ok", await Befriend(_ben, _anna.Id, old, _ben.Token, _ben.Id));
        Assert.Equal("ok", isGuest ? await Part(_ben, _anna, _ben.Token) : await Part(_anna, _ben, _anna.Token));
        // "A new friend?" would greet somebody who is gone.
        Assert.Equal(isGuest ? 0 : 1, (await Called(_anna)).Count);
        Assert.Equal("false", await Befriend(_ben, _anna.Id, old, _ben.Token, _ben.Id));
        Assert.Equal("false", await Challenge(_ben, _anna, "false", Guid.NewGuid().ToString(), old));

        _clock.Advance(TimeSpan.FromMinutes(1));
        string fresh = await CodeOf(_anna);
        Assert.Equal("false", await Befriend(_ben, _anna.Id, fresh[..^1] + (fresh[^1] == '0' ? '1' : '0'), _ben.Token, _ben.Id));
        Assert.Equal("ok", await Challenge(_ben, _anna, "false", Guid.NewGuid().ToString(), fresh));
        _clock.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal("ok", await Challenge(_anna, _ben, "false", Guid.NewGuid().ToString(), await CodeOf(_ben)));
        Assert.Equal("false", await Challenge(_ben, _anna, "false", Guid.NewGuid().ToString(), fresh));

        _clock.Advance(TimeSpan.FromMinutes(1));
        fresh = await CodeOf(_anna);
        Assert.Equal("ok", await Befriend(_ben, _anna.Id, fresh, _ben.Token, _ben.Id));
        Assert.Equal([_anna.Id], await FriendsOf(_ben));
        // Others never heard of it.
        Assert.Equal("ok", await Befriend(_cleo, _anna.Id, old, _cleo.Token, _cleo.Id));
    }

    [Fact]
    public async Task Strangers_fill_neither_the_mail_nor_the_list_of_friends()
    {
        await Befriend(_ben, _anna.Id, _anna.FriendCode, _ben.Token, _ben.Id);
        await Called(_anna);
        await Challenge(_ben, _anna, "true", Guid.NewGuid().ToString());
        Assert.Equal("ok", await Write(_cleo, _anna.Id, InvitesData.InGame));
        SignedIn[] crowd = [.. await Task.WhenAll(Enumerable.Range(0, 60).Select(number => Join($"Eve {number}")))];
        var eve = crowd[0];
        Assert.Equal("ok", await Write(eve, _anna.Id, InvitesData.InGame));
        // Fifty others must not make her forget that she has asked today.
        string[] words = [.. await Task.WhenAll(crowd[1..].Select(other => Write(eve, other.Id, InvitesData.InGame)))];
        Assert.Equal(49, words.Count(static word => word == "ok"));
        Assert.Equal("ok", await Part(eve, _anna, eve.Token));
        Assert.Equal("ok", await Write(eve, _anna.Id, InvitesData.InGame));

        foreach (var each in crowd[1..])
            await Befriend(each, _anna.Id, _anna.FriendCode, each.Token, each.Id);
        Assert.Equal(10, (await FriendsOf(_anna)).Length);
        var mail = await Mail(_anna);
        Assert.Equal((50, $"{_cleo.Id}"), (mail.Count, mail[0].Data["user_id"]));
        Assert.Single(mail, letter => letter.Data["user_id"] == $"{eve.Id}");
        Assert.Equal($"{_ben.Id}", Assert.Single(await Called(_anna), call => call["type"] == InvitesData.Fight)["user_id"]);

        _clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal("ok", await Write(eve, _ben.Id, InvitesData.InGame));
    }

    [Fact]
    public async Task Who_comes_by_a_link_after_too_many_others_hears_again_that_he_has_only_asked()
    {
        for (int guest = 0; guest < 10; guest++)
        {
            var each = await Join($"Guest of Anna {guest}");
            Assert.Equal("ok", await Befriend(each, _anna.Id, _anna.FriendCode, each.Token, each.Id));
        }
        for (int time = 0; time < 2; time++)
            Assert.Equal("true", await Befriend(_ben, _anna.Id, _anna.FriendCode, _ben.Token, _ben.Id, "a lost answer"));
        Assert.Empty(await FriendsOf(_ben));
        // The same hour of another day.
        _clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal("ok", await Befriend(_cleo, _anna.Id, _anna.FriendCode, _cleo.Token, _cleo.Id));
    }

    [Fact]
    public async Task A_challenge_reaches_a_friend_once_under_its_senders_own_name()
    {
        string room = Guid.NewGuid().ToString();
        Assert.Equal("false", await Challenge(_ben, _anna, "true", room));
        await Befriend(_ben, _anna.Id, _anna.FriendCode, _ben.Token, _ben.Id);
        await Called(_anna);
        Assert.Equal("false", await Challenge(_ben, _anna, "true", "../silver"));
        Assert.Equal("ok", await Challenge(_ben, _anna, "true", room));
        Assert.Equal("ok", await Challenge(_ben, _anna, "true", room));
        var call = Assert.Single(await Called(_anna));
        Assert.Equal(("Ben", $"{_ben.Id}", room, "true"), (call["user_name"], call["user_id"], call["room"], call["first"]));

        await Challenge(_ben, _anna, "true", room);
        _clock.Advance(TimeSpan.FromMinutes(10));
        Assert.Empty(await Called(_anna));
    }

    [Fact]
    public async Task One_answer_is_enough_for_all_presses_before_it()
    {
        string room = Guid.NewGuid().ToString();
        await Befriend(_ben, _anna.Id, _anna.FriendCode, _ben.Token, _ben.Id);
        await Called(_anna);
        Assert.Equal("ok", await Challenge(_ben, _anna, "true", room));
        Assert.Single(await Called(_anna));
        // He presses again while she reads.
        Assert.Equal("ok", await Challenge(_ben, _anna, "true", Guid.NewGuid().ToString()));
        Assert.Equal("ok", await Challenge(_anna, _ben, "false", room));
        Assert.Empty(await Called(_anna));

        // Both have asked at once: his answer to her is no question.
        Assert.Equal("ok", await Challenge(_anna, _ben, "true", room));
        Assert.Equal("ok", await Challenge(_ben, _anna, "true", room));
        Assert.Equal("ok", await Challenge(_ben, _anna, "false", room, isYes: true));
        Assert.Equal("ok", await Challenge(_anna, _ben, "false", room, isYes: true));
        Assert.Equal("true", Assert.Single(await Called(_anna))["accepted"]);
    }

    [Fact]
    public async Task A_no_keeps_whoever_asked_quiet_until_the_other_asks_himself()
    {
        string room = Guid.NewGuid().ToString();
        await Befriend(_ben, _anna.Id, _anna.FriendCode, _ben.Token, _ben.Id);
        Assert.Equal("ok", await Challenge(_ben, _anna, "true", room));
        Assert.Equal("ok", await Challenge(_anna, _ben, "false", room));
        await Called(_anna);
        Assert.Equal("true", await Challenge(_ben, _anna, "true", room));
        Assert.Empty(await Called(_anna));

        // She had pressed the wrong button.
        Assert.Equal("ok", await Challenge(_anna, _ben, "true", room));
        Assert.Equal("ok", await Challenge(_ben, _anna, "true", room));
        Assert.Equal("ok", await Challenge(_anna, _ben, "false", room));
        _clock.Advance(TimeSpan.FromMinutes(5));
        Assert.Equal("ok", await Challenge(_ben, _anna, "true", room));

        // Who turns back from a fight was not bothered.
        Assert.Equal("ok", await Challenge(_anna, _ben, "false", room, isYes: true));
        Assert.Equal("ok", await Challenge(_anna, _ben, "false", room));
        Assert.Equal("ok", await Challenge(_ben, _anna, "true", room));

        // She never saw the question: somebody else's came in between.
        Assert.Equal("ok", await Challenge(_anna, _ben, "false", room, source: InvitesData.Unseen));
        Assert.Equal("ok", await Challenge(_ben, _anna, "true", room));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Who_was_not_asked_cannot_go_on_answering(bool isYes)
    {
        string room = Guid.NewGuid().ToString();
        await Befriend(_ben, _anna.Id, _anna.FriendCode, _ben.Token, _ben.Id);
        int heard = 0;
        while (heard < 100 && await Challenge(_ben, _anna, "false", room, isYes: isYes) == "ok")
            heard++;
        // A link of hers may have asked him.
        Assert.Equal(10, heard);
        // Whoever was asked is always heard.
        Assert.Equal("ok", await Challenge(_anna, _ben, "true", room));
        Assert.Equal("ok", await Challenge(_ben, _anna, "false", room, isYes: isYes));
        Assert.Equal("false", await Challenge(_ben, _anna, "false", room, isYes: isYes));
    }

    [Fact]
    public async Task Neighbours_come_to_the_lonely_and_answer_after_a_while()
    {
        await _players.Act(_anna.Id, null, changes: true, turn =>
        {
            turn.Player.Quests[10036] = new Quest { Collected = true };
            Neighbourhood.Settle(turn);
            Neighbourhood.Settle(turn);
            return Answer.Done;
        });
        var neighbour = Neighbours.All[0];
        Assert.Equal($"{neighbour.Id}", Assert.Single(await Mail(_anna)).Data["user_id"]);
        Assert.Equal("ok", await Write(_anna, neighbour.Id, InvitesData.InGame));
        Assert.Equal("ok", await Write(_anna, neighbour.Id, InvitesData.InGame));
        Assert.Empty(await Mail(_anna));
        _clock.Advance(TimeSpan.FromSeconds(10));
        Assert.Equal(InvitesData.InGameConfirmation, Assert.Single(await Mail(_anna)).Data["type"]);

        await _players.Act(_anna.Id, null, changes: true, turn =>
        {
            Neighbourhood.Befriend(turn, neighbour);
            return Answer.Done;
        });
        string room = Guid.NewGuid().ToString();
        Assert.Equal("ok", await Challenge(_anna, neighbour.Code, "true", room));
        // She may fight somebody else before she hears it.
        _clock.Advance(TimeSpan.FromMinutes(10));
        Assert.Equal(room, Assert.Single(await Called(_anna))["room"]);
        // Her no to his yes is no new challenge.
        Assert.Equal("ok", await Challenge(_anna, neighbour.Code, "false", room));
        _clock.Advance(TimeSpan.FromMinutes(1));
        Assert.Empty(await Called(_anna));
    }

    private async Task<SignedIn> Join(string name)
    {
        var player = await _players.SignIn(Identity.Device, name);
        await _players.Act(player.Id, null, changes: true, turn =>
        {
            NewGame.FoundVillage(turn, s_content.ReadStart<StartVillage>("settled"));
            turn.Player.Name = name;
            return Answer.Done;
        });
        return player;
    }

    private Task<string> Say(SignedIn player, Calls kind, string payload, string? request = null) =>
        _desk.Act(player.Id, new RelayMessage(kind, payload), request);

    /// <summary>As a client would that claims to be somebody else.</summary>
    private Task<string> Write(SignedIn player, int to, string type) => Say(player, Calls.SentMsg, GameJson.Write(new SenderMsgData
    {
        playerId = to,
        title = "Hello",
        data = new() { ["type"] = type, ["user_id"] = "1", ["user_name"] = "The Queen", ["friend_id"] = "QUEEN" },
    }));

    private Task<string> Befriend(SignedIn player, int friend, string code, string session, int claimed, string? request = null) =>
        Say(player, Calls.UserAddFriend, GameJson.Write(new FCMdata
        {
            user_id = claimed,
            friend_user_id = friend,
            friend_id = code,
            jwt = session,
        }), request);

    private Task<string> Part(SignedIn player, SignedIn friend, string session) =>
        Say(player, Calls.UserDeleteFriend, GameJson.Write(new RemoveFriendData { friend_id = friend.FriendCode, jwt = session, user_id = $"{player.Id}" }));

    private Task<string> Challenge(SignedIn player, SignedIn friend, string first, string room, string? code = null, bool isYes = false, string source = "") =>
        Challenge(player, code ?? friend.FriendCode, first, room, isYes, source);

    private Task<string> Challenge(SignedIn player, string code, string first, string room, bool isYes = false, string source = "") =>
        Say(player, Calls.InviteFriendlyFights, GameJson.Write(new FcmInviteFriendlyFight
        {
            user_id = player.Id,
            friend_id = code,
            message = new()
            {
                data = new InvitesData
                {
                    type = InvitesData.Fight,
                    room = room,
                    first = first,
                    user_id = "1",
                    user_name = "The Queen",
                    accepted = isYes ? "true" : "",
                    source = source,
                }.ToDictionary(),
            },
        }));

    private async Task<List<Letter>> Mail(SignedIn player) => await Collect(player, calls: false);

    private async Task<List<Dictionary<string, string>>> Called(SignedIn player) => [.. (await Collect(player, calls: true)).Select(letter => letter.Data)];

    private async Task<List<Letter>> Collect(SignedIn player, bool calls)
    {
        List<Letter> letters = [];
        await _players.Act(player.Id, null, changes: true, turn =>
        {
            letters = Post.Collect(turn, calls);
            Post.Confirm(turn, [.. letters.Select(static letter => letter.Id)]);
            return Answer.Done;
        });
        return letters;
    }

    /// <summary>As a link carries it.</summary>
    private async Task<string> CodeOf(SignedIn player)
    {
        string code = "";
        await _players.Act(player.Id, null, changes: false, turn =>
        {
            code = FriendCodes.Give(turn);
            return Answer.Done;
        });
        return code;
    }

    private async Task<int[]> FriendsOf(SignedIn player)
    {
        int[] friends = [];
        await _players.Act(player.Id, null, changes: false, turn =>
        {
            friends = [.. turn.Player.Friends];
            return Answer.Done;
        });
        return friends;
    }
}
