using System.Text.Json;
using Velmor.Developer;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Velmor.Startup;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>An attack on another player's village or ship, from its list to the loot.</summary>
public sealed class VillageAttackTests : IslandGame
{
    private const int Bread = 211, Guard = 6101, Post = 13008, Dock = 1, PostAboard = 13101;

    protected override string Start => "settled";

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_attacker_meets_the_guards_and_the_victim_is_told_what_is_missing(bool isShip)
    {
        // The victim plays on the same server, and goes to bed early.
        Wait(HttpClient.InsertRewards([new(Bread, 5000), new(Guard, 5)]));
        if (isShip)
        {
            Assert.False(Wait(HttpClient.CreateShip(Dock, 1, pUseRubies: true)).IsRefusal());
            Assert.False(Wait(HttpClient.ShipVillageLoad(Dock, [new { id = Bread, amount = 30 }])).IsRefusal());
            Assert.False(Wait(HttpClient.ShipUnitSlotAddItem(Dock, PostAboard, Guard, 1)).IsRefusal());
        }
        else
        {
            Wait(HttpClient.UnitSlotAddItem(Post, Guard, 1));
        }
        string victim = HttpClient.Session;
        int village = PlayerData.PlayerBaseID;

        HttpClient.Session = LoginFlow.mainJwt = GameJson.Read<SignInAnswer>(Wait(HttpClient.LoginAnonymous("another device")) ?? "").jwt;
        using var founded = JsonDocument.Parse(Wait(HttpClient.CreateVillage()) ?? "");
        PlayerData.PlayerBaseID = founded.RootElement.GetProperty("id").GetInt32();
        ShowHome();

        string? map = Wait(isShip ? HttpClient.ShipMap(0, 99, 0, 10, 0) : HttpClient.VillageMap(0, 99, 10, 0, 0));
        var target = Assert.Single(GameJson.Read<VillageMapSingle[]>(map ?? ""));
        Wait(AttackTools.Attack(target, isShip));
        Assert.True(GameLoop.StepUntil(() => UIController.uic!.WindowOf<GarrisonPanel>() is not null));
        Assert.Equal(Guard, Assert.Single(FightLaunch.Current.EnemyUnits).Kind);
        Modals.CloseAll();
        int experience = PlayerData.GetValueForID(PlayerData.exp), troops = PlayerData.GetValueForID(Guard);
        Ph_SinglePlayerMainController.MatchData = new()
        {
            Id = "attack",
            Player = PlayerData.PlayerID,
            Fight = FightLaunch.Current.FightId,
            Units = [new() { id = Guard, times_died = 3 }],
        };
        ServerClock.Advance(TimeSpan.FromSeconds(PowerPoints.ShortestSeconds));
        FightLaunch.Current.Decided!(true);
        // Whoever has something to say comes first.
        Assert.True(GameLoop.StepUntil(static () =>
        {
            UIController.uic!.NpcClose();
            return Modals.Top is AfterAttack;
        }));
        Assert.InRange(PlayerData.GetValueForID(PlayerData.exp) - experience, 10, 14);
        // A village's loot may hold the same troops.
        if (isShip)
            Assert.Equal(troops - 1, PlayerData.GetValueForID(Guard));

        HttpClient.Session = victim;
        PlayerData.PlayerBaseID = village;
        BulkStorageData[] loot = [];
        Assert.True(GameLoop.StepUntil(() => (loot = GameJson.Read<Bulk>(Wait(HttpClient.Bulk2()) ?? "").raid_result.loot).Length > 0));
        if (isShip)
            Assert.Equal((Bread, 15), (loot[0].id, loot[0].amount));
    }
}
