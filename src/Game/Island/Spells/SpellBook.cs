using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Quests;
using Zurazar;

namespace Velmor.Island;

/// <summary>What the player knows of spells. Each is cooked of gold and two spices, one of either kind.</summary>
public static class SpellBook
{
    /// <summary>Spices of the second kind have ids from here on.</summary>
    private const int FirstOfSecondKind = 270;

    /// <summary>A spell is known once it was cooked, or once a lab has found out what belongs into it.</summary>
    public static bool IsDiscovered(int spell) =>
        PlayerData.GetValueForID(ProductTokens.TokenOf(spell)) > 0
        || GameEntityStorage.Instance.Get(RecepiesDataHelper.GetRecipeIDByProductID(spell)) is not null;

    /// <summary>The two spices of a recipe.</summary>
    public static IEnumerable<int> SpicesOf(Recipe recipe) => recipe.ingredients.items.Skip(1).Take(2).Select(spice => spice.id);

    /// <summary>0 for the first kind, 1 for the second.</summary>
    public static int KindOf(int spice) => spice < FirstOfSecondKind ? 0 : 1;
}
