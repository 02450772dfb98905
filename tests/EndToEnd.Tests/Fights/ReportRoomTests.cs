using System.Text.Json;
using Velmor.Fight;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

public sealed class ReportRoomTests : GameWithServer
{
    protected override bool PaysOnTrust => false;

    [Fact]
    public void A_report_counts_once_however_often_and_late_it_is_repeated()
    {
        SignIn();
        int won = Won();
        string report = Fight("first");
        Assert.Equal(photonResponse.TRUE, Tell(report));
        Assert.Equal(photonResponse.TRUE, Tell(report));
        StopServer();
        ServerClock.Advance(TimeSpan.FromDays(3));
        StartServer();
        Assert.Equal(photonResponse.TRUE, Tell(report));
        Assert.Equal(won + 1, Won());
        Assert.Equal(photonResponse.TRUE, Tell(Fight("second")));
        Assert.Equal(won + 2, Won());
        var cookies = GameJson.Read<BulkUnitsStats>(Wait(HttpClient.GetUnitStats()) ?? "").unit_stats[6101];
        Assert.Equal((2, 24, 6), (cookies.match_won, cookies.damage_dealt, cookies.times_spawned));
    }

    [Fact]
    public void Nobody_reports_for_somebody_else()
    {
        SignIn();
        Assert.Equal(photonResponse.FALSE,
            Wait(PhotonMessageController.SendPhotonMessage(Report(PlayerData.PlayerID + 1, LoginToken()), Calls.InsertFightResult)));
        Assert.Equal(photonResponse.FALSE, Wait(PhotonMessageController.SendPhotonMessage(Report(PlayerData.PlayerID, "guessed"), Calls.InsertFightResult)));
        Assert.Equal(photonResponse.FALSE, Wait(PhotonMessageController.SendPhotonMessage("{", Calls.InsertFightResult)));
    }

    [Fact]
    public void A_report_with_holes_is_refused_and_a_hundred_without_a_fight_win_nothing()
    {
        SignIn();
        string report = Fight("fight");
        Assert.Equal(photonResponse.FALSE, Tell(report.Replace("\"rewards\":[]", "\"rewards\":[null]")));
        Assert.Equal(photonResponse.FALSE, Tell(report.Replace("\"units\":[{", "\"units\":[null,{")));
        foreach (int number in Enumerable.Range(0, 100))
            Assert.Equal(photonResponse.FALSE, Tell(Report(PlayerData.PlayerID, LoginToken(), $"{number}")));
        Assert.Equal(photonResponse.FALSE, Tell(report.Replace("\"rewards\"", $"{new string(' ', 20_000)}\"rewards\"")));
        Assert.Equal(0, Won());

        // The longest that anybody could have to tell.
        string all = GameJson.Write(Vars.MetaUnitsD.Keys.Select(static unit => new BulkUnitStats
        {
            id = unit,
            level = 10,
            time_alive = 1_000_000,
            times_died = 10_000,
            damage_dealt = 10_000_000,
            damage_taken = 10_000_000,
            times_spawned = 10_000,
        }));
        Assert.Equal(photonResponse.TRUE, Tell(report.Replace("\"units\":[", $"\"units\":{all[..^1]},")));
    }

    private string Fight(string key)
    {
        Assert.True(Wait(FightDelivery.Announce(key, 0, FightTypeEnum.Arena, GameTime.GetEpochSeconds())));
        ServerClock.Advance(TimeSpan.FromMinutes(1));
        return Report(PlayerData.PlayerID, LoginToken(), key);
    }

    private static photonResponse? Tell(string report) => Wait(PhotonMessageController.SendPhotonMessage(report, Calls.InsertFightResult));

    private static string LoginToken()
    {
        HttpClient.SetUserToken();
        return HttpClient.Token;
    }

    private static int Won() => JsonDocument.Parse(Wait(HttpClient.GetUnitStats()) ?? "").RootElement.GetProperty("match_won").GetInt32();

    private static string Report(int player, string token, string key = "") => GameJson.Write(new InsertFightData
    {
        key = key,
        id = FightIds.AnyArena,
        amount = 1,
        result = 0,
        fightType = 0,
        user_id = player,
        token = token,
        units = [new() { id = 6101, damage_dealt = 12, times_spawned = 3 }],
    });
}
