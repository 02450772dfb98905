using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Duels;
using Velmor.Rules.Records;
using Velmor.Startup;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>The game in the arena of a server on which somebody else plays.</summary>
public sealed class DuelTests : GameWithServer
{
    private readonly string _device = Directory.CreateTempSubdirectory("velmor-device").FullName;

    public DuelTests()
    {
        DataFolder.Open(_device);
        ServiceAddresses.GameServer = HttpClient.Hostname;
        GameScenes.Register();
        Localization.ReadXml();
        SignIn();
        FightLaunch.Begin(FightTypeEnum.Arena, 0);
        Garrison.FillUp();
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(_device, recursive: true);
    }

    [Fact]
    public void Whoever_finds_nobody_plays_the_computer_within_25_seconds()
    {
        Wait(PhSelectFight.PrepeareFight());
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == OpponentScene.Name));
        double began = Time.RealNow;
        Assert.True(GameLoop.StepUntil(() => Ph_SinglePlayerMainController.SinglePlayerFight));
        Assert.InRange(Time.RealNow - began, 9, 25);
        Assert.True(GameLoop.StepUntil(() => Ph_SinglePlayerMatchController.instance?.matchstarted == true));
    }

    [Fact]
    public void Two_play_and_a_line_that_breaks_is_mended()
    {
        var other = new Opponent();
        Wait(other.Enter());
        // Nobody's village is as new as this one when he meets others.
        ServerClock.Advance(TimeSpan.FromMinutes(1));
        var friend = new InvitesData { type = InvitesData.Fight, room = "table" };
        FriendlyFights.Last = friend;
        var fight = Begin(other);
        Assert.Equal(1, fight.OwnSide);

        int slot = Enumerable.Range(0, 4).First(slot => fight.Hand.Judge(slot, new(6, 0)) == CardVerdict.Fine);
        fight.Hand.Play(slot, new(6, 0));
        var display = SceneManager.FindComponent<FightDisplay>()!;
        Assert.NotEmpty(display.Units);
        StepUntil(() => display.Units.Values.Any(unit => unit.Unit.IsReady));

        ConnectionLogic.Current!.Break();
        double broke = Time.RealNow;
        StepUntil(() => display.Units.Count == 0);
        StepUntil(() => display.Units.Count > 0);
        Assert.InRange(Time.RealNow - broke, 0, 10);

        // Nobody reaches the server for longer than a place is kept. He does not read that he has lost, but goes in as if the
        // program had been started again.
        FriendlyFights.Last = null;
        LoginFlow.loggedIn = true;
        string server = HttpClient.Hostname;
        HttpClient.Hostname = "http://127.0.0.1:9";
        ConnectionLogic.Current!.Break();
        Assert.True(GameLoop.StepUntil(() => ConnectionLogic.Current is null, limitSeconds: 60));
        HttpClient.Hostname = server;
        StepUntil(() => ConnectionLogic.Current?.Opponent is not null);
        Assert.True(GameLoop.StepUntil(() => SceneManager.FindComponent<DuelMatch>()?.Fight is { } again && again != fight, limitSeconds: 20));
        fight = SceneManager.FindComponent<DuelMatch>()!.Fight;
        StepUntil(() => fight.Phase == BattlePhase.Running && SceneManager.FindComponent<FightDisplay>()!.Units.Count > 0);
        Assert.Equal(4, Enumerable.Range(0, 4).Count(slot => fight.Hand.Card(slot) is not null));
        // One more round is one with the same friend.
        Assert.Equal(friend, FriendlyFights.Last);

        Wait(other.Surrender());
        StepUntil(() => fight.Ending is not null);
        Assert.Equal(FightResult.WON, fight.Ending!.Result);
        StepUntil(() => Modals.Top is EndPanel && UiTest.Has("+600"));
        foreach (var (word, text) in new[] { ("true", "txtFightInvitationContent"), ("false", "txtFightRefuseInvitationContent") })
        {
            InvitePanelLogic.Take(friend with { first = word, accepted = word == "true" ? "" : "false", user_name = "Ann" });
            StepUntil(() => UiTest.Has($"Ann {Vars.read_lok(text)}"));
            Assert.Equal(word == "true", InvitePanelLogic.ShouldOpen);
        }
        Wait(other.Leave());
        var line = ConnectionLogic.Current;
        ConnectionLogic.Leave();
        Wait(line!.Closed);
        Assert.Null(Wait(UnfinishedDuel.FindWay()));
    }

    /// <summary>To the game the line was broken for a moment: no frame counts the hours in which a computer sleeps.</summary>
    [Fact]
    public void Who_wakes_his_computer_long_after_the_end_reads_how_it_ended()
    {
        var other = new Opponent();
        Wait(other.Enter());
        ServerClock.Advance(TimeSpan.FromMinutes(1));
        Begin(other);
        LoginFlow.loggedIn = true;
        ConnectionLogic.Current!.Break();
        SleepUntilClosed(other);
        Assert.True(GameLoop.StepUntil(() => UiTest.Texts.Any(static text =>
            text.StartsWith(Vars.read_lok("emailtitletext_01a"), StringComparison.Ordinal)
            && text.EndsWith(Vars.read_lok("mail_duel"), StringComparison.Ordinal))));
        Wait(other.Leave());
    }

    [Fact]
    public void Friends_who_have_agreed_meet_in_a_room_of_their_own()
    {
        var friend = new Opponent();
        Wait(friend.Enter());
        var launch = FightLaunch.Begin(FightTypeEnum.FriendlyFight, 4);
        launch.Friend = friend.Player;
        Vars.json_room = Guid.NewGuid().ToString();
        Garrison.FillUp();
        Assert.True(Wait(PhSelectFight.PrepeareFight()));
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == PhUIController.Scene));
        var room = SceneManager.FindComponent<VMConnectionLogic>()!;
        // He says no, and thinks better of it.
        AtServer(turn => Server.Domain.Post.Write(turn, "", "",
            new InvitesData { type = InvitesData.Fight, user_id = $"{friend.Player}", accepted = "false" }.ToDictionary(), isCall: true));
        Assert.True(GameLoop.StepUntil(() => room.IsRefused, limitSeconds: 20));
        Pass(friend.Meet(Vars.json_room, isReady: false));
        StepUntil(() => friend.HasHeard("\"ready\":false"));
        Pass(friend.Meet(Vars.json_room, isReady: false));
        StepUntil(() => UiTest.Has("Ben"));
        Assert.False(room.IsRefused);
        UiTest.Click("Ready");
        StepUntil(() => friend.HasHeard("\"ready\":true"));
        Assert.False(room.AreBothReady);
        Pass(friend.Accept(PlayerData.PlayerID));
        Pass(friend.Meet(Vars.json_room, isReady: true));
        StepUntil(() => ConnectionLogic.Current is not null);
        Pass(friend.GoTo());
        StepUntil(() => ConnectionLogic.Current?.Opponent is not null);
        Assert.True(GameLoop.StepUntil(() => SceneManager.FindComponent<DuelMatch>()?.Fight is not null, limitSeconds: 20));
        var fight = SceneManager.FindComponent<DuelMatch>()!.Fight;
        StepUntil(() => fight.Phase == BattlePhase.Running);
        Assert.Equal(0, fight.OwnSide);
        Wait(friend.Surrender());
        StepUntil(() => fight.Ending is { Result: FightResult.WON });
        Wait(friend.Leave());
        var line = ConnectionLogic.Current;
        ConnectionLogic.Leave();
        Wait(line!.Closed);
    }

    [Fact]
    public void A_friend_who_does_not_come_after_all_is_told_of_on_the_island()
    {
        var friend = new Opponent();
        Wait(friend.Enter());
        FightLaunch.Begin(FightTypeEnum.FriendlyFight, 4).Friend = friend.Player;
        Vars.json_room = Guid.NewGuid().ToString();
        Garrison.FillUp();
        Assert.True(Wait(PhSelectFight.PrepeareFight()));
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == PhUIController.Scene));
        Pass(friend.Meet(Vars.json_room, isReady: false));
        StepUntil(() => friend.HasHeard("\"ready\":false"));
        Pass(friend.Meet(Vars.json_room, isReady: true));
        StepUntil(() => SceneManager.FindComponent<VMConnectionLogic>()!.Friend is not null);
        Pass(friend.Accept(PlayerData.PlayerID));
        UiTest.Click("Ready");
        StepUntil(() => ConnectionLogic.Current is not null);
        Assert.True(GameLoop.StepUntil(() => SceneManager.FindComponent<DuelMatch>()?.Fight is not null, limitSeconds: 20));

        LoginFlow.loggedIn = true;
        ServerClock.Advance(TimeSpan.FromSeconds(40));
        StepUntil(() => SceneManager.Current?.Name != FightScene.Name);
        Assert.True(GameLoop.StepUntil(() => UiTest.Has(Vars.read_lok("mail_duel_void"))));
        Wait(friend.Leave());
    }

    [Fact]
    public void Another_round_is_asked_of_the_friend()
    {
        var friend = new Opponent();
        Wait(friend.Enter());
        AtServer(turn => turn.Player.Friends.Add(friend.Player));
        string room = Guid.NewGuid().ToString();
        FriendlyFights.PlayOn(new() { type = InvitesData.Fight, user_id = $"{friend.Player}", friend_id = friend.Code, room = room });
        bool isCalled = false;
        StepUntil(() =>
        {
            AtServer(turn => isCalled = turn.Others[0].Player.Letters.Exists(letter => letter.IsCall && letter.Data.ContainsValue(room)), friend.Player);
            return isCalled;
        });

        // He has gone home and challenges anew: he is told where the player sits, and no longer asked.
        var challenge = new InvitesData { type = InvitesData.Fight, user_id = $"{friend.Player}", first = "true", room = "new" };
        Assert.False(FriendlyFights.Settle(challenge with { user_id = $"{friend.Player + 1}" }));
        Assert.False(FriendlyFights.Settle(challenge with { first = "false", accepted = "false", room = room }));
        Assert.True(FriendlyFights.Settle(challenge));
        InvitesData[] calls = [];
        StepUntil(() =>
        {
            AtServer(turn => calls = [.. turn.Others[0].Player.Letters.Where(letter => letter.IsCall).Select(letter => InvitesData.Of(letter.Data))],
                friend.Player);
            return calls.Any(call => call.accepted == "true");
        });
        Assert.Equal(room, Assert.Single(calls).room);

        // Each has said yes to another room, as when a link crosses a challenge: both hear it, and take the same one.
        foreach (string his in new[] { "", "z" })
        {
            InvitePanelLogic.ShouldOpen = true;
            Assert.True(FriendlyFights.Settle(challenge with { first = "false", accepted = "true", room = his }));
            Assert.False(InvitePanelLogic.ShouldOpen);
            Assert.Equal(("", ""), (Vars.json_room, FriendlyFights.Last!.room));
        }
        Wait(friend.Leave());
    }

    /// <summary>The two find each other in the arena, and it begins.</summary>
    private DuelFight Begin(Opponent other)
    {
        Wait(PhSelectFight.PrepeareFight());
        StepUntil(() => other.Match is not null);
        var gone = other.GoTo();
        StepUntil(() => gone.IsCompleted);
        StepUntil(() => ConnectionLogic.Current?.Opponent is not null);
        // The field is built by other threads, which no clock hurries.
        Assert.True(GameLoop.StepUntil(() => SceneManager.FindComponent<DuelMatch>()?.Fight is not null, limitSeconds: 20));
        var fight = SceneManager.FindComponent<DuelMatch>()!.Fight;
        StepUntil(() => fight.Phase == BattlePhase.Running);
        return fight;
    }

    /// <summary>The other gives up, and nobody can come to the room any more. No frame passes meanwhile.</summary>
    private void SleepUntilClosed(Opponent other) => Task.Run(async () =>
    {
        // No faster than the other hears of it: he is to give up before the place is lost.
        for (; !other.HasHeard(DuelRules.OpponentAway); await other.Nod())
            ServerClock.Advance(TimeSpan.FromSeconds(DuelRules.Beat));
        await other.Surrender();
        while (await other.Join())
            ServerClock.Advance(TimeSpan.FromSeconds(1));
    }).GetAwaiter().GetResult();
}
