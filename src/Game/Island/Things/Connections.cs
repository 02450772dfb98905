using Velmor.Model;
using Velmor.Rules.Daily;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Underground;
using Velmor.Rules.Village;
using Zurazar;

namespace Velmor.Island;

/// <summary>Where a thing comes from and what it is good for, as the game's definitions have it.</summary>
public static class Connections
{
    /// <summary>The islands where an old chart has each collectable, by the number in their text key.</summary>
    private static readonly Dictionary<int, int[]> s_places = new()
    {
        [401] = [0, 2, 4, 5],
        [402] = [0, 6, 8],
        [403] = [0, 7],
        [404] = [5, 6],
        [405] = [0, 1, 7, 8],
        [406] = [0, 6],
        [407] = [4],
        [408] = [4],
        [409] = [0, 8],
        [410] = [6],
        [411] = [0, 5],
        [412] = [0, 3, 7],
        [413] = [0, 6],
        [414] = [0],
        [415] = [0, 4],
        [416] = [0, 4],
    };

    /// <summary>The building that makes, researches or is the thing; 0 when none does.</summary>
    public static int PlaceOf(int thing) => thing switch
    {
        EntityIds.Gold => BuildingIds.Bank,
        _ => EntityKinds.Of(thing) switch
        {
            ItemTypeE.BUILDING => thing,
            ItemTypeE.TECH => BuildingDataHelper.GetBuildingIDByRecepieID(thing),
            _ => RecepiesDataHelper.GetBuildingIDByProductID(thing),
        },
    };

    public static Recipe? RecipeOf(int thing) => RecepiesDataHelper.GetRecipeByID(RecepiesDataHelper.GetRecipeIDByProductID(thing));

    /// <summary>The research that the player still needs before the thing can be made; 0 for none.</summary>
    public static int MissingTech(int thing) =>
        // Spells need no research: any two spices may be tried.
        RecipeOf(thing) is not { } recipe || EntityKinds.Of(thing) == ItemTypeE.SPELL || GameEntityStorage.Instance.Get(recipe.id) is not null ? 0
        : Vars.MetaTechD.Values.FirstOrDefault(tech => FruitsOf(tech).Contains(thing))?.id ?? 0;

    /// <summary>Its recipe is told for shards only.</summary>
    public static bool IsSecret(int thing) => RecipeOf(thing) is { shards: > 0 } recipe && GameEntityStorage.Instance.Get(recipe.id) is null;

    public static int[] PlacesOf(int collectable) => s_places.GetValueOrDefault(collectable, []);

    /// <summary>What builders or professors ask for before they begin with a building or a tech.</summary>
    public static Requirement[] NeedsOf(int thing) =>
        BuildingDataHelper.GetBuildingDataByID(thing) is { } building ? Requirement.Of(building, 0)
        : TechDataHelper.GetTechByID(thing) is { } tech ? Requirement.Of(tech, BuildingRules.ResearchLevel)
        : [];

    /// <summary>A quest that the player has not collected yet pays it.</summary>
    public static bool IsQuestReward(int thing) => IsPaid(thing, static status => status != QuestStatusE.collected);

    /// <summary>A quest that the player follows or could collect pays it.</summary>
    public static bool IsPaidSoon(int thing) =>
        IsPaid(thing, static status => status is QuestStatusE.active or QuestStatusE.inprogres or QuestStatusE.done);

    /// <summary>The tasks that the player may be given by now bring it.</summary>
    public static bool IsDailyReward(int thing) =>
        DailyChoice.Kinds.Where(static kind => DailyChoice.IsOpen(kind, PlayerQuests.HeldNow))
            .SelectMany(static kind => DailyChoice.KeysOf(kind, PlayerData.PlayerLevel, Vars.MetaDailyEventD))
            .Any(task => Vars.MetaDailyEventD[task].output.items.Any(items => items.id_list.Contains(thing)));

    /// <summary>The series below the island of whose chests one that is still shut holds it.</summary>
    public static UndergroundSeries? StarChestsWith(int thing) => UndergroundSeries.All.FirstOrDefault(series =>
        series.Chests.Any(chest => PlayerData.GetValueForID(chest.Token) == 0 && chest.Contents.Any(content => content.Id == thing)));

    /// <summary>What nobody makes, and only deeds bring.</summary>
    public static bool IsOnlyReward(int thing) =>
        thing is EntityIds.ChocolateShards or EntityIds.DonutShards || EntityKinds.Of(thing) == ItemTypeE.COLLECTABLE;

    private static bool IsPaid(int thing, Func<QuestStatusE, bool> when) =>
        Vars.MetaQuestD.Values.Any(quest => quest.output.items.Any(item => item.id == thing) && when(PlayerQuests.StatusOf(quest.id)));

    /// <summary>What the thing helps to make, build or find out, the most important first.</summary>
    public static int[] UsesOf(int thing) => EntityKinds.Of(thing) switch
    {
        ItemTypeE.BUILDING => [.. (BuildingDataHelper.GetBuildingDataByID(thing)?.recipe ?? [])
            .Select(offer => offer.id).Where(id => id != 0).Select(ProductOrTech).Distinct()],
        ItemTypeE.TECH => TechDataHelper.GetTechByID(thing) is { } tech ? [.. FruitsOf(tech)] : [],
        _ =>
        [
            .. Vars.MetaRecipeD.Values
                .Where(recipe => thing == EntityIds.DonutShards && recipe.shards > 0 || recipe.ingredients.items.Any(item => item.id == thing))
                .Select(recipe => recipe.product.id).Distinct(),
            .. Vars.MetaBuildingD.Values.Where(building => Pays(building.level_price, thing)).Select(building => building.id),
            // A unit pays for its own next level; that stands beside its strengths.
            .. Vars.MetaTechD.Values.Where(tech => tech.id != thing + EntityIds.UnitToTech && Pays(tech.level_price, thing)).Select(tech => tech.id),
        ],
    };

    private static int ProductOrTech(int offer) => EntityKinds.Of(offer) == ItemTypeE.TECH ? offer : RecepiesDataHelper.GetIDProductByRecipeID(offer);

    private static bool Pays(IEnumerable<Level_price> steps, int thing) => steps.Any(step => step.items.Any(item => item.id == thing));

    /// <summary>What a research teaches and brings, without tokens, which say nothing to a player.</summary>
    private static IEnumerable<int> FruitsOf(Tech_Config tech) =>
        tech.level_output.ElementAtOrDefault(BuildingRules.ResearchLevel) is { } output
            ? output.recipes.Select(recipe => RecepiesDataHelper.GetIDProductByRecipeID(recipe.id))
                .Concat(output.items.Select(item => item.id).Where(static id => EntityKinds.Of(id) != ItemTypeE.TOKEN)).Where(static id => id != 0)
            : [];
}
