using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;
using Velmor.Game.Tests.Model;
using Velmor.Game.Tests.Net;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Social;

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
}
