using Velmor.Island;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Records;
using Velmor.Startup;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>The same player with a copy of his data folder on another computer.</summary>
public sealed class TwoComputersTests : IslandGame
{
    private const int Hall = 5001, Farm = 5006, SmallFarm = 5012, Mill = 5007;

    protected override string Start => "settled";

    [Fact]
    public void Nobody_pays_here_for_more_than_he_sees_and_soon_he_sees_all()
    {
        AtServer(static turn => (turn.Player.Level, turn.Player.Rubies, turn.BuildingAt(Hall).Level) = (20, 500, 4));
        Synchronise();
        var farm = At(Farm);
        int level = farm.CurrentLvl;
        Assert.False(Elsewhere(() => HttpClient.UpgradeBuilding(farm.Id, Farm, pRubies: true)).IsRefusal());
        int rubies = 0;
        AtServer(turn => rubies = turn.Player.Rubies);

        // The price that shows is that of the level which is there already.
        Assert.False(Do(farm.UpgradeThisBuilding(rubies: true)));
        Assert.Equal(Refusal.Server, Assert.Single(Refusals));
        Assert.Equal((level + 1, rubies), (farm.CurrentLvl, Held(3002)));
        Assert.True(Do(At(SmallFarm).UpgradeThisBuilding(rubies: true)));

        // Without a press, the next question to the server tells that there is news.
        level = At(Mill).CurrentLvl;
        Assert.False(Elsewhere(static () => HttpClient.UpgradeBuilding(At(Mill).Id, Mill, pRubies: true)).IsRefusal());
        Wait(HttpClient.GetUserCalls());
        Pass(1);
        Assert.Equal((level + 1, false), (At(Mill).CurrentLvl, HttpClient.IsBehind));
        Compare();
    }

    private string? Elsewhere(Func<Task<string?>> act)
    {
        // Sessions are told apart by their time.
        ServerClock.Advance(TimeSpan.FromSeconds(1));
        string here = LoginFlow.mainJwt;
        LoginFlow.mainJwt = GameJson.Read<SignInAnswer>(Wait(HttpClient.LoginAnonymous("this device")) ?? "").jwt;
        var answer = act();
        LoginFlow.mainJwt = here;
        return Wait(answer);
    }
}
