/*
 * Plays the definitions forward to a fixed point and reports what that never reaches. Run seeds
 * the state from the start village, repeats Advance until a pass adds nothing, then lets LeftOver
 * list the rest. Amounts are not compared and nothing is spent: the sets only grow and levels only
 * rise, so a condition once met stays met. What one pass misses because its needs come later in
 * the loops, the next pass picks up, so the order of definitions does not change the result.
 */
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;

namespace Velmor.Rules.Content;

/// <summary>
/// Plays on from a new game as long as anything new can be had, whatever it costs. What is left over then waits for
/// itself, or for something that nothing grants.
/// </summary>
internal sealed class ReachCheck
{
    // The player presses a button for these; no definition hands them out.
    private static readonly ItemTypeE[] s_givenByPlay = [ItemTypeE.TOKEN, ItemTypeE.ICON, ItemTypeE.EMOJI, ItemTypeE.CHESTTOKEN, ItemTypeE.SPEEDUP];

    private readonly GameContent _content;
    private readonly HashSet<int> _items, _recipes, _techs;
    private readonly HashSet<int> _researched = [], _quests = [], _fights = [];
    /// <summary>
    /// Highest level by building kind, as an index into the per-level lists: 0 is built. A kind
    /// without an entry reads as -1 through Level, which makes construction its next step.
    /// </summary>
    private readonly Dictionary<int, int> _levels;

    private ReachCheck(GameContent content, StartVillage start)
    {
        _content = content;
        _items = [EntityIds.Gold, EntityIds.Rubies, .. start.Items.Keys, .. start.Units.Keys,
            .. content.Items.Values.Where(item => s_givenByPlay.Contains((ItemTypeE)item.type_id) || (ItemTypeE)item.type_id == ItemTypeE.ISLANDKEY).Select(item => item.id),
            .. content.DailyEvents.Values.SelectMany(daily => daily.output.items).SelectMany(reward => reward.id_list)];
        // The barracks know the super units from the first visit.
        _recipes = [.. start.Recipes, .. content.Recipes.Values.Where(recipe => content.Units.GetValueOrDefault(recipe.product.id)?.super == true).Select(recipe => recipe.id)];
        _techs = [.. start.Techs.Keys];
        // Several buildings of a kind count as the best one: levels 0 and 2 give 2.
        _levels = start.Buildings.GroupBy(building => building.Id).ToDictionary(kind => kind.Key, kind => kind.Max(building => building.Level));
    }

    public static IEnumerable<string> Run(GameContent content, StartVillage start)
    {
        var check = new ReachCheck(content, start);
        while (check.Advance())
        {
        }
        return check.LeftOver();
    }

    private bool Advance()
    {
        int before = Progress;
        foreach (var building in _content.Buildings.Values)
        {
            int next = Level(building.id) + 1;
            // With max_level 5 the last step is 4. Construction passes 1 because its requirements
            // count levels from 1: a needed level 1 is met by a building at level 0, while for an
            // upgrade the same number takes level 1.
            if (next < building.max_level && Met(building.level_requirements[next], next == 0 ? 1 : 0) && Payable(building.level_price[next].items))
            {
                _levels[building.id] = next;
                Grant(building.level_output[next]);
            }
            if (Level(building.id) >= 0 && (BuildingTypeE)building.type != BuildingTypeE.ResearchBuilding)
                Work(building);
        }
        foreach (var tech in _content.Techs.Values.Where(tech => _techs.Contains(tech.id) && !_researched.Contains(tech.id)))
        {
            // The last entry of the lists alone decides. Grant can add techs meanwhile, since the
            // loop walks the content and only queries the set.
            if (Met(tech.level_requirements[^1], 0) && Payable(tech.level_price[^1].items))
            {
                _researched.Add(tech.id);
                Grant(tech.level_output[^1]);
            }
        }
        foreach (var fight in _content.Fights.Values)
        {
            // Fight requirements count levels from 1, so a building at level 2 meets a needed 3.
            if (fight.fight_requirements.fights.All(need => _fights.Contains(need.id)) && fight.fight_requirements.buildings.All(need => Level(need.id) + 1 >= need.level))
                _fights.Add(fight.id);
        }
        foreach (var quest in _content.Quests.Values.Where(quest => !_quests.Contains(quest.id)))
        {
            if (Holds(quest.start_requirements) && Holds(quest.stop_requirements.state) && Holds(quest.stop_requirements.state_change))
            {
                _quests.Add(quest.id);
                _items.UnionWith(quest.output.items.Select(item => item.id));
                _recipes.UnionWith(quest.output.recipes.Select(recipe => recipe.id));
                _techs.UnionWith(quest.output.tech.Select(tech => tech.id));
            }
        }
        return Progress > before;
    }

