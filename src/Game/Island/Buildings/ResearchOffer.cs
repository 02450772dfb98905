using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Island;

/// <summary>A tech that a lab can research now or soon, with its costs, needs and fruits.</summary>
public sealed class ResearchOffer(Building lab, Tech_Config tech)
{
    private readonly Level_output _output = tech.level_output.ElementAtOrDefault(BuildingRules.ResearchLevel) ?? new();

    public int Id => tech.id;
    public string Name => EntityNames.Of(Id);
    public Cost[] Price { get; } = Cost.Of(tech.level_price, BuildingRules.ResearchLevel);
    public Requirement[] Needs { get; } = Requirement.Of(tech, BuildingRules.ResearchLevel);
    public int Seconds => lab.Skilled.ResearchSeconds(tech);

    /// <summary>The recipes that it teaches, without what farms grow: the tech itself has its name and picture from that.</summary>
    public int[] Recipes { get; } =
    [
        .. (tech.level_output.ElementAtOrDefault(BuildingRules.ResearchLevel)?.recipes ?? [])
            .Select(static recipe => recipe.id).Where(static id => id != 0 && !IsGrown(id)),
    ];

    /// <summary>The things that it brings, without tokens, which say nothing to a player.</summary>
    public Item[] Items => [.. _output.items.Where(item => item.id != 0 && EntityKinds.Of(item.id) != ItemTypeE.TOKEN)];

    /// <summary>Why the research cannot begin now, or nothing.</summary>
    public Refusal? Refusal
    {
        get
        {
            if (BuildingsController.thereIsResearching)
                return RunningWork.Blocks(WorkKind.Research, "research_miss_4");
            if (Price.FirstOrDefault(cost => !cost.IsMet) is { } missing)
                return missing.Refuse("research_miss_3");
            if (Needs.FirstOrDefault(need => !need.IsMet) is { } need)
                return EntityKinds.Of(need.Id) == ItemTypeE.TECH ? WithoutTech(need.Id) : need.Refuse("research_miss_1");
            return lab.state == Building.State.Idle ? null : new("missingProduce_4");
        }
    }

    /// <summary>A tech that the player has heard of is missing; of any other he learns the name.</summary>
    private static Refusal WithoutTech(int tech) => GameEntityStorage.Instance.Get(tech) is null
        ? new(EntityNames.KeyOf(tech), tech)
        : new("research_miss_tech", tech) { Named = EntityNames.Of(tech) };

    private static bool IsGrown(int recipe) =>
        BuildingsController.spawnedBuildings.LastOrDefault(static building => building.Id == BuildingIds.Farm) is { } farm
        && (farm.Recepies.Contains(recipe)
            || ItemHelper.GetItemById(RecepiesDataHelper.GetIDProductByRecipeID(recipe))?.type_id == (int)ItemTypeE.RESOURCE);

    /// <summary>Sends the lab to work.</summary>
    public Task<bool> StartResearch() => Refusal is { } refusal
        ? Task.FromResult(Refusal.Raise(refusal))
        : lab.StartResearch(Id);

    /// <summary>What a lab offers: the techs that the player has heard of and doesn't know yet.</summary>
    public static ResearchOffer[] For(Building lab) =>
    [
        .. lab.Techs.Where(tech => GameEntityStorage.Instance.Get(tech) is { Amount: < 1 })
            .Select(TechDataHelper.GetTechByID).OfType<Tech_Config>()
            .Select(tech => new ResearchOffer(lab, tech)),
    ];
}
