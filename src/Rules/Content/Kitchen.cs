using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Rules.Village;

namespace Velmor.Rules.Content;

/// <summary>What can be made the moment a quest starts: without another research, and in buildings as they stand.</summary>
internal sealed class Kitchen
{
    private readonly GameContent _content;
    private readonly HashSet<int> _recipes;
    private readonly Dictionary<int, int> _levels = [];

    private Kitchen(GameContent content, StartVillage start, IReadOnlyCollection<QuestMetaNew> earlier, QuestMetaNew quest)
    {
        _content = content;
        GeneralMeta[] held =
        [
            quest.start_requirements,
            .. earlier.SelectMany(done => new[] { done.start_requirements, done.stop_requirements.state }).OfType<GeneralMeta>(),
        ];
        foreach (var building in start.Buildings)
            Raise(building.Id, building.Level);
        foreach (var building in held.SelectMany(block => block.buildings))
            Raise(building.id, building.level);
        _recipes =
        [
            .. start.Recipes,
            .. held.SelectMany(block => block.recipes).Select(recipe => recipe.id),
            .. earlier.SelectMany(done => done.output.recipes).Select(recipe => recipe.id),
            .. _levels.SelectMany(building => content.Buildings[building.Key].level_output.Take(building.Value + 1))
                .SelectMany(output => output.recipes).Select(recipe => recipe.id),
        ];
        Learn(held.SelectMany(block => block.tech).Where(tech => tech.level > 0).Select(tech => tech.id));
    }

    /// <summary>What a quest that wants something made would first send the player to; nothing if it can be made at once.</summary>
    public static string? LacksFor(GameContent content, StartVillage start, IReadOnlyCollection<QuestMetaNew> earlier, QuestMetaNew quest)
    {
        var kitchen = new Kitchen(content, start, earlier, quest);
        return new[] { quest.stop_requirements.state, quest.stop_requirements.state_change }.OfType<GeneralMeta>()
            .SelectMany(goal => goal.items.Select(item => ProductTokens.ProductOf(item.id))
                .Concat(goal.counters.Select(counter => CounterIds.ProductOf(counter.id) ?? 0)))
            .Select(product => kitchen.Lacking(product, [])).FirstOrDefault(lacking => lacking is not null);
    }

    private void Raise(int building, int level) => _levels[building] = Math.Max(level, _levels.GetValueOrDefault(building));

    /// <summary>Whoever has learned something has learned all that leads to it.</summary>
    private void Learn(IEnumerable<int> techs)
    {
        var known = new HashSet<int>();
        for (var next = techs.ToArray(); next.Length > 0;)
        {
            known.UnionWith(next);
            next =
            [
                .. _content.Techs.Values.Where(tech => !known.Contains(tech.id) && tech.level_output[^1].tech.Any(fruit => known.Contains(fruit.id)))
                    .Select(tech => tech.id),
            ];
        }
        _recipes.UnionWith(known.SelectMany(tech => _content.Techs[tech].level_output[^1].recipes).Select(recipe => recipe.id));
    }

    private string? Lacking(int product, HashSet<int> onTheWay)
    {
        // Troops with a cape are crafted, and spells found out.
        if (EntityKinds.Of(product) == ItemTypeE.SPELL || _content.Units.GetValueOrDefault(product)?.super == true || !onTheWay.Add(product))
            return null;
        string? lacking = null;
        foreach (var recipe in _content.Recipes.Values.Where(recipe => recipe.product.id == product))
        {
            lacking = LackingFor(recipe, onTheWay);
            if (lacking is null)
                return null;
        }
        return lacking;
    }

    private string? LackingFor(Recipe recipe, HashSet<int> onTheWay)
    {
        int product = recipe.product.id;
        Building_Config[] makers = [.. _content.Buildings.Values.Where(building => building.recipe.Any(offer => offer.id == recipe.id))];
        if (!makers.Any(maker => _levels.ContainsKey(maker.id)))
            return $"there is a building that makes {product}";
        if (!makers.Any(maker => maker.IsPassive()) && !_recipes.Contains(recipe.id))
            return $"anybody knows how to make {product}";
        if (recipe.requirements.buildings.FirstOrDefault(need => _levels.GetValueOrDefault(need.id, -1) < need.level) is { } low)
            return $"{low.id} has level {low.level}, which {product} needs";
        return recipe.ingredients.items.Where(item => item.id != EntityIds.Gold)
            .Select(item => Lacking(item.id, onTheWay)).FirstOrDefault(part => part is not null);
    }
}