    /// <summary>
    /// Any gain raises this sum, and Advance compares it to decide on another pass. Levels count
    /// plus one so that a new building at level 0 adds 1; otherwise a pass that only built
    /// something would look idle and end the loop.
    /// </summary>
    private int Progress => _items.Count + _recipes.Count + _techs.Count + _researched.Count + _quests.Count + _fights.Count + _levels.Values.Sum(level => level + 1);

    private void Work(Building_Config building)
    {
        foreach (var recipe in building.recipe.Select(offer => _content.Recipes[offer.id]))
        {
            // These two kinds produce without the recipe being known; ingredients and building
            // levels are still asked for.
            bool byItself = (BuildingTypeE)building.type is BuildingTypeE.PassivProductionBuilding or BuildingTypeE.PassiveSpiceProduceBuilding;
            if ((byItself || _recipes.Contains(recipe.id)) && Payable(recipe.ingredients.items) && recipe.requirements.buildings.All(need => Level(need.id) >= need.level))
                _items.Add(recipe.product.id);
        }
    }

    private void Grant(Level_output output)
    {
        _items.UnionWith(output.items.Select(item => item.id));
        _recipes.UnionWith(output.recipes.Select(recipe => recipe.id));
        _techs.UnionWith(output.tech.Select(tech => tech.id));
    }

    private int Level(int building) => _levels.GetValueOrDefault(building, -1);

    private bool Payable(IEnumerable<Item> price) => price.All(item => _items.Contains(item.id));

    private bool Met(Level_requirements needs, int finishedAlready) =>
        needs.buildings.All(need => Level(need.id) + finishedAlready >= need.level) && needs.tech.All(need => _researched.Contains(need.id));

    /// <summary>
    /// An absent block asks nothing, and neither does an empty list. Counters, experience, user
    /// level and skills in the block are not looked at.
    /// </summary>
    private bool Holds(GeneralMeta? block) => block is null ||
        block.items.All(need => _items.Contains(need.id)) &&
        block.buildings.All(need => Level(need.id) >= need.level) &&
        block.fight.All(need => _fights.Contains(need.id)) &&
        block.quests.All(need => _quests.Contains(need.id)) &&
        block.recipes.All(need => _recipes.Contains(need.id)) &&
        block.tech.All(need => need.level == 0 ? _techs.Contains(need.id) : _researched.Contains(need.id));

    /// <summary>
    /// Recipes are judged by their product, so one whose product comes from elsewhere is not
    /// reported. A building stuck at level 2 with max_level 5 is reported for level 3.
    /// </summary>
    private IEnumerable<string> LeftOver() =>
    [
        .. _content.Buildings.Values.Where(building => Level(building.id) + 1 < building.max_level)
            .Select(building => $"definitions/buildings.json: {building.id} can't be raised to level {Level(building.id) + 1}"),
        .. Missing("recipes", _content.Recipes.Values.Where(recipe => !_items.Contains(recipe.product.id)).Select(recipe => recipe.id)),
        .. Missing("techs", _content.Techs.Keys.Where(id => !_researched.Contains(id))),
        .. Missing("fights", _content.Fights.Keys.Where(id => !_fights.Contains(id))),
        .. Missing("quests", _content.Quests.Keys.Where(id => !_quests.Contains(id))),
    ];

    private static IEnumerable<string> Missing(string file, IEnumerable<int> ids) =>
        ids.Select(id => $"definitions/{file}.json: {id} is out of reach for ever");
}
