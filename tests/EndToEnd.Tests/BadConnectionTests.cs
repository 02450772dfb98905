/*
 * Checks that a request takes effect exactly once when answers get lost, the server is down or
 * much time passes in between. The tests note gold, rubies or wheat, make calls through HttpClient
 * while LostAnswers or StopServer disturbs them, then call Synchronise and compare. LostAnswers
 * calls its Lost hook when it loses an answer, and there the tests stop the server or move its
 * clock.
 */
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

public sealed class BadConnectionTests : GameWithServer
{
    private const int Farm = 1005;
    private const int FreeSlot = 5018;
    private const int Wheat = 101;

    /// <summary>Each request reaches the server twice here; nothing may cost or bring anything twice.</summary>
    [Fact]
    public void A_farm_is_built_works_and_is_harvested_once_though_every_answer_is_lost_once()
    {
        HttpClient.AnswerWith(new LostAnswers());
        SignIn();
        var (gold, wheat) = (PlayerData.PlayerGolds, PlayerData.GetValueForID(Wheat));

        var farm = Read(HttpClient.CreateBuilding(Farm, FreeSlot, false));
        Assert.Equal(("upgrading", 0), (farm.status, farm.level));
        ServerClock.Advance(TimeSpan.FromSeconds(30));
        Assert.Equal("idle", Read(HttpClient.RefreshBuilding(FreeSlot, Farm)).status);
        Synchronise();
        // Done twice, the building would have cost 200.
        Assert.Equal(gold - 100, PlayerData.PlayerGolds);

        Assert.Equal(3, Read(HttpClient.MakeItem(Wheat, FreeSlot, 3, false, false)).work_items.Length);
        ServerClock.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal("idle", Read(HttpClient.RefreshBuilding(FreeSlot, Farm)).status);
        Synchronise();
        // Three items cost 3 gold on top of the 100 for the farm and bring 3 wheat; a repeated
        // order or harvest would show here as a larger difference.
        Assert.Equal((gold - 103, wheat + 3), (PlayerData.PlayerGolds, PlayerData.GetValueForID(Wheat)));
        Assert.False(WebExceptionReseter.ReturnToLogin);
    }

    [Fact]
    public void A_call_made_while_the_server_is_down_arrives_when_it_is_back()
    {
        SignIn();
        var rubies = PlayerData.GetValueForID(3002);
        StopServer();

        var call = HttpClient.AddRubies(7);
        for (var i = 0; i < 3; i++)
            Wait(Time.RealDelay(2));
        // The call must neither fail nor give up while nobody answers, or there would be nothing
        // left to arrive later.
        Assert.False(call.IsCompleted);
        StartServer();
        Wait(call);

        Synchronise();
        Assert.Equal(rubies + 7, PlayerData.GetValueForID(3002));
        Assert.Equal(0, HttpClient.CallsCounter);
    }

    [Fact]
    public void What_the_server_did_before_it_fell_is_not_done_again()
    {
        SignIn();
        var rubies = PlayerData.GetValueForID(3002);
        var fallen = false;
        HttpClient.AnswerWith(new LostAnswers
        {
            Lost = () =>
            {
                // Lost may run again for a later answer; only the first may stop the server, or
                // the one started below would fall too.
                if (fallen)
                    return;
                StopServer();
                fallen = true;
            },
        });

        var call = HttpClient.AddRubies(7);
        // The server may be started only after it has fallen, and it falls inside the hook while
        // the game loop steps.
        Assert.True(GameLoop.StepUntil(() => fallen));
        StartServer();
        Wait(call);

        Synchronise();
        Assert.Equal(rubies + 7, PlayerData.GetValueForID(3002));
    }

    [Fact]
    public void What_was_asked_before_a_long_sleep_is_not_done_again_but_called_uncertain()
    {
        // Client and server must share one clock, so that the eleven minutes pass for both.
        Time.Clock = ServerClock;
        SignIn();
        var rubies = PlayerData.GetValueForID(3002);
        bool hasSlept = false;
        HttpClient.AnswerWith(new LostAnswers
        {
            Lost = () =>
            {
                if (!hasSlept)
                    ServerClock.Advance(TimeSpan.FromMinutes(11));
                hasSlept = true;
            },
        });

        Task<string?> call = null!;
        // The call is made inside a press of a button, so that TakeLostPress can report afterwards
        // that a press was left without a clear outcome.
        PendingPress.Run(new Button("Buy"), () => call = HttpClient.AddRubies(7));
        Assert.False(Wait(call).IsJudged());
        Assert.Equal((true, true), (WebExceptionReseter.ReturnToLogin, HttpClient.TakeLostPress()));

        Synchronise();
        // The caller was told nothing certain, yet the first request had been carried out: 7 more,
        // not 14 and not 0.
        Assert.Equal(rubies + 7, PlayerData.GetValueForID(3002));
    }

    private static BulkBuilding Read(Task<string?> call) => GameJson.Read<BulkBuilding>(Wait(call) ?? "");
}
