using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Quests;

/// <summary>The long way round: what has to be built, learned or enlarged before something can be made.</summary>
internal abstract partial class SupplyRoutine
{
    /// <summary>Nobody stands before an empty basket for longer.</summary>
    private const double PatienceSeconds = 15;

    /// <summary>Builds on a free plot; without one, leads to the land or to the building that has to come first.</summary>
    protected IEnumerable<GuideStep> Build(int id, params int[] wanted)
    {
        // The menu itself says what the builders are busy with; nobody is sent there for something else.
        if (BuildingsController.thereIsBuilding && wanted.Length > 0)
        {
            Refuse(RunningWork.Blocks(WorkKind.Construction, "txtReminderMissing_20"));
            yield break;
        }
        BuildingSlot[] free = [.. (BuildingsController.bcc?.slots ?? []).Where(slot => !slot.hasBuilding && slot.AllowedBuildings.Contains(id))];
        if (free.FirstOrDefault(slot => slot.IsUnlocked && BuildMenu.Offers(slot, id)) is { } place)
        {
            var offer = ConstructionOffer.For(place).First(offer => offer.Id == id);
            foreach (var step in Supply(offer.Price, [id, .. wanted]))
                yield return step;
            if (ToMake(offer.Price) is not null)
                yield break;
            foreach (var step in SaveUp(offer.Price.FirstOrDefault(static cost => cost.Id == EntityIds.Gold)?.Amount ?? 0))
                yield return step;
            Explain(id, wanted);
            yield return IslandTargets.Slot(place);
            if (!BuildingsController.thereIsBuilding)
                yield return Press($"Build {id}", unless: offer.Price.All(static cost => cost.IsMet) ? null : offer.Refusal);
        }
        else if (!free.Any(static slot => slot.IsUnlocked)
            && free.Select(static slot => LandOf(slot.locationID)).FirstOrDefault(static land => land is not null) is { } land)
        {
            Explain(id, wanted);
            yield return land;
        }
        else if (Connections.NeedsOf(id).FirstOrDefault(static need => !need.IsMet) is { } need)
        {
            foreach (var step in Grow(need, "missingUpgrade_3", [id, .. wanted]))
                yield return step;
        }
        else
        {
            Refuse(new("missingUpgrade_6", id));
        }
    }

    /// <summary>Raises the highest building of a kind; what has to grow before it comes first, and one that is gone is built anew.</summary>
    protected IEnumerable<GuideStep> Raise(int id, params int[] wanted)
    {
        // Of several equally high ones the last.
        if (BuildingsController.spawnedBuildings.Where(building => building.Id == id)
            .OrderBy(static building => building.CurrentLvl).LastOrDefault() is not { } building)
        {
            foreach (var step in Build(id, wanted))
                yield return step;
            yield break;
        }
        if (BuildingsController.thereIsUpgrading || building.Work is { Kind: WorkKind.Construction })
        {
            Refuse(building.Work?.Blocks("missingUpgrade_5") ?? RunningWork.Blocks(WorkKind.Upgrade, "txtReminderMissing_18"));
            yield break;
        }
        var next = new UpgradeRequirements(building);
        if (next.Needs.FirstOrDefault(static need => !need.IsMet) is { } need)
        {
            foreach (var step in Grow(need, "missingUpgrade_3", [id, .. wanted]))
                yield return step;
            yield break;
        }
        foreach (var step in Supply(next.Price, [id, .. wanted]))
            yield return step;
        if (ToMake(next.Price) is not null)
            yield break;
        // Whoever asks again was promised a piece: the page counts it only once it is taken.
        if (IsAsked && Awaited(next.Price) is { } awaited && MakerOf(awaited.Id) is { QueueBalance: > 0 } ready)
        {
            foreach (var step in Take(ready))
                yield return step;
        }
        Explain(id, wanted);
        yield return Open(building);
        yield return TurnTo(nameof(UpgradePage));
        // What comes by itself is still on its way, and the page says how much of it is missing.
        if (Awaited(next.Price) is { } coming)
        {
            if (MakerOf(coming.Id) is { Work: null } source && source.Definition.IsPassive())
                TellWhatComes(source);
            yield break;
        }
        yield return Press("Upgrade", unless: next.RefusalFor(rubies: false));
    }

    /// <summary>Sends a lab to work; first on what leads to the tech, if no professor has heard of it yet.</summary>
    protected IEnumerable<GuideStep> Study(int tech, params int[] wanted)
    {
        if (BuildingsController.thereIsResearching)
        {
            Refuse(RunningWork.Blocks(WorkKind.Research, "txtReminderMissing_19"));
            yield break;
        }
        tech = FirstOnTheWayTo(tech);
        int place = Connections.PlaceOf(tech);
        if (BuildingsController.spawnedBuildings.FirstOrDefault(building => building.Id == place && building.FinishedLevels > 0) is not { } lab)
        {
            foreach (var step in Build(place, [tech, .. wanted]))
                yield return step;
            yield break;
        }
        if (lab.Work is { } work)
        {
            Refuse(work.Blocks("missingProduce_4"));
            yield break;
        }
        if (ResearchOffer.For(lab).FirstOrDefault(offer => offer.Id == tech) is not { } offer)
        {
            Refuse(new("error_no_way", tech));
            yield break;
        }
        if (offer.Needs.FirstOrDefault(static need => !need.IsMet) is { } need)
        {
            foreach (var step in Grow(need, "research_miss_1", [tech, .. wanted]))
                yield return step;
            yield break;
        }
        foreach (var step in Supply(offer.Price, [tech, .. wanted]))
            yield return step;
        if (ToMake(offer.Price) is not null)
            yield break;
        Explain(tech, wanted);
        yield return Open(lab);
        yield return Press($"Research {tech}", unless: offer.Refusal);
    }

