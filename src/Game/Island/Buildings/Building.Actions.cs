using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Island;

/// <summary>What the player does with the building. Each action is true when the server has agreed.</summary>
public sealed partial class Building
{
    /// <summary>Seconds that must be left of an upgrade, a research or a recruit's training for rubies to end it.</summary>
    private const int ShortestPaid = 2;

    /// <summary>An action is under way; another one would be a second tap on the same button.</summary>
    public bool IsWaiting => BuildingsController.ActionsAt(Location).IsBusy;

    /// <summary>The same building on the present island, which may have been loaded anew since this one was looked at.</summary>
    public Building? Present =>
        BuildingsController.bcc?.buildingsOnSlots.GetValueOrDefault(Location) is { } standing && standing.Id == Id ? standing : null;

    /// <param name="rubies">Pay with rubies in place of the price, and have it at once.</param>
    /// <param name="level">The level whose price the player saw, from 0. Once that one is reached, the next costs more.</param>
    public async Task<bool> UpgradeThisBuilding(bool rubies, int? level = null)
    {
        if (IsAtTop || level is { } seen && seen != CurrentLvl + 1)
            return false;
        if (new UpgradeRequirements(this).RefusalFor(rubies) is { } refusal)
            return Refusal.Raise(refusal);
        PlaySound(rubies ? AudioContorller.PlayInstaCompleteSound : AudioContorller.PlayUpgradeSound);
        if (rubies)
            UnifiedAnalyticsHelper.TrySendEvent("Rubies Ammount - Instant Upgrade: ", new Dictionary<string, object>
            {
                ["name"] = BuildingName,
                ["level"] = $"{CurrentLvl}",
            });
        int next = CurrentLvl + 1;
        // Whoever sends the builders on before they have begun is told that they are at work.
        return await OneAtATime.Of("upgrade").Try(async () =>
            await Act("upgrade", () => HttpClient.UpgradeBuilding(Id, Location, rubies), Tell(Id), "upgrade",
                // Where that level has been reached elsewhere, he has asked neither for another one nor for what that needs.
                building => building.CurrentLvl < next ? new UpgradeRequirements(building).RefusalFor(rubies)
                    : building.RefusalOfBuilders ?? Refusal.Server) is not null, Location);
    }

    /// <summary>Orders pieces of a recipe.</summary>
    public async Task<bool> ProductionFromResourcesClick(int quantity, int recipe, bool rubies)
    {
        PlaySound(rubies ? AudioContorller.PlayInstaCompleteSound : AudioContorller.PlayProduceSound);
        if (rubies && EntityKinds.Of(RecepiesDataHelper.GetIDProductByRecipeID(recipe)) == ItemTypeE.UNIT)
            UnifiedAnalyticsHelper.TrySendEvent("Click On The Instant Unit Production Button");
        var offer = RecepiesDataHelper.GetRecipeByID(recipe) is { } known ? new RecipeOffer(known) : null;
        return await Act("production", () => HttpClient.MakeItem(recipe, Location, quantity, rubies, pPassive: false),
            Tell(RecepiesDataHelper.GetIDProductByRecipeID(recipe)), "production",
            building => RefusalOfOrders(building) ?? offer?.RefusalOfPrice(quantity, rubies)) is not null;
    }

    public async Task<bool> StartResearch(int tech)
    {
        PlaySound(AudioContorller.PlayResearchSound);
        return await OneAtATime.Of("research").Try(async () =>
            // Until the holdings are read anew, what was just found is still on offer.
            await Act("research", () => HttpClient.BuildingResearch(tech, Location), Tell(tech), "research",
                isMeant: lab => PlayerData.GetValueForID(tech) < 1
                    && (new ResearchOffer(lab, Vars.MetaTechD[tech]).Refusal is not { } refusal || Refusal.Raise(refusal))) is not null, tech);
    }

    /// <summary>Has the garrison raise a unit's level.</summary>
    /// <param name="isPossible">Asked when it is its turn: others may have been raised for the same gold.</param>
    internal async Task<bool> RaiseUnit(int tech, Func<bool> isPossible) =>
        await Act("unit level", () => HttpClient.BuildingResearch(tech, Location), what: $"level of {tech}", isMeant: _ => isPossible()) is not null;

    /// <summary>Why builders can neither raise it nor take it down now, or nothing.</summary>
    public Refusal? RefusalOfBuilders => state switch
    {
        State.Idle or State.PassiveProducing => null,
        _ when IsToBeEmptied => new("missingUpgrade_4"),
        _ => new("missingUpgrade_5"),
    };

    /// <summary>Ends the running work for rubies; of an order, the piece in work.</summary>
    /// <param name="most">The price that the player saw. Once that piece is ready, the next one costs more.</param>
    public async Task<bool> FinishWork(int most = int.MaxValue)
    {
        if (Work is not { } work || !CanFinish(work, most))
            return false;
        PlaySound(AudioContorller.PlayInstaCompleteSound);
        return await Act("finish", () => HttpClient.RubiesSpeedup(Location, 1), what: "finish",
            isMeant: building => building.CanFinish(work, most)) is not null;
    }

