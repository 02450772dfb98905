using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Events;

/// <summary>
/// Three fights below the island are rewarded with a mine, which stands finished on the next free plot of its island.
/// Whether one is due shows in what was won and what stands, so a game that was closed in between makes up for it.
/// </summary>
public sealed class RewardMine : Component
{
    private readonly OneAtATime _building = new();

    /// <summary>Victories at which the server gave no further mine: one that the player tore down does not come back.</summary>
    private int _refused;

    public static IReadOnlyList<int> rewardedFight => MineRules.Fights;

    protected override void OnStarted() => InvokeLater("Look", Look, 1, repeatEvery: 2);

    private void Look()
    {
        if (!BuildingsController.BuildingControlerLoadedVillage || _building.IsBusy)
            return;
        int won = rewardedFight.Count(static fight => PlayerData.GetValueForID(fight) > 0);
        int standing = BuildingsController.spawnedBuildings.Count(static building => MineRules.IsPlot(building.Location));
        if (won > standing && won > _refused)
            _building.Do(() => AddBuilding(won)).LogFailure();
    }

    private async Task AddBuilding(int won)
    {
        if (BuildingsController.bcc is not { } island
            || island.slots.FirstOrDefault(static slot => MineRules.IsPlot(slot.locationID) && !slot.hasBuilding) is not { } free)
        {
            Log.Info("no more space");
            return;
        }
        int mine = Choose(free);
        var place = free.Node.WorldPosition;
        if ((await HttpClient.CreateBuilding(mine, free.locationID, pUseRubies: true)).IsRefusal())
        {
            _refused = won;
            return;
        }
        await island.Synchronise("a mine was won");
        UIController.AtHome(home => home.InfofinishOn(EntityNames.Of(mine), Vars.read_lok("mine_won"), mine,
            () => CameraMover.CM?.GoToDestination(place)));
    }

    /// <summary>The first mine is the same for all; then there is one of each kind at most.</summary>
    private static int Choose(BuildingSlot slot)
    {
        int[] left = [.. slot.AllowedBuildings.Where(static kind => BuildingsController.spawnedBuildings.All(building => building.Id != kind))];
        return slot.locationID == MineRules.FirstPlot ? left[0] : left[Random.Shared.Next(left.Length)];
    }
}
