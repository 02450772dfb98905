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
    private static readonly ItemTypeE[] GivenByPlay = [ItemTypeE.TOKEN, ItemTypeE.ICON, ItemTypeE.EMOJI, ItemTypeE.CHESTTOKEN, ItemTypeE.SPEEDUP];

    private readonly GameContent content;
    private readonly HashSet<int> items, recipes, techs;
    private readonly HashSet<int> researched = [], quests = [], fights = [];
    private readonly Dictionary<int, int> levels;

    private ReachCheck(GameContent content, StartVillage start)
    {
        this.content = content;
        items = [EntityIds.Gold, EntityIds.Rubies, .. start.Items.Keys, .. start.Units.Keys,
            .. content.Items.Values.Where(item => GivenByPlay.Contains((ItemTypeE)item.type_id) || (ItemTypeE)item.type_id == ItemTypeE.ISLANDKEY).Select(item => item.id),
            .. content.DailyEvents.Values.SelectMany(daily => daily.output.items).SelectMany(reward => reward.id_list)];
        // The barracks know the super units from the first visit.
        recipes = [.. start.Recipes, .. content.Recipes.Values.Where(recipe => content.Units.GetValueOrDefault(recipe.product.id)?.super == true).Select(recipe => recipe.id)];
        techs = [.. start.Techs.Keys];
        levels = start.Buildings.GroupBy(building => building.Id).ToDictionary(kind => kind.Key, kind => kind.Max(building => building.Level));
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
        foreach (var building in content.Buildings.Values)
        {
            int next = Level(building.id) + 1;
            if (next < building.max_level && Met(building.level_requirements[next], next == 0 ? 1 : 0) && Payable(building.level_price[next].items))
            {
                levels[building.id] = next;
                Grant(building.level_output[next]);
            }
            if (Level(building.id) >= 0 && (BuildingTypeE)building.type != BuildingTypeE.ResearchBuilding)
                Work(building);
        }
        foreach (var tech in content.Techs.Values.Where(tech => techs.Contains(tech.id) && !researched.Contains(tech.id)))
        {
            if (Met(tech.level_requirements[^1], 0) && Payable(tech.level_price[^1].items))
            {
                researched.Add(tech.id);
                Grant(tech.level_output[^1]);
            }
        }
        foreach (var fight in content.Fights.Values)
        {
            if (fight.fight_requirements.fights.All(need => fights.Contains(need.id)) && fight.fight_requirements.buildings.All(need => Level(need.id) + 1 >= need.level))
                fights.Add(fight.id);
        }
        foreach (var quest in content.Quests.Values.Where(quest => !quests.Contains(quest.id)))
        {
            if (Holds(quest.start_requirements) && Holds(quest.stop_requirements.state) && Holds(quest.stop_requirements.state_change))
            {
                quests.Add(quest.id);
                items.UnionWith(quest.output.items.Select(item => item.id));
                recipes.UnionWith(quest.output.recipes.Select(recipe => recipe.id));
                techs.UnionWith(quest.output.tech.Select(tech => tech.id));
            }
        }
        return Progress > before;
    }

    private int Progress => items.Count + recipes.Count + techs.Count + researched.Count + quests.Count + fights.Count + levels.Values.Sum(level => level + 1);

    private void Work(Building_Config building)
    {
        foreach (var recipe in building.recipe.Select(offer => content.Recipes[offer.id]))
        {
            bool byItself = (BuildingTypeE)building.type is BuildingTypeE.PassivProductionBuilding or BuildingTypeE.PassiveSpiceProduceBuilding;
            if ((byItself || recipes.Contains(recipe.id)) && Payable(recipe.ingredients.items) && recipe.requirements.buildings.All(need => Level(need.id) >= need.level))
                items.Add(recipe.product.id);
        }
    }

    private void Grant(Level_output output)
    {
        items.UnionWith(output.items.Select(item => item.id));
        recipes.UnionWith(output.recipes.Select(recipe => recipe.id));
        techs.UnionWith(output.tech.Select(tech => tech.id));
    }

    private int Level(int building) => levels.GetValueOrDefault(building, -1);

    private bool Payable(IEnumerable<Item> price) => price.All(item => items.Contains(item.id));

    private bool Met(Level_requirements needs, int finishedAlready) =>
        needs.buildings.All(need => Level(need.id) + finishedAlready >= need.level) && needs.tech.All(need => researched.Contains(need.id));

    private bool Holds(GeneralMeta? block) => block is null ||
        block.items.All(need => items.Contains(need.id)) &&
        block.buildings.All(need => Level(need.id) >= need.level) &&
        block.fight.All(need => fights.Contains(need.id)) &&
        block.quests.All(need => quests.Contains(need.id)) &&
        block.recipes.All(need => recipes.Contains(need.id)) &&
        block.tech.All(need => need.level == 0 ? techs.Contains(need.id) : researched.Contains(need.id));

    private IEnumerable<string> LeftOver() =>
    [
        .. content.Buildings.Values.Where(building => Level(building.id) + 1 < building.max_level)
            .Select(building => $"definitions/buildings.json: {building.id} can't be raised to level {Level(building.id) + 1}"),
        .. Missing("recipes", content.Recipes.Values.Where(recipe => !items.Contains(recipe.product.id)).Select(recipe => recipe.id)),
        .. Missing("techs", content.Techs.Keys.Where(id => !researched.Contains(id))),
        .. Missing("fights", content.Fights.Keys.Where(id => !fights.Contains(id))),
        .. Missing("quests", content.Quests.Keys.Where(id => !quests.Contains(id))),
    ];

    private static IEnumerable<string> Missing(string file, IEnumerable<int> ids) =>
        ids.Select(id => $"definitions/{file}.json: {id} is out of reach for ever");
}
