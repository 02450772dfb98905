using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Island;
using Velmor.Model;
using Velmor.Net;
using Velmor.Quests;
using Velmor.Rules;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Velmor.Startup;
using Velmor.Ui;
using Velmor.World;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>A game beside its server, with the way into a fight, to its end and home again.</summary>
public abstract class FightGame : GameWithServer
{
    protected const int Gold = 3001, Xp = 3003, Soup = 6005, LastOfCoast = 9504, General = 9402;

    private readonly string _device = Directory.CreateTempSubdirectory("velmor-device").FullName;
    private readonly string _address;

    protected FightGame()
    {
        _address = HttpClient.Hostname;
        StartGame();
    }

    protected override bool PaysOnTrust => false;

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(_device, recursive: true);
    }

    protected void StartGame()
    {
        DataFolder.Open(_device);
        ServiceAddresses.GameServer = _address;
        // The helper has explained all there is.
        StoredSettings.Set("sc3_shown", 1);
        StoredSettings.Set("sts_shown", 1);
        GameScenes.Register();
        Localization.ReadXml();
        GoHome();
    }

    /// <summary>Somebody else has come to this computer, who has never played.</summary>
    /// <param name="prepare">Happens before the game starts.</param>
    protected void BeginAnew(Action prepare)
    {
        GameLoop.Reset();
        foreach (string file in Directory.GetFiles(_device))
            File.Delete(file);
        prepare();
        StartGame();
    }

    protected static void GoTo(string scene)
    {
        SceneManager.Load(scene);
        GameLoop.Step();
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == scene));
        GameLoop.Step();
    }

    protected static int Held(int id) => PlayerData.GetValueForID(id);

    protected static UnlockIsland Area(int fight) =>
        SceneManager.FindByTag(UnlockIsland.Tag).Select(node => node.Get<UnlockIsland>()!).Single(area => area.fightID == fight);

    /// <summary>Gives the player the key to a fight's area and the win before it.</summary>
    protected void Lead(int fight)
    {
        Win(fight - 1);
        AtServer(turn => turn.Player.Items[Area(fight).keyId] = 1);
    }

    /// <summary>Goes into a fight with a full deck and a spell.</summary>
    protected void Enter(int fight, params GameEntity[] rewards)
    {
        Prepare(fight, rewards);
        Arrive();
    }

    protected void Prepare(int fight, params GameEntity[] rewards)
    {
        foreach (var reward in rewards)
            Owe(reward.ID, reward.Amount);
        Wait(Decks.Init());
        FightLaunch.Begin(FightIds.TypeOf(fight)!.Value, fight);
        Ph_SinglePlayerMainController.Instance.SetFightRewards(rewards);
        foreach (int unit in Garrison.GarrisonAvailableUnitIds)
            Garrison.PickUnit(unit);
        Assert.True(Garrison.PickSpell(Soup));
        Assert.True(Wait(PhSelectFight.PrepeareFight()));
    }

    /// <summary>Goes from the map into a fight with somebody there, as a player who has the soup for it.</summary>
    protected static void Attack(WorldMapEnemy enemy)
    {
        UIController.uic!.Show(() => new ScoutInfo(enemy, MapEntries.Ways));
        Reach<ScoutInfo>();
        UiTest.Click("Attack");
        UiTest.Click("Confirm");
        Reach<GarrisonPanel>();
        Garrison.FillUp();
        UiTest.Click("Fight");
    }

    protected static void Arrive()
    {
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == FightScene.Name));
        PreFightCanvas.instance.defaultPanel.DisablePanel();
    }

    /// <param name="isHeard">Whether there is a server to hear that it has begun.</param>
    protected void Decide(FightResult result, bool isHeard = true)
    {
        var match = Ph_SinglePlayerMatchController.instance!;
        Assert.True(GameLoop.StepUntil(() => match.matchstarted));
        if (isHeard)
            FightAWhile();
        match.BaseGetHit(100_000, result == FightResult.WON ? 1 : 0);
        GameLoop.Step();
        Assert.True(match.matchOver);
    }

    protected static void Reach<T>() where T : Panel
    {
        Assert.True(GameLoop.StepUntil(() => Modals.Top is T), $"{typeof(T).Name} does not open: {Modals.Top}");
        // Without a picture nothing is laid out by itself, and what was there before would still take the clicks.
        UiRoot.LayOut();
        // Its first moment takes no clicks.
        UiTest.Wait(1);
    }

    protected static string Screen() => $"{SceneManager.Current?.Name}, {Modals.Top}: {string.Join(" / ", UiTest.Texts)}";

    protected static void OpenArena()
    {
        UIController.uic!.Show<ArenaPanel>();
        Reach<ArenaPanel>();
    }

    protected static void GoHome()
    {
        SceneManager.Load("LoginNew");
        GameLoop.Step();
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == "Base" && IsLeftAlone() && BuildingsController.BuildingControlerLoadedVillage));
    }

    /// <summary>Quests speak and point first, also after a fight; this player knows the way without them.</summary>
    protected static bool IsLeftAlone()
    {
        if (QuestControllerNew.controller is { } quests)
            quests.Enabled = false;
        UIController.uic?.NpcClose();
        return true;
    }

    protected (int Fight, int Gold, int Soup) AtServer(int fight)
    {
        Assert.True(GameLoop.StepUntil(() => FightOutcomes.Own.Count == 0 && HttpClient.CallsCounter == 0));
        var record = GameJson.Read<Bulk>(Wait(HttpClient.Bulk2()) ?? "");
        int Stored(int id) => record.storage.SelectMany(store => store.data.Values).Where(item => item.id == id).Sum(item => item.amount);
        return (record.user.fight.GetValueOrDefault(fight)?.amount ?? 0, Stored(Gold), Stored(Soup));
    }
}
