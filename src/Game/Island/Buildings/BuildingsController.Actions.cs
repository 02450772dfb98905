using System.Text.Json;
using Velmor.Analytics;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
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
    private const double Moment = 0.05;

    /// <summary>Counts the actions, so that a record from before the last one is not taken for news. An answer may outlast its island.</summary>
    private static int s_actions;

    private static readonly HashSet<object> s_readings = [];

    /// <summary>The player's holdings are being read anew: what was just collected may not be among them yet.</summary>
    public bool IsReading => s_readings.Count > 0;

    /// <summary>The player has ordered a product, a tech, a building or its next level; awaited before the holdings are read anew.</summary>
    public event Func<int, Task>? Ordered;

    /// <summary>Builds on a free slot; true when the server has agreed.</summary>
    public Task<bool> CallCreateBuilding(ConstructionOffer offer) => OneAtATime.Of("construction").Try(async () =>
    {
        if (offer.Refusal is { } refusal)
            return Refusal.Raise(refusal);
        AudioContorller.PlayBuildSound();
        return await CreateBuilding(offer.Id, offer.Slot.locationID);
    }, offer.Slot.locationID);

    /// <summary>Has the server put a building on a slot, for the price that it asks there.</summary>
    public async Task<bool> CreateBuilding(int id, int location) =>
        await Act("build", location, () => HttpClient.CreateBuilding(id, location, pUseRubies: false), _ => TellOrder(id)) is not null;

    /// <summary>There is one at a time on each slot.</summary>
    internal static OneAtATime ActionsAt(int location) => OneAtATime.Of($"slot {location}");

    internal static Task TellOrder(int entity) => bcc?.Ordered?.Invoke(entity) ?? Task.CompletedTask;

    /// <summary>Demolishes a building for rubies; true when the server has agreed.</summary>
    public async Task<bool> DestroyBuilding(Building building)
    {
        if (!building.CanDestory)
            return false;
        if ((Refusal.UnlessRubies(BuildingRules.DemolitionRubies) ?? building.RefusalOfBuilders) is { } refusal)
            return Refusal.Raise(refusal);
        UnifiedAnalyticsHelper.TrySendEvent("Click On The Destroy Building Button");
        bool isGone = false;
        await ActionsAt(building.Location).Do(async () =>
        {
            if (!building.IsStillPossible(static standing => standing.RefusalOfBuilders)
                || await Send("demolish", building.Location, () => HttpClient.DeleteBuilding(building.Location, building.Id)) is null)
                return;
            isGone = true;
            // Records only ever raise what is held of a building.
            GameEntityStorage.Instance.DeleteEntity(building.Id);
            if (building.Present is { } standing)
            {
                AudioContorller.PlayDestroySound();
                bcc!.Remove(standing);
                UIController.uic?.InfofinishOn(building.BuildingName, Vars.read_lok("txtObDestroyed"), building.Id);
            }
            Synchronise("demolished").LogFailure();
        }, "demolish");
        return isGone;
    }

    /// <summary>Reads the player's state anew and brings the island in line with it: the present one, which may have been loaded meanwhile.</summary>
    public async Task Synchronise(string reason)
    {
        int actions = s_actions;
        object reading = new();
        s_readings.Add(reading);
        try
        {
            await PlayerData.SyncEntitesWithServerData(reason);
        }
        finally
        {
            s_readings.Remove(reading);
        }
        if (actions == s_actions)
            bcc?.TakeRecords();
    }

    /// <summary>Waits while the player's holdings are being read anew: what was just paid may still be among them.</summary>
    /// <returns>False when somebody else has signed in meanwhile.</returns>
    internal static async Task<bool> HaveRead()
    {
        string session = HttpClient.Session;
        using (PendingPress.Ask())
        {
            while (s_readings.Count > 0)
                await Time.RealDelay(Moment);
        }
        return session == HttpClient.Session;
    }

    /// <summary>Carries out an action whose answer is a building's record.</summary>
    /// <param name="then">What else belongs to the action, before the player's holdings are read anew.</param>
    /// <param name="what">Names what waits for its turn while something else is done there; see <see cref="OneAtATime.Do"/>.</param>
    /// <param name="isPossible">Asked when it is its turn: what was done before may have changed the place.</param>
    internal async Task<RefreshBuildingResponse?> Act(string reason, int location, Func<Task<string?>> request,
        Func<RefreshBuildingResponse, Task>? then, object? what = null, Func<Task<bool>>? isPossible = null)
    {
        RefreshBuildingResponse? record = null;
        await ActionsAt(location).Do(async () =>
        {
            if (isPossible is not null && !await isPossible() || await Send(reason, location, request) is not { } answer)
                return;
            try
            {
                record = GameJson.Read<RefreshBuildingResponse>(answer);
            }
            catch (JsonException)
            {
                Fail(reason, location);
                return;
            }
            bcc?.TakeAnswer(record);
            if (then is not null)
                await then(record);
            bcc?.NoticeFinishedWork();
            Synchronise(reason).LogFailure();
        }, what);
        return record;
    }

    /// <summary>Sends an action. One that the server refused leaves its mark on nothing but the notice.</summary>
    private async Task<string?> Send(string reason, int location, Func<Task<string?>> request)
    {
        s_actions++;
        string? answer = await request();
        s_actions++;
        if (!answer.IsRefusal())
            return answer;
        Fail(reason, location);
        return null;
    }

    private void Fail(string reason, int location)
    {
        Log.Warning($"The server has not agreed: {reason} on {location}");
        AnalyticsHelper.Helper.UIClickErrorMessage(reason, Environment.StackTrace);
        Refusal.Raise(Refusal.Server);
        Synchronise($"after {reason}").LogFailure();
    }
}
