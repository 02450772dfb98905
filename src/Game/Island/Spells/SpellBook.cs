using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Quests;

namespace Velmor.Island;

/// <summary>What the player knows of spells. Each is cooked of gold and two spices, one of either kind.</summary>
public static class SpellBook
{
    /// <summary>Spices of the second kind have ids from here on.</summary>
    private const int FirstOfSecondKind = 270;

    /// <summary>A spell is known once it was cooked, which its token tells; having some of it is not enough.</summary>
    public static bool IsDiscovered(int spell) =>
        ProductTokens.TokenOf(spell) is var token && token != spell && PlayerData.GetValueForID(token) > 0;

    /// <summary>The two spices of a recipe.</summary>
    public static IEnumerable<int> SpicesOf(Recipe recipe) => recipe.ingredients.items.Skip(1).Take(2).Select(spice => spice.id);

    /// <summary>0 for the first kind, 1 for the second.</summary>
    public static int KindOf(int spice) => spice < FirstOfSecondKind ? 0 : 1;
}
