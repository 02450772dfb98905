using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Rules.Village;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests.FirstDay;

/// <summary>Keeps the buildings busy and brings in what they made.</summary>
internal partial class SensiblePlayer
{
    private const int Bank = 1002, WaffleTile = 241;

    private readonly HashSet<int> _made = [];

    /// <summary>What a quest wants to see in the store is not cooked away.</summary>
    private HashSet<int> _kept = [];

    /// <param name="bored">Fetches single finished pieces, too, as people do who have nothing else to do.</param>
    private bool Collect(bool bored = false)
    {
        foreach (var building in State.Buildings.Values)
        {
            bool byItself = building.Status == BuildingStatus.Working;
            // A few coins are not worth the walk, and more building material than needed only fills the store.
            if (byItself && building.Id != Bank && !IsAsked(building)
                && Production.OwnProduct(Turn, _content.Buildings[building.Id])!.product.id is var own
                && State.Items.GetValueOrDefault(own) > Modifiers.FreeRoom(Turn, building) / 5)
                continue;
            if (byItself && Production.Ready(Turn, building) < _content.Buildings[building.Id].queue_capacity[building.Level] * .5
                && !(Production.Ready(Turn, building) > 0 && IsAsked(building)))
                continue;
            if (!byItself && !(building.Status == BuildingStatus.Producing && building.Jobs[bored ? 0 : ^1].End <= Turn.Now))
                continue;
            var goods = Production.Collect(Turn, building);
            if (goods.Count == 0)
                continue;
            foreach (var item in goods)
            {
                if (!byItself)
                    Claims.Redeem(Turn, EntityIds.Experience, BuildingRules.CollectionXp(item.id, item.amount));
                _made.Add(item.id);
            }
            return true;
        }
        return false;
    }

    /// <summary>Half of the largest heap goes to the market when finished goods find no room. What it brings is not counted.</summary>
    private bool MakeRoom()
    {
        if (!State.Buildings.Values.Any(building => building.Status == BuildingStatus.Producing && building.Jobs[0].End <= Turn.Now
            && StoreRules.IsStored(building.Jobs[0].Id) && Modifiers.FreeRoom(Turn, building) < building.Jobs[0].Amount))
            return false;
        var heap = State.Items.Where(item => StoreRules.IsStored(item.Key)).MaxBy(item => item.Value);
        Turn.Take(heap.Key, heap.Value / 2);
        return true;
    }

    /// <summary>Whether a quest counts what the building makes by itself.</summary>
    private bool IsAsked(Building building)
    {
        int product = Production.OwnProduct(Turn, _content.Buildings[building.Id])!.product.id;
        return OpenQuests.Select(quest => quest.stop_requirements.state_change).OfType<GeneralMeta>()
            .Any(goal => goal.items.Any(item => item.id == product) || goal.counters.Any(counter => CounterIds.ProductOf(counter.id) == product));
    }

    /// <summary>Keeps every building busy: first with what quests ask for, then with recruits, then with stock.</summary>
    private bool Order()
    {
        var asked = OpenQuests.SelectMany(Wanted).Concat(WantedToday).ToArray();
        if (MakeRoof() || asked.Any(want => Make(want.Id, want.Amount, 0)))
            return true;
        _kept = [.. asked.Select(want => want.Id)];
        try
        {
            return OrderStock();
        }
        finally
        {
            _kept = [];
        }
    }

    /// <summary>Large buildings need waffle tiles, which nothing else does: whoever sees one that could grow bakes them.</summary>
    private bool MakeRoof()
    {
        int most = State.Buildings.Values.Select(building => (Definition: _content.Buildings[building.Id], Step: building.Level + 1))
            .Where(next => next.Step < next.Definition.max_level
                && next.Definition.level_requirements[next.Step].buildings.All(need => Turn.FinishedLevels(need.id) > need.level))
            .SelectMany(next => next.Definition.level_price[next.Step].items).Where(item => item.id == WaffleTile)
            .Select(item => item.amount).DefaultIfEmpty().Max();
        return Turn.Amount(WaffleTile) < most && Make(WaffleTile, 20, 0);
    }

    private bool OrderStock()
    {
        int[] units = [.. State.Recipes.Select(id => _content.Recipes[id].product.id).Where(id => EntityKinds.Of(id) == ItemTypeE.UNIT)];
        // Whoever knows many trains the favourites.
        if (units.Length > 10)
            units = [.. units.OrderByDescending(unit => Turn.Amount(unit + EntityIds.UnitToTech)).ThenBy(unit => _content.Items[unit].price).Take(8)];
        if (units.OrderBy(id => State.Items.GetValueOrDefault(id)).Any(unit => Make(unit, 90, 0)))
            return true;
        return State.Recipes.Select(id => _content.Recipes[id].product.id).Where(id => EntityKinds.Of(id) is ItemTypeE.RESOURCE or ItemTypeE.PRODUCT)
            .Where(id => State.Items.GetValueOrDefault(id) < 15).OrderBy(id => State.Items.GetValueOrDefault(id)).ToArray().Any(id => Make(id, 15, 0));
    }

    private IEnumerable<(int Id, int Amount)> Wanted(QuestMetaNew quest)
    {
        foreach (var goal in quest.stop_requirements.state?.items ?? [])
        {
            int product = ProductTokens.ProductOf(goal.id);
            if (product != goal.id && !_made.Contains(product))
                yield return (product, 1);
            else if (product == goal.id && (StoreRules.IsStored(product) || StoreRules.IsGarrisoned(product)))
                yield return (product, goal.amount);
        }
        foreach (var goal in quest.stop_requirements.state_change?.counters ?? [])
        {
            if (goal.id == CounterIds.SpellsCooked)
                yield return (ChickenSoup, goal.amount);
            else if (CounterIds.ProductOf(goal.id) is { } product)
                yield return (product, goal.amount);
        }
    }

    private bool Make(int id, int amount, int depth)
    {
        if (depth > 6 || _kept.Contains(id)
            || State.Recipes.Select(known => _content.Recipes[known]).FirstOrDefault(known => known.product.id == id) is not { } recipe)
            return false;
        foreach (var building in State.Buildings.Values
            .Where(building => building.Status == BuildingStatus.Idle && _content.Buildings[building.Id].Offers().Contains(recipe.id)).ToArray())
        {
            if (recipe.ingredients.items.Any(item => _kept.Contains(item.id)))
                return false;
            int most = Math.Min(amount, _content.Buildings[building.Id].queue_capacity[building.Level]);
            int payable = recipe.ingredients.items.Select(item => Turn.Amount(item.id) / item.amount).DefaultIfEmpty(most).Min();
            if (payable > 0 && Try(() => Production.Order(Turn, building.Location, recipe.id, Math.Min(most, payable), false)))
                return true;
        }
        return recipe.ingredients.items.Any(item => item.id != EntityIds.Gold
            && Turn.Amount(item.id) < item.amount * Math.Min(amount, 5) && Make(item.id, item.amount * Math.Min(amount, 10), depth + 1));
    }
}
