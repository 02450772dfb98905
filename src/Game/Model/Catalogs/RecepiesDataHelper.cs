using Velmor.Rules.Definitions;

namespace Velmor.Model;

/// <summary>Finds recipes, what they make and where.</summary>
public static class RecepiesDataHelper
{
    public static Recipe? GetRecipeByID(int pId) => Vars.MetaRecipeD.GetValueOrDefault(pId);

    /// <summary>0 when there is no such recipe.</summary>
    public static int GetIDProductByRecipeID(int pId) => GetRecipeByID(pId)?.product.id ?? 0;

    /// <summary>The first recipe that makes a product; 0 when none does.</summary>
    public static int GetRecipeIDByProductID(int pId) =>
        Vars.MetaRecipeD.Values.FirstOrDefault(recipe => recipe.product.id == pId)?.id ?? 0;

    /// <summary>The building that makes a product; 0 when none does.</summary>
    public static int GetBuildingIDByProductID(int pId) =>
        GetRecipeIDByProductID(pId) is var recipe and not 0 ? BuildingDataHelper.GetBuildingIDByRecepieID(recipe) : 0;

    /// <summary>Empty entries included.</summary>
    public static int[]? GetIngredientsForRecipeID(int pId) =>
        GetRecipeByID(pId)?.ingredients.items.Select(item => item.id).ToArray();
}
