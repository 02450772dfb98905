using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;
using Velmor.Game.Tests.Model;
using Velmor.Game.Tests.Net;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Records;
using Velmor.Social;
using Zurazar;

namespace Velmor.Game.Tests.Social;

public sealed class MailTests : PlayerFixture, IDisposable
{
    private const int Ann = 1001, Guest = 1002;

    private readonly string _folder = Directory.CreateTempSubdirectory("velmor-mail").FullName;

    public MailTests() => DataFolder.Open(_folder);

    void IDisposable.Dispose()
    {
        Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>Whoever signs in with an account is the guest of this computer for a moment.</summary>
    [Fact]
    public void Letters_that_arrive_while_somebody_else_signs_in_cost_nobody_his_mail()
    {
        PlayerData.PlayerID = Ann;
        MailStore.Restore(1, new() { data = { ["type"] = "info" } });
        Server.Answer = static _ => RecordingServer.Text(GameJson.Write(new Dictionary<long, string> { [2] = """{"data":{"type":"info"}}""" }));
        Server.Gate = new();
        var fetching = MailStore.Fetch();
        PlayerData.PlayerID = Guest;
        Server.Gate.SetResult();
        Assert.True(GameLoop.StepUntil(() => fetching.IsCompleted));
        Assert.Empty(MailStore.All);

        PlayerData.PlayerID = Ann;
        Assert.Equal(1, Assert.Single(MailStore.All).Key);
    }

    /// <summary>The server hands a letter over until it has heard that it is here.</summary>
    [Fact]
    public void A_letter_that_comes_again_after_a_restart_stays_read()
    {
        Receive();
        Assert.Contains(Server.Requests, static sent => sent.Address.EndsWith("received") && sent.Body.Contains("[2]"));
        MailStore.Change(2, static letter => letter.readed = 1);
        GameLoop.Reset();
        DataFolder.Open(_folder);
        Receive();
        Assert.Equal(1, Assert.Single(MailStore.All).Value.readed);

        void Receive()
        {
            HttpClient.Hostname = "http://game.server.test/";
            HttpClient.AnswerWith(Server);
            PlayerData.PlayerID = Ann;
            Server.Answer = static sent => RecordingServer.Text(sent.Address.EndsWith("messages")
                ? GameJson.Write(new Dictionary<long, string> { [2] = """{"data":{"type":"info"}}""" })
                : "{}");
            Assert.Null(Run(MailStore.Fetch));
        }
    }

    [Fact]
    public void The_latest_letter_stands_first_also_among_those_that_come_together()
    {
        PlayerData.PlayerID = Ann;
        MailStore.Restore(1, new() { data = { ["type"] = "info" } });
        Server.Answer = static sent => RecordingServer.Text(sent.Address.EndsWith("messages")
            ? """{"2":"{\"data\":{\"type\":\"info\"}}","3":"{\"data\":{\"type\":\"info\"}}"}"""
            : "{}");
        Assert.Null(Run(MailStore.Fetch));
        Assert.Equal([3, 2, 1], MailStore.Mail.Select(static letter => letter.Key));
    }

    /// <summary>A crowd of strangers pushes nobody out who has asked before them, and is asked in when there is room.</summary>
    [Fact]
    public void Whoever_asks_first_keeps_his_place_and_the_others_wait_at_the_server()
    {
        PlayerData.PlayerID = Ann;
        Dictionary<long, string> waiting = [];
        Server.Answer = sent => RecordingServer.Text(sent.Address.EndsWith("messages") ? GameJson.Write(waiting) : "{}");
        waiting[1] = RequestOf(1);
        Assert.Null(Run(MailStore.Fetch));
        waiting = Enumerable.Range(2, 56).ToDictionary(static id => (long)id, RequestOf);
        Assert.Null(Run(MailStore.Fetch));
        Assert.Equal(Enumerable.Range(1, 50), Askers());
        Assert.DoesNotContain(Server.Requests, static sent => sent.Address.EndsWith("received") && sent.Body.Contains("51"));

        MailStore.Remove(2, 3);
        waiting = waiting.Where(static request => request.Key > 50).ToDictionary();
        Assert.Null(Run(MailStore.Fetch));
        Assert.Equal([1, .. Enumerable.Range(4, 49)], Askers());

        static string RequestOf(int id) => $$"""{ "data": { "type": "ingame_friend_invite", "user_id": "{{id}}" } }""";
        static IEnumerable<int> Askers() => MailStore.Invitations.Select(static request => (int)request.Key).Order();
    }

    [Fact]
    public void Who_was_challenged_is_silent_only_when_all_answers_were_heard()
    {
        OpenChallenges.Add("IVO", "Ivo");
        GameLoop.Step(210);
        Assert.Null(OpenChallenges.TakeSilent());
        OpenChallenges.HaveHeardUntil(Time.RealNow);
        Assert.Equal("Ivo", OpenChallenges.TakeSilent());
        Assert.Null(OpenChallenges.TakeSilent());
    }

    [Fact]
    public void Whoever_calls_is_heard_once_and_told_so()
    {
        PlayerData.PlayerID = Ann;
        var call = new InvitesData { type = InvitesData.Fight, user_id = "1234", first = "true" }.ToDictionary();
        Server.Answer = sent => RecordingServer.Text(sent.Address.EndsWith("calls")
            ? GameJson.Write<Dictionary<string, string>[]>([new(call) { [InvitesData.CallId] = "5" }])
            : "{}");
        SceneManager.Register("island", static scene => scene.Add(new Node("Mail") { Components = { new EmailTimeCheck() } }));
        SceneManager.Load("island");
        Assert.True(GameLoop.StepUntil(() => Heard(1)));
        Assert.True(InvitePanelLogic.ShouldOpen);
        InvitePanelLogic.ShouldOpen = false;
        Assert.True(GameLoop.StepUntil(() => Heard(2)));
        Assert.False(InvitePanelLogic.ShouldOpen);

        bool Heard(int times) => Server.Requests.Count(static sent => sent.Address.EndsWith("received") && sent.Body.Contains("[5]")) == times;
    }

    [Theory]
    [InlineData(Ann, "0", "", "mail_attack_won")]
    [InlineData(Ann, "1", "", "mail_attack_lost")]
    [InlineData(Guest, "0", "", "emailcontent_01a")]
    [InlineData(Guest, "1", "", "emailcontent_01b")]
    [InlineData(Guest, "0", "arena", "emailtitletext_01b")]
    [InlineData(Guest, "1", "arena", "emailtitletext_01a")]
    public void A_report_says_who_has_won(int attacker, string winner, string room, string said)
    {
        PlayerData.PlayerID = Ann;
        var text = new MailText(new() { data = { ["type"] = "fight_report", ["attacker_id"] = $"{attacker}", ["winner_id"] = winner, ["room"] = room } });
        Assert.Contains(said, text.Title + text.Body);
    }
}