    /// <summary>Uses a speed-up on the running work; of an order, on all that is left of it. Each time is another one, also of the same kind.</summary>
    /// <param name="isLeft">Whether one is left when it is its turn; where nobody asks, the server has just given it.</param>
    /// <returns>False, too, where the work may have ended by itself before the server heard of it: then the speed-up is kept.</returns>
    public async Task<bool> SpeedUp(int item, Func<bool>? isLeft = null)
    {
        int end = 0;
        return Work is { } work && await Act("speed up", () => HttpClient.BuildingSpeedup(item, Location), what: new object(),
            isMeant: building => building.Work is { SecondsLeft: > 0 } now && (end = now.OrderEnd) <= work.OrderEnd && isLeft?.Invoke() != false) is not null
            && GameTime.GetEpochSeconds() < end;
    }

    /// <summary>Whether the piece that was meant is still in work, and the player can pay for it. He is told if he is too poor.</summary>
    private bool CanFinish(RunningWork meant, int most)
    {
        if (Work is not { } work || work.OrderEnd > meant.OrderEnd || work.SecondsBehind != meant.SecondsBehind || work.RubyPrice > most)
            return false;
        // Nobody shall pay for the last second, least of all the whole price of the next recruit, whom the server may have begun by then.
        if ((work.Kind is WorkKind.Upgrade or WorkKind.Research || work.IsTroop) && work.PieceEnd - GameTime.GetEpochSeconds() < ShortestPaid)
            return false;
        return Refusal.UnlessRubies(work.RubyPrice) is not { } refusal || Refusal.Raise(refusal);
    }

    /// <summary>Brings finished goods to their store; nothing when there are none or no room for them.</summary>
    public async Task<Item?> Collect()
    {
        int ready = QueueBalance;
        if (ready == 0)
            return null;
        if (ready > Store.FreeRoom(this))
        {
            Refusal.Raise(Store.Full(this));
            return null;
        }
        PlaySound(() => AudioContorller.PlayCollectSound(Id));
        int collected = 0;
        await Act("collect", () => HttpClient.RefreshBuilding(Location, Id), answer =>
        {
            collected = answer.baggage.storage.SelectMany(container => container.data.Values).Sum(item => item.amount);
            return Definition.IsPassive() || collected == 0
                ? Task.CompletedTask
                : PlayerData.AddUserExp(BuildingRules.CollectionXp(currentProductID, collected));
        }, "collect");
        return collected == 0 ? null : new Item { id = currentProductID, amount = collected };
    }

    /// <summary>Whether something that may have waited for its turn can still be done here. Where nothing stands any more, nobody needs to be told.</summary>
    /// <param name="refusal">Why it cannot be done, or nothing.</param>
    internal bool IsStillPossible(Func<Building, Refusal?>? refusal)
    {
        // Elsewhere than on the island, nobody here knows.
        if (BuildingsController.bcc is not null && BuildingsController.BuildingControlerLoadedVillage && Present is null)
            return false;
        return refusal?.Invoke(Present ?? this) is not { } late || Refusal.Raise(late);
    }

    private static Refusal? RefusalOfOrders(Building building) => building.state == State.Idle ? null : new("missingProduce_4");

    private static Func<RefreshBuildingResponse, Task> Tell(int entity) => _ => BuildingsController.TellOrder(entity);

    /// <summary>A tap is answered within the frame; a second one on its way is not.</summary>
    private void PlaySound(Action sound)
    {
        if (!IsWaiting)
            sound();
    }

    /// <param name="reason">Who asks, for the log.</param>
    /// <param name="request">Sends the action; its answer is this building's record.</param>
    /// <param name="then">What else belongs to the action, before the player's holdings are read anew.</param>
    /// <param name="what">What waits for its turn while something else is done here, such as an order while the last one is collected.</param>
    /// <param name="refusal">Why it cannot be done any more when it is its turn.</param>
    /// <param name="isMeant">
    /// Whether what it was pressed for is still there when it is its turn: nobody hurries what comes next. It is asked once the
    /// player's holdings show what was paid before.
    /// </param>
    private async Task<RefreshBuildingResponse?> Act(string reason, Func<Task<string?>> request,
        Func<RefreshBuildingResponse, Task>? then = null, object? what = null, Func<Building, Refusal?>? refusal = null,
        Func<Building, bool>? isMeant = null) =>
        BuildingsController.bcc is { } island
            ? await island.Act(reason, Location, request, then, what, async () =>
                (isMeant is null || await BuildingsController.HaveRead()) && IsStillPossible(refusal) && isMeant?.Invoke(Present ?? this) != false)
            : null;
}
