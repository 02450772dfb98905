using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Island;

/// <summary>What the next level of a building costs, needs and brings. All of it is measured anew whenever it is read.</summary>
public sealed class UpgradeRequirements
{
    private readonly Building _building;

    public UpgradeRequirements(Building building)
    {
        _building = building;
        NextLevel = building.CurrentLvl + 1;
        IsMaxLevel = building.IsAtTop;
        if (IsMaxLevel)
            return;
        var definition = building.Definition;
        Price = Cost.Of(definition.level_price, NextLevel);
        Needs = Requirement.Of(definition, NextLevel);
        RubyPrice = definition.level_price_r.ElementAtOrDefault(NextLevel);
        Seconds = (int)definition.level_time.ElementAtOrDefault(NextLevel);
        Presents = definition.level_output.ElementAtOrDefault(NextLevel)?.items ?? [];
    }

    /// <summary>From 0.</summary>
    public int NextLevel { get; }
    public bool IsMaxLevel { get; }
    public Cost[] Price { get; } = [];
    public Requirement[] Needs { get; } = [];

    /// <summary>Rubies that bring the next level at once, in place of the price.</summary>
    public int RubyPrice { get; }
    public int Seconds { get; }

    /// <summary>What the builders leave behind when they are done.</summary>
    public IReadOnlyList<Item> Presents { get; } = [];

    /// <summary>What the building holds, or takes as one order, now and at the next level; nothing for one without.</summary>
    public (int Now, int Next)? Capacity
    {
        get
        {
            var definition = _building.Definition;
            // Room that is still being built holds nothing yet.
            int now = Store.RoomAt(definition, Math.Max(0, _building.FinishedLevels - 1));
            return now == 0 ? null : (now, Store.RoomAt(definition, Math.Min(NextLevel, definition.max_level - 1)));
        }
    }

    /// <summary>How much gold the village holds with this piggy bank and with the next; nothing for other buildings.</summary>
    public (int Now, int Next)? Purse => _building.Id != BuildingIds.Bank || _building.FinishedLevels == 0 ? null
        : (_building.Skilled.StoreCapacity(_building.FinishedLevels - 1), _building.Skilled.StoreCapacity(NextLevel));

    /// <summary>What waits for this very level: a lab's techs, troops of the garrison that could rise, or things to make.</summary>
    public IEnumerable<int> Waiting
    {
        get
        {
            var level = new Requirement(_building.Id, NextLevel + 1);
            return _building switch
            {
                { TypeId: BuildingTypeE.ResearchBuilding } => ResearchOffer.For(_building)
                    .Where(offer => offer.Needs.Contains(level)).Select(offer => offer.Id),
                { Id: BuildingIds.Garrison } =>
                    Vars.MetaUnitsD.Keys.Where(unit => UnitController.IsResearched(unit) && new UpgradeUnit(unit).Needs.Contains(level)),
                _ => _building.Recepies.Select(RecepiesDataHelper.GetRecipeByID).OfType<Recipe>()
                    .Where(recipe => GameEntityStorage.Instance.Get(recipe.id) is not null || UnitHelper.GetUnitById(recipe.product.id) is { super: true })
                    .Where(recipe => new RecipeOffer(recipe).MissingBuilding == level).Select(recipe => recipe.product.id),
            };
        }
    }

    /// <summary>The highest level, as screens show it, that this level of the town hall opens to other buildings; 0 for none.</summary>
    public int OpensLevel => _building.Id != BuildingIds.Headquarters ? 0 : Vars.MetaBuildingD.Values
        .SelectMany(other => Enumerable.Range(1, other.max_level - 1).Where(level => Requirement.Of(other, level).Contains(new(_building.Id, NextLevel + 1))))
        .Select(static level => level + 1).DefaultIfEmpty().Max();

    public bool MissingMoney => Price.Any(cost => !cost.IsMet);

    public bool MissingRequrement => Needs.Any(need => !need.IsMet);

    /// <summary>An order is done, but finds no room where it belongs. The builders bring it in, as the player cannot.</summary>
    public bool WaitsForRoom => _building is { state: Building.State.ActiveProducing, Work: null } && _building.QueueBalance > Store.FreeRoom(_building);

    /// <summary>Why the upgrade cannot begin now, or nothing.</summary>
    public Refusal? RefusalFor(bool rubies)
    {
        if (BuildingsController.thereIsUpgrading)
            return RunningWork.Blocks(WorkKind.Upgrade, "missingUpgrade_2");
        if (Needs.FirstOrDefault(need => !need.IsMet) is { } need)
            return need.Refuse("missingUpgrade_3");
        if (!rubies && Price.FirstOrDefault(cost => !cost.IsMet) is { } cost)
            return cost.Refuse("missingUpgrade_1");
        return (WaitsForRoom ? null : _building.RefusalOfBuilders) ?? (rubies ? Refusal.UnlessRubies(RubyPrice) : null);
    }
}
