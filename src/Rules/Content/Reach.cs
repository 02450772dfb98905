using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Rules.Village;

namespace Velmor.Rules.Content;

/// <summary>
/// Plays on from a new game as long as anything new can be had, whatever it costs. What is left over then waits for
/// itself, or for something that nothing grants.
/// </summary>
internal sealed class Reach
{
    // The player presses a button for these; no definition hands them out.
    private static readonly ItemTypeE[] s_givenByPlay = [ItemTypeE.TOKEN, ItemTypeE.ICON, ItemTypeE.EMOJI, ItemTypeE.CHESTTOKEN, ItemTypeE.SPEEDUP];

    private readonly GameContent _content;
    private readonly IReadOnlyCollection<QuestMetaNew> _open;
    private readonly HashSet<int> _foughtFor;
    private readonly int _highestHall;
    private readonly HashSet<int> _items, _recipes, _techs, _plots;
    private readonly HashSet<int> _researched = [], _quests = [], _fights = [];
    private readonly Dictionary<int, int> _levels;

    /// <param name="content">The game.</param>
    /// <param name="start">What the player begins with.</param>
    /// <param name="open">The quests that may be played, with their fights; without them, everything may.</param>
    /// <param name="highestHall">The number of floors that the town hall may have.</param>
    public Reach(GameContent content, StartVillage start, IReadOnlyCollection<QuestMetaNew>? open = null, int highestHall = int.MaxValue)
    {
        (_content, _highestHall) = (content, highestHall);
        _open = open ?? [.. content.Quests.Values];
        _foughtFor = open is null ? [.. content.Fights.Keys] : [.. open.SelectMany(FightsOf)];
        _items = [EntityIds.Gold, EntityIds.Rubies, .. start.Items.Keys, .. start.Units.Keys,
            .. _content.Items.Values.Where(item => (ItemTypeE)item.type_id is var type
                && (s_givenByPlay.Contains(type) || type == ItemTypeE.ISLANDKEY)).Select(item => item.id),
            .. _content.DailyEvents.Values.SelectMany(daily => daily.output.items).SelectMany(reward => reward.id_list)];
        // The barracks know the super units from the first visit.
        _recipes = [.. start.Recipes,
            .. _content.Recipes.Values.Where(recipe => _content.Units.GetValueOrDefault(recipe.product.id)?.super == true).Select(recipe => recipe.id)];
        _techs = [.. start.Techs.Keys];
        _levels = start.Buildings.GroupBy(building => building.Id).ToDictionary(kind => kind.Key, kind => kind.Max(building => building.Level));
        _plots = [.. start.Slots, .. start.Buildings.Select(building => building.Location)];
        while (Advance())
        {
        }
    }

    /// <summary>What something asks for as a price or an ingredient.</summary>
    public HashSet<int> Used { get; } = [];

    public static IEnumerable<int> FightsOf(QuestMetaNew quest) => quest.stop_requirements.state?.fight.Select(fight => fight.id) ?? [];

    public bool CanFinish(QuestMetaNew quest) => Holds(quest.stop_requirements.state) && Holds(quest.stop_requirements.state_change);

    /// <summary>One line for each thing of the game that cannot be had.</summary>
    public IEnumerable<string> LeftOver() =>
    [
        .. _content.Buildings.Values.Where(building => Level(building.id) + 1 < building.max_level)
            .Select(building => $"definitions/buildings.json: {building.id} can't be raised to level {Level(building.id) + 1}"),
        .. Missing("recipes", _content.Recipes.Values.Where(recipe => !_items.Contains(recipe.product.id)).Select(recipe => recipe.id)),
        .. Missing("techs", _content.Techs.Keys.Where(id => !_researched.Contains(id))),
        .. Missing("fights", _content.Fights.Keys.Where(id => !_fights.Contains(id))),
        .. UndoneQuests(),
    ];

    private IEnumerable<string> UndoneQuests() => Missing("quests", _open.Select(quest => quest.id).Where(id => !_quests.Contains(id)));

    private static IEnumerable<string> Missing(string file, IEnumerable<int> ids) =>
        ids.Select(id => $"definitions/{file}.json: {id} is out of reach for ever");