    /// <summary>Takes what a building makes by itself. Whoever comes too early is told when the next piece is ready.</summary>
    protected IEnumerable<GuideStep> Harvest(int product, params int[] wanted)
    {
        if (BuildingsController.spawnedBuildings.Where(building => building.currentProductID == product && building.FinishedLevels > 0)
            .OrderByDescending(static building => building.QueueBalance).FirstOrDefault() is not { } maker)
        {
            foreach (var step in Build(Connections.PlaceOf(product), [product, .. wanted]))
                yield return step;
            yield break;
        }
        if (maker.Work is { } work)
        {
            Refuse(work.Blocks("missingProduce_4"));
            yield break;
        }
        if (maker.QueueBalance == 0)
        {
            if (IsAsked)
                TellNextPiece(maker);
            double latest = IsAsked ? Time.RealNow + PatienceSeconds : double.PositiveInfinity;
            yield return new() { Until = () => maker.QueueBalance > 0 || Time.RealNow > latest };
        }
        if (maker.QueueBalance == 0)
            yield break;
        foreach (var step in Take(maker))
            yield return step;
    }

    private static Cost? Awaited(Cost[] price) => price.FirstOrDefault(static cost => !cost.IsMet && cost.Id != EntityIds.Gold);

    /// <summary>A piece that has come while the player was on his way is worth more to him than the time of the next.</summary>
    private static void TellWhatComes(Building maker)
    {
        if (maker.QueueBalance == 0)
            TellNextPiece(maker);
        else
            Notices.Show($"{EntityNames.Of(maker.currentProductID)}: {Vars.read_lok("txtCollectFirst")}", $"{maker.currentProductID}", NoticeSeconds);
    }

    private static void TellNextPiece(Building maker) => Notices.Show(
        $"{EntityNames.Of(maker.currentProductID)}: {string.Format(Vars.read_lok("txtNextPiece"), Countdown.Long(maker.SecondsToNextPiece))}",
        $"{maker.currentProductID}", NoticeSeconds);

    /// <summary>Leads to what keeps a thing from being made at all.</summary>
    private IEnumerable<GuideStep> Enable(int product, int[] wanted)
    {
        int place = RecepiesDataHelper.GetBuildingIDByProductID(product);
        int[] goals = [product, .. wanted];
        if (place == 0 || wanted.Contains(product))
            Refuse(new("error_meesing_building", product));
        else if (!BuildingsController.spawnedBuildings.Any(building => building.Id == place && building.FinishedLevels > 0))
            return Build(place, goals);
        else if (Connections.MissingTech(product) is not 0 and var tech)
            return Study(tech, goals);
        else if (Connections.IsSecret(product))
            return HearSecret(goals);
        else if (Connections.RecipeOf(product) is { } recipe && new RecipeOffer(recipe).MissingBuilding is { } need)
            return Raise(need.Id, goals);
        else
            Refuse(new("error_missing_building", place));
        return [];
    }

    private IEnumerable<GuideStep> HearSecret(int[] wanted)
    {
        if (!ShardsShop.IsOpen
            || BuildingsController.spawnedBuildings.FirstOrDefault(static building => building.Id == BuildingIds.FoodLab) is not { } lab)
        {
            Refuse(new("error_no_way", wanted[0]));
            yield break;
        }
        Explain(EntityIds.DonutShards, wanted);
        yield return Open(lab);
        yield return Press(GuideNames.Shards);
    }

    private IEnumerable<GuideStep> Grow(Requirement need, string reason, int[] wanted)
    {
        switch (EntityKinds.Of(need.Id))
        {
            case ItemTypeE.BUILDING when !wanted.Contains(need.Id):
                return Raise(need.Id, wanted);
            case ItemTypeE.TECH when !wanted.Contains(need.Id):
                return Study(need.Id, wanted);
            default:
                Refuse(need.Refuse(reason));
                return [];
        }
    }

    /// <summary>The research that professors have heard of; each one tells them of the next.</summary>
    private static int FirstOnTheWayTo(int tech)
    {
        HashSet<int> passed = [];
        while (GameEntityStorage.Instance.Get(tech) is null && passed.Add(tech) && Vars.MetaTechD.Values.FirstOrDefault(Leads) is { } before)
            tech = before.id;
        return tech;

        bool Leads(Tech_Config before) => before.level_output.ElementAtOrDefault(BuildingRules.ResearchLevel)?.tech.Any(fruit => fruit.id == tech) == true;
    }

    /// <summary>The clouds over a plot, or those that have to go first.</summary>
    private static GuideStep? LandOf(int plot) => Areas.Plots.Any(area => area.Value.Contains(plot))
        ? Areas.Plots.TakeWhile(area => !area.Value.Contains(plot)).Append(Areas.Plots.First(area => area.Value.Contains(plot)))
            .Select(static area => IslandTargets.Area(area.Key)).FirstOrDefault(static clouds => clouds is not null)
        : null;
}
