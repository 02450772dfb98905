using System.Net.Http;
using Velmor.Island;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Rules.Village;
using Velmor.Startup;
using Velmor.Ui;
using HttpClient = Zurazar.HttpClient;

namespace Velmor.EndToEnd.Tests;

/// <summary>The same player with a copy of his data folder on another computer.</summary>
public sealed class TwoComputersTests : IslandGame
{
    private const int Hall = 5001, Farm = 5006, SmallFarm = 5012, Mill = 5007;

    private readonly Line _line = new();

    public TwoComputersTests()
    {
        HttpClient.AnswerWith(_line);
        AtServer(static turn => (turn.Player.Level, turn.Player.Rubies, turn.Player.Items[EntityIds.Gold], turn.BuildingAt(Hall).Level) = (20, 500, 9000, 4));
        Synchronise();
        Enter();
    }

    protected override string Start => "settled";

    [Fact]
    public void Nobody_pays_here_for_more_than_he_sees_and_soon_he_sees_all()
    {
        var farm = At(Farm);
        int level = farm.CurrentLvl;
        Elsewhere(() => HttpClient.UpgradeBuilding(farm.Id, Farm, pRubies: true));
        int rubies = 0;
        AtServer(turn => rubies = turn.Player.Rubies);

        // The price that shows is that of the level which is there already. Whoever only reads his purse, as after a purchase, sees no other.
        Wait(PlayerData.SyncEntitesWithServerData("shop"));
        Assert.False(Do(farm.UpgradeThisBuilding(rubies: true)));
        Assert.Equal(Refusal.Server, Assert.Single(Refusals));
        Assert.Equal((level + 1, rubies), (farm.CurrentLvl, Held(EntityIds.Rubies)));
        Assert.True(Do(farm.UpgradeThisBuilding(rubies: true)));

        // Without a press, the next question to the server tells that there is news.
        level = At(Mill).CurrentLvl;
        Elsewhere(static () => HttpClient.UpgradeBuilding(At(Mill).Id, Mill, pRubies: true));
        Wait(HttpClient.GetUserCalls());
        Pass(3);
        Assert.Equal((level + 1, false), (At(Mill).CurrentLvl, HttpClient.IsBehind));
        Compare();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // He has seen it by the time it is his turn.
    public void Whoever_wants_a_level_that_is_there_already_pays_for_no_other_and_is_not_told_what_that_needs(bool waits)
    {
        var farm = At(Farm);
        int last = Enumerable.Range(1, farm.Definition.max_level - 1).Last(level => Requirement.Of(farm.Definition, level).All(static need => need.IsMet));
        AtServer(turn => turn.BuildingAt(Farm).Level = last - (waits ? 2 : 1));
        Do(Village.Synchronise("test"));
        int next = farm.CurrentLvl + 1;
        var before = new TaskCompletionSource();
        if (waits)
            _ = OneAtATime.Of("upgrade").Do(() => before.Task, Mill);
        else
            before.SetResult();

        Elsewhere(() => HttpClient.UpgradeBuilding(farm.Id, Farm, pRubies: true));
        var press = waits ? farm.UpgradeThisBuilding(rubies: true, next) : null;
        if (waits)
            Do(Village.Synchronise("test"));
        before.TrySetResult();
        Assert.False(Do(press ?? farm.UpgradeThisBuilding(rubies: true, next)));
        Assert.Equal((next, Refusal.Server), (farm.CurrentLvl, Assert.Single(Refusals)));
    }

    [Fact]
    public void What_was_torn_down_elsewhere_is_not_held_here_either()
    {
        int[] plots = [5019, 5031];
        Do(PlayerData.UnlockSlots([.. plots]));
        foreach (int plot in plots)
        {
            Assert.True(Do(Village.CreateBuilding(BuildingIds.SpellKitchen, plot)));
            Assert.True(Do(At(plot).FinishWork()));
        }
        AtServer(turn => turn.BuildingAt(plots[0]).Level = 2);
        Do(Village.Synchronise("test"));
        Assert.Equal(3, Held(BuildingIds.SpellKitchen));
        // First the higher one of the two.
        foreach (var (i, plot) in plots.Index())
        {
            Elsewhere(() => HttpClient.DeleteBuilding(plot, BuildingIds.SpellKitchen));
            Do(Village.Synchronise("test"));
            Assert.Equal(1 - i, Held(BuildingIds.SpellKitchen));
        }
    }

    /// <summary>It also forgets who plays where when somebody is away for long.</summary>
    [Theory]
    [InlineData(3600)]
    [InlineData(-3600)] // Its clock was set right meanwhile.
    public void Whoever_did_something_elsewhere_pays_here_for_no_more_than_he_sees_though_the_server_was_started_anew(int seconds)
    {
        var farm = At(Farm);
        int level = farm.CurrentLvl;
        Elsewhere(() => HttpClient.UpgradeBuilding(farm.Id, Farm, pRubies: true));
        StartServerAnew(seconds);
        int rubies = 0;
        AtServer(turn => rubies = turn.Player.Rubies);

        Assert.False(Do(farm.UpgradeThisBuilding(rubies: true)));
        Assert.Equal((level + 1, rubies, false), (farm.CurrentLvl, Held(EntityIds.Rubies), HttpClient.IsBehind));
        Assert.True(Do(farm.UpgradeThisBuilding(rubies: true)));
    }

    [Theory]
    [InlineData(true, 3600)]
    [InlineData(false, 3600)] // He has only looked around since he opened the game.
    [InlineData(false, -3600)]
    public void Whoever_plays_here_alone_does_not_notice_that_the_server_was_started_anew(bool hasActed, int seconds)
    {
        Assert.True(Do(At(Farm).UpgradeThisBuilding(rubies: true)));
        if (!hasActed)
            StartAgain();
        StartServerAnew(seconds);
        Wait(HttpClient.GetUserCalls());
        Assert.False(HttpClient.IsBehind);
        Assert.True(Do(At(Farm).UpgradeThisBuilding(rubies: true)));
    }

    /// <summary>He was called away before the game had read what was new.</summary>
    [Fact]
    public void Whoever_has_acted_before_he_saw_what_was_done_elsewhere_still_pays_for_no_more_than_he_sees()
    {
        Elsewhere(static () => HttpClient.UpgradeBuilding(At(Farm).Id, Farm, pRubies: true));
        Assert.False(Wait(HttpClient.UpgradeBuilding(At(Mill).Id, Mill, pRubies: true)).IsRefusal());
        StartServerAnew(3600);
        Assert.False(Do(At(Farm).UpgradeThisBuilding(rubies: true)));
    }

    [Fact]
    public void A_price_that_no_other_program_has_changed_is_taken_at_once()
    {
        Elsewhere(static () => HttpClient.UpgradeBuilding(At(Farm).Id, Farm, pRubies: true));
        Assert.True(Do(At(SmallFarm).UpgradeThisBuilding(rubies: true)));

        // Whoever signs in anew plays with the same program as before.
        string session = LoginFlow.mainJwt;
        LoginFlow.mainJwt = GameJson.Read<SignInAnswer>(Wait(HttpClient.LoginAnonymous("this device")) ?? "").jwt;
        Assert.NotEqual(session, LoginFlow.mainJwt);
        Assert.True(Do(At(SmallFarm).UpgradeThisBuilding(rubies: true)));
        Assert.Empty(Refusals);
    }

    [Theory]
    [InlineData(5)]
    [InlineData(600)] // A merchant has come by and bought nothing.
    public void Goods_that_wait_for_a_merchant_are_no_news(int seconds)
    {
        AtServer(static turn => turn.Player.Stall.Listings.Add(new(1, 101, 10, 1000, turn.Now)));
        Pass(seconds);
        Elsewhere(static () => HttpClient.GetUserCalls());
        Wait(HttpClient.GetUserCalls());
        Assert.False(HttpClient.IsBehind);
    }

    private void StartServerAnew(int seconds)
    {
        StopServer();
        // The game's own clock stands still, as while the computer sleeps.
        ServerClock.AdjustTime(ServerClock.GetUtcNow().AddSeconds(seconds));
        StartServer();
    }

    private void Elsewhere(Func<Task<string?>> act)
    {
        _line.Other = _line.Other with { Read = GameJson.Read<Bulk>(Wait(HttpClient.Bulk2()) ?? "").read };
        _line.IsElsewhere = true;
        Assert.False(Wait(act()).IsRefusal());
        _line.IsElsewhere = false;
    }

    /// <summary>Says of some requests that another program asks, which has just read everything.</summary>
    private sealed class Line() : DelegatingHandler(new SocketsHttpHandler { UseProxy = false })
    {
        public SeenRecord Other { get; set; } = new(Guid.NewGuid(), 0);

        public bool IsElsewhere { get; set; }

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
        {
            if (IsElsewhere)
            {
                request.Headers.Remove(SeenRecord.Header);
                request.Headers.Add(SeenRecord.Header, $"{Other}");
            }
            return base.SendAsync(request, stop);
        }
    }
}
