using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;
using Velmor.Fight;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Fight;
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
}
