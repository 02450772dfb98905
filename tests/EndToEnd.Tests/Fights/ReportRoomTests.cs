using System.Text.Json;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

public sealed class ReportRoomTests : GameWithServer
{
    [Fact]
    public void A_report_counts_once_however_often_and_late_it_is_repeated()
    {
        SignIn();
        int won = Won();
        string report = Report(PlayerData.PlayerID, LoginToken());
        Assert.Equal(photonResponse.TRUE, Wait(PhotonMessageController.SendPhotonMessage(report, Calls.InsertFightResult, "lasting-fight")));
        Assert.Equal(photonResponse.TRUE, Wait(PhotonMessageController.SendPhotonMessage(report, Calls.InsertFightResult, "lasting-fight")));
        StopServer();
        ServerClock.Advance(TimeSpan.FromDays(3));
        StartServer();
        Assert.Equal(photonResponse.TRUE, Wait(PhotonMessageController.SendPhotonMessage(report, Calls.InsertFightResult, "lasting-fight")));
        Assert.Equal(won + 1, Won());
        Assert.Equal(photonResponse.TRUE, Wait(PhotonMessageController.SendPhotonMessage(report, Calls.InsertFightResult, "another")));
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

    private static string LoginToken()
    {
        HttpClient.SetUserToken();
        return HttpClient.Token;
    }

    private static int Won() => JsonDocument.Parse(Wait(HttpClient.GetUnitStats()) ?? "").RootElement.GetProperty("match_won").GetInt32();

    private static string Report(int player, string token) => GameJson.Write(new InsertFightData
    {
        id = FightIds.AnyArena,
        amount = 1,
        result = 0,
        fightType = 0,
        user_id = player,
        token = token,
        units = [new() { id = 6101, damage_dealt = 12, times_spawned = 3 }],
    });
}
