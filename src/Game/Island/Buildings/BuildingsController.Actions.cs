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
    /// <summary>Counts the actions, so that a record from before the last one is not taken for news. An answer may outlast its island.</summary>
    private static int s_actions;

    private static readonly HashSet<Task> s_readings = [];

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
        return await CreateBuilding(offer.Id, offer.Slot.locationID, () => offer.Refusal);
    }, offer.Slot.locationID);

    /// <summary>Has the server put a building on a slot, for the price that it asks there.</summary>
    /// <param name="refusal">Why it cannot be built by now, or nothing.</param>
    public async Task<bool> CreateBuilding(int id, int location, Func<Refusal?>? refusal = null) =>
        await Act("build", location, () => HttpClient.CreateBuilding(id, location, pUseRubies: false), _ => TellOrder(id),
            // On an island that was loaded anew meanwhile, the plot may have seemed free.
            isPossible: () => Task.FromResult(bcc?.buildingsOnSlots.ContainsKey(location) != true
                && (refusal?.Invoke() is not { } late || Refusal.Raise(late)))) is not null;

    /// <summary>There is one at a time on each slot.</summary>
    internal static OneAtATime ActionsAt(int location) => OneAtATime.Of($"slot {location}");

    internal static Task TellOrder(int entity) => bcc?.Ordered?.Invoke(entity) ?? Task.CompletedTask;

    /// <summary>Demolishes a building for rubies; true when the server has agreed.</summary>
    public async Task<bool> DestroyBuilding(Building building)
    {
        if (!building.CanDestory)
            return false;
        if (RefusalOf(building) is { } refusal)
            return Refusal.Raise(refusal);
        UnifiedAnalyticsHelper.TrySendEvent("Click On The Destroy Building Button");
        bool isGone = false;
        await ActionsAt(building.Location).Do(async () =>
        {
            if (!await IsPossible()
                || await Send("demolish", building.Location, () => HttpClient.DeleteBuilding(building.Location, building.Id), IsPossible) is null)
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

        static Refusal? RefusalOf(Building standing) => Refusal.UnlessRubies(BuildingRules.DemolitionRubies) ?? standing.RefusalOfBuilders;
        Task<bool> IsPossible() => Task.FromResult(building.IsStillPossible(RefusalOf));
    }

    /// <summary>Reads the player's state anew and brings the island in line with it: the present one, which may have been loaded meanwhile.</summary>
    public async Task Synchronise(string reason)
    {
        int actions = s_actions;
        var reading = PlayerData.SyncEntitesWithServerData(reason);
        s_readings.Add(reading);
        try
        {
            await reading;
        }
        finally
        {
            s_readings.Remove(reading);
        }
        if (actions == s_actions)
            bcc?.TakeRecords();
    }

    /// <summary>Waits until the player's holdings are read that are being read now: what was just paid may still be among them.</summary>
    /// <returns>False when somebody else plays here meanwhile.</returns>
    internal static async Task<bool> HaveRead()
    {
        var asker = Asker.Present;
        using (PendingPress.Ask())
            await Task.WhenAll(s_readings).ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing);
        return await asker.PlaysOn();
    }

    /// <summary>Carries out an action whose answer is a building's record.</summary>
    /// <param name="then">What else belongs to the action, before the player's holdings are read anew.</param>
    /// <param name="what">Names what waits for its turn while something else is done there; see <see cref="OneAtATime.Do"/>.</param>
    /// <param name="isPossible">
    /// Asked when it is its turn: what was done before may have changed the place. Asked again when the server has refused: what was
    /// paid elsewhere in the same moment is a reason that the player can be told.
    /// </param>
    internal async Task<RefreshBuildingResponse?> Act(string reason, int location, Func<Task<string?>> request,
        Func<RefreshBuildingResponse, Task>? then, object? what = null, Func<Task<bool>>? isPossible = null)
    {
        RefreshBuildingResponse? record = null;
        await ActionsAt(location).Do(async () =>
        {
            if (isPossible is not null && !await isPossible() || await Send(reason, location, request, isPossible) is not { } answer)
                return;
            try
            {
                record = GameJson.Read<RefreshBuildingResponse>(answer);
            }
            catch (JsonException)
            {
                Fail(reason, location);
                Refusal.Raise(Refusal.Server);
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
    private async Task<string?> Send(string reason, int location, Func<Task<string?>> request, Func<Task<bool>>? isPossible = null)
    {
        s_actions++;
        string? answer = await request();
        s_actions++;
        if (!answer.IsRefusal())
            return answer;
        Fail(reason, location);
        if (!answer.IsJudged() || isPossible is null || await HaveRead() && await isPossible())
            Refusal.Raise(Refusal.Server);
        return null;
    }

    private void Fail(string reason, int location)
    {
        Log.Warning($"The server has not agreed: {reason} on {location}");
        AnalyticsHelper.Helper.UIClickErrorMessage(reason, Environment.StackTrace);
        Synchronise($"after {reason}").LogFailure();
    }
}
