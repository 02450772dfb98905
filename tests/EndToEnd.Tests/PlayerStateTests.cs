using Microsoft.Extensions.Time.Testing;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Players;
using Velmor.Rules.Definitions;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

public sealed class PlayerStateTests : GameWithServer
{
    [Fact]
    public void What_the_server_gives_a_new_player_is_what_the_game_holds()
    {
        SignIn();

        var start = ContentFolder.Game.ReadStart<StartVillage>("settled");
        Assert.Equal(start.Gold, PlayerData.PlayerGolds);
        Assert.Equal(start.Level, PlayerData.PlayerLevel);
        Assert.All(start.Buildings, building => Assert.True(PlayerData.GetValueForID(building.Id) > building.Level));
        Assert.All(start.Units, unit => Assert.Equal(unit.Value, PlayerData.GetValueForID(unit.Key)));
        Assert.False(Vars.tutorialMode);

        // A grant lasts beyond the next record.
        PlayerData.AddGold(10);
        Wait(PlayerData.AddRubin(2));
        Assert.True(GameLoop.StepUntil(() => HttpClient.CallsCounter == 0));
        Synchronise();
        Assert.Equal((start.Gold + 10, start.Rubies + 2), (PlayerData.PlayerGolds, PlayerData.GetValueForID(3002)));
    }

    /// <summary>On a fast one, timers ended before their work did, and the game asked for the village again and again.</summary>
    [Fact]
    public void A_wrong_clock_changes_nothing()
    {
        Time.Clock = new FakeTimeProvider(ServerClock.GetUtcNow().AddMinutes(16));
        SignIn();
        Assert.InRange(GameTime.GetEpochSeconds() - ServerClock.GetUtcNow().ToUnixTimeSeconds(), -1, 0);
        Assert.Equal(0, (GameTime.OnThisClock(GameTime.GetEpochSeconds()) - Time.Clock.GetUtcNow()).TotalSeconds, 1.5);
    }
}
