using System.Text.Json;
using Velmor.Analytics;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Records;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Island;

/// <summary>The road of every action: the server decides, then buildings and holdings follow its records.</summary>
public sealed partial class BuildingsController
{
    /// <summary>Counts the actions, so that a record from before the last one is not taken for news. An answer may outlast its island.</summary>
    private static int s_actions;

    private int _readings;
    private readonly OneAtATime _building = new();

    /// <summary>The player's holdings are being read anew: what was just collected may not be among them yet.</summary>
    public bool IsReading => _readings > 0;

    /// <summary>The player has ordered a product, a tech, a building or its next level; awaited before the holdings are read anew.</summary>
    public event Func<int, Task>? Ordered;

    /// <summary>Builds on a free slot; true when the server has agreed.</summary>
    public async Task<bool> CallCreateBuilding(ConstructionOffer offer)
    {
        if (offer.Refusal is { } refusal)
            return Refusal.Raise(refusal);
        bool isBuilt = false;
        await _building.Do(async () =>
        {
            AudioContorller.PlayBuildSound();
            isBuilt = await CreateBuilding(offer.Id, offer.Slot.locationID);
        });
        return isBuilt;
    }

    /// <summary>Has the server put a building on a slot, for the price that it asks there.</summary>
    public async Task<bool> CreateBuilding(int id, int location) =>
        await Act($"build on {location}", () => HttpClient.CreateBuilding(id, location, pUseRubies: false), _ => TellOrder(id)) is not null;

    internal static Task TellOrder(int entity) => bcc?.Ordered?.Invoke(entity) ?? Task.CompletedTask;

    /// <summary>Demolishes a building for rubies; true when the server has agreed.</summary>
    public async Task<bool> DestroyBuilding(Building building)
    {
        if (!building.CanDestory || building.IsWaiting)
            return false;
        if ((Refusal.UnlessRubies(BuildingRules.DemolitionRubies) ?? building.RefusalOfBuilders) is { } refusal)
            return Refusal.Raise(refusal);
        UnifiedAnalyticsHelper.TrySendEvent("Click On The Destroy Building Button");
        if (await Send($"demolish {building.Location}", () => HttpClient.DeleteBuilding(building.Location, building.Id)) is null)
            return false;
        // Records only ever raise what is held of a building.
        GameEntityStorage.Instance.DeleteEntity(building.Id);
        if (this.Exists())
        {
            AudioContorller.PlayDestroySound();
            Remove(building);
            if (UIController.uic is { } hub)
                hub.InfofinishOn(building.BuildingName, Vars.read_lok("txtObDestroyed"), building.Id);
        }
        Synchronise("demolished").LogFailure();
        return true;
    }

    /// <summary>Reads the player's state anew and brings the island in line with it: the present one, which may have been loaded meanwhile.</summary>
    public async Task Synchronise(string reason)
    {
        int actions = s_actions;
        _readings++;
        try
        {
            await PlayerData.SyncEntitesWithServerData(reason);
        }
        finally
        {
            _readings--;
        }
        if (actions == s_actions)
            bcc?.TakeRecords();
    }

    /// <summary>Carries out an action whose answer is a building's record.</summary>
    /// <param name="then">What else belongs to the action, before the player's holdings are read anew.</param>
    internal async Task<RefreshBuildingResponse?> Act(
        string reason, Func<Task<string?>> request, Func<RefreshBuildingResponse, Task>? then)
    {
        if (await Send(reason, request) is not { } answer)
            return null;
        RefreshBuildingResponse record;
        try
        {
            record = GameJson.Read<RefreshBuildingResponse>(answer);
        }
        catch (JsonException)
        {
            Fail(reason);
            return null;
        }
        bcc?.Place(record);
        if (then is not null)
            await then(record);
        bcc?.NoticeFinishedWork();
        Synchronise(reason).LogFailure();
        return record;
    }

    /// <summary>Sends an action. One that the server refused leaves its mark on nothing but the notice.</summary>
    private async Task<string?> Send(string reason, Func<Task<string?>> request)
    {
        s_actions++;
        string? answer = await request();
        s_actions++;
        if (!answer.IsRefusal())
            return answer;
        Fail(reason);
        return null;
    }

    private void Fail(string reason)
    {
        Log.Warning($"The server has not agreed: {reason}");
        AnalyticsHelper.Helper.UIClickErrorMessage(reason, Environment.StackTrace);
        Refusal.Raise(Refusal.Server);
        Synchronise($"after {reason}").LogFailure();
    }
}