    private bool Advance()
    {
        int before = Progress;
        foreach (var building in _content.Buildings.Values)
        {
            int next = Level(building.id) + 1;
            if (next < building.max_level && (building.id != BuildingIds.Headquarters || next < _highestHall) && (next > 0 || HasPlot(building.id))
                && Requirement.Of(building, next).All(IsMet) && Payable(building.level_price[next].items))
            {
                _levels[building.id] = next;
                Grant(building.level_output[next]);
            }
            if (Level(building.id) >= 0 && (BuildingTypeE)building.type != BuildingTypeE.ResearchBuilding)
                Work(building);
        }
        foreach (var tech in _content.Techs.Values.Where(tech => _techs.Contains(tech.id) && !_researched.Contains(tech.id)))
        {
            if (Requirement.Of(tech, tech.level_requirements.Count - 1).All(IsMet) && Payable(tech.level_price[^1].items))
            {
                _researched.Add(tech.id);
                Grant(tech.level_output[^1]);
            }
        }
        foreach (var fight in _content.Fights.Values.Where(fight => _foughtFor.Contains(fight.id)))
        {
            if (fight.fight_requirements.fights.All(need => _fights.Contains(need.id))
                && fight.fight_requirements.buildings.All(need => Level(need.id) + 1 >= need.level))
                _fights.Add(fight.id);
        }
        foreach (var (key, behind) in Areas.Plots)
        {
            if (_content.Fights.Values.Where(fight => fight.fight_requirements.island_key == key).All(fight => _fights.Contains(fight.id)))
                _plots.UnionWith(behind);
        }
        foreach (var quest in _open.Where(quest => !_quests.Contains(quest.id)))
        {
            if (Holds(quest.start_requirements) && CanFinish(quest))
                Collect(quest);
        }
        return Progress > before;
    }

    private int Progress => _items.Count + _recipes.Count + _techs.Count + _researched.Count
        + _quests.Count + _fights.Count + _plots.Count + _levels.Values.Sum(level => level + 1);

    private void Collect(QuestMetaNew quest)
    {
        _quests.Add(quest.id);
        _items.UnionWith(quest.output.items.Select(item => item.id));
        _recipes.UnionWith(quest.output.recipes.Select(recipe => recipe.id));
        _techs.UnionWith(quest.output.tech.Select(tech => tech.id));
        if (quest.id == QuestIds.Shards)
            _recipes.UnionWith(_content.Recipes.Values.Where(recipe => recipe.shards > 0).Select(recipe => recipe.id));
    }

    private void Work(Building_Config building)
    {
        foreach (var recipe in building.recipe.Select(offer => _content.Recipes[offer.id]))
        {
            // In the kitchen any pair of spices may be tried; elsewhere a recipe must be known.
            if ((building.IsPassive() || building.id == BuildingIds.SpellKitchen || _recipes.Contains(recipe.id))
                && Payable(recipe.ingredients.items) && Requirement.Of(recipe).All(IsMet))
            {
                _items.Add(recipe.product.id);
                // With the first super unit of a kind comes the way to better ones.
                if (_content.Units.GetValueOrDefault(recipe.product.id) is { super: true } unit)
                    _techs.Add(unit.id + EntityIds.UnitToTech);
            }
        }
    }

    private void Grant(Level_output output)
    {
        _items.UnionWith(output.items.Select(item => item.id));
        _recipes.UnionWith(output.recipes.Select(recipe => recipe.id));
        _techs.UnionWith(output.tech.Select(tech => tech.id));
    }

    private int Level(int building) => _levels.GetValueOrDefault(building, -1);

    private bool HasPlot(int building) => _content.Slots.Any(slot => slot.Value.Any(allowed => allowed.id == building)
        && (_plots.Contains(slot.Key) || MineRules.IsPlot(slot.Key)));

    private bool Payable(IReadOnlyCollection<Item> price)
    {
        if (!price.All(item => _items.Contains(item.id)))
            return false;
        Used.UnionWith(price.Select(item => item.id));
        return true;
    }

    /// <summary>Any level of the player's own comes with time.</summary>
    private bool IsMet(Requirement need) => need.Id == EntityIds.PlayerLevel
        || (EntityKinds.Of(need.Id) == ItemTypeE.TECH ? _researched.Contains(need.Id) : Level(need.Id) + 1 >= need.Level);

    private bool Holds(GeneralMeta? block) => block is null ||
        block.items.All(need => _items.Contains(ProductTokens.ProductOf(need.id)) || _content.Buildings.ContainsKey(ProductTokens.ProductOf(need.id))) &&
        block.counters.All(need => CounterIds.ProductOf(need.id) is not { } product || _items.Contains(product)) &&
        block.buildings.All(need => Level(need.id) >= need.level) &&
        block.fight.All(need => _fights.Contains(need.id)) &&
        block.quests.All(need => _quests.Contains(need.id)) &&
        block.recipes.All(need => _recipes.Contains(need.id)) &&
        block.tech.All(need => _content.Units.ContainsKey(need.id - EntityIds.UnitToTech)
            ? _techs.Contains(need.id)
            : need.level == 0 || _researched.Contains(need.id));
}
