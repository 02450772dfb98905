using System.Text.Json;
using Velmor.Developer;
using Velmor.Engine.Scenes;
using Velmor.Fight;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Records;
using Velmor.Startup;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>An attack on another player's village, from its list to the loot.</summary>
public sealed class VillageAttackTests : IslandGame
{
    private const int Bread = 211, Guard = 6101, Post = 13008;

    protected override string Start => "settled";

    [Fact]
    public void The_attacker_meets_the_guards_and_the_victim_is_told_what_is_missing()
    {
        // The victim plays on the same server, and goes to bed early.
        Wait(HttpClient.InsertRewards([new(Bread, 5000), new(Guard, 5)]));
        Wait(HttpClient.UnitSlotAddItem(Post, Guard, 1));
        string victim = HttpClient.Session;
        int village = PlayerData.PlayerBaseID;

        HttpClient.Session = LoginFlow.mainJwt = GameJson.Read<SignInAnswer>(Wait(HttpClient.LoginAnonymous("another device")) ?? "").jwt;
        using var founded = JsonDocument.Parse(Wait(HttpClient.CreateVillage()) ?? "");
        PlayerData.PlayerBaseID = founded.RootElement.GetProperty("id").GetInt32();
        Localization.ReadXml();
        SceneManager.Register("Island to attack from", GameScenes.BuildHome);
        SceneManager.Load("Island to attack from");
        GameLoop.Step();
        Assert.True(GameLoop.StepUntil(() => BuildingsController.BuildingControlerLoadedVillage));

        var target = Assert.Single(GameJson.Read<VillageMapSingle[]>(Wait(HttpClient.VillageMap(0, 99, 10, 0, 0)) ?? ""));
        Assert.Equal(village, target.id);
        Wait(AttackTools.Attack(target, isShip: false));
        Assert.True(GameLoop.StepUntil(() => UIController.uic!.WindowOf<GarrisonPanel>() is not null));
        Assert.Equal(Guard, Assert.Single(FightLaunch.Current.EnemyUnits).Kind);
        FightLaunch.Current.Decided!(true);

        HttpClient.Session = victim;
        PlayerData.PlayerBaseID = village;
        Assert.True(GameLoop.StepUntil(() => GameJson.Read<Bulk>(Wait(HttpClient.Bulk2()) ?? "").raid_result.loot.Length > 0));
    }
}
