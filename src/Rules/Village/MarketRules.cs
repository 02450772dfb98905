using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;

namespace Velmor.Rules.Village;

/// <summary>What players may trade with each other, and between which prices.</summary>
public static class MarketRules
{
    /// <summary>How far an item's price of the day swings to either side of its worth.</summary>
    public const double Swing = 0.25;

    /// <summary>The black market opens above the points of this medal.</summary>
    private const int SecondMedal = 1;

    /// <summary>Units and spells of single fights, and troops that no merchant gets hold of; nobody trades with them.</summary>
    private static readonly HashSet<int> s_unsold = [6017, 6018, 6116, 6118, 6123, 6126, 6127, 6128, 6202, 6218];

    public static int LowestPrice(ItemObject item) => Math.Max(1, item.price / 2);

    public static int HighestPrice(ItemObject item) => (int)Math.Min(int.MaxValue, item.price * 5L);

    /// <summary>Whether the market knows it at all.</summary>
    public static bool IsTraded(ItemObject item) =>
        item.price > 0 && !s_unsold.Contains(item.id)
        && (ItemTypeE)item.type_id is ItemTypeE.RESOURCE or ItemTypeE.PRODUCT or ItemTypeE.UNIT or ItemTypeE.SPELL;

    /// <summary>Whether a player may offer it: later troops can be bought there, but stay with whoever has them.</summary>
    public static bool IsOffered(ItemObject item) => IsTraded(item) && !IsLater(item.id);

    /// <summary>Troops that came after the first market.</summary>
    public static bool IsLater(int item) => item is >= 6118 and <= 6218;

    /// <summary>Units and spells lie on the black market, all else on the open one.</summary>
    public static bool IsOnBlackMarket(int item) => StoreRules.IsGarrisoned(item);

    /// <summary>The first number of power points that opens the black market. The second medal itself comes one point sooner.</summary>
    public static int BlackMarketPoints(IReadOnlyList<int> medalPoints) => medalPoints.ElementAtOrDefault(SecondMedal) + 1;

    public static bool IsBlackMarketOpen(IHoldings held, IReadOnlyList<int> medalPoints) =>
        held.Amount(CounterIds.CounterPowerPoints) >= BlackMarketPoints(medalPoints);
}
