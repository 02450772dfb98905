using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;

namespace Velmor.Developer;

/// <summary>What is read anew: the merchant's stock lies with the server, the player's goods lie here.</summary>
internal enum RefreshE
{
    ALL = 0,
    SERVER = 1,
    LOCAL = 2,
}

/// <summary>Between <see cref="Trader"/> and whoever knows his goods. Without anybody there is nothing to show.</summary>
internal sealed class TraderHelper
{
    private TraderHelper() { }

    public static TraderHelper Helper { get; } = new();

    public event Func<List<TradeItem>>? ListBuyerItemsEvent;
    public event Func<List<TradeItem>>? ListSelerItemsEvent;
    public event Func<TraderData?>? GetTraderDataEvent;
    public event Action<RefreshE>? RefreshDataEvent;
    public event Action<ItemTypeE>? FilterDataByItemTypeEvent;
    public event Action? UpdateTraderUIEvent;

    public List<TradeItem>? GetBuyerItems() => ListBuyerItemsEvent?.Invoke();

    public List<TradeItem>? GetSellerItems() => ListSelerItemsEvent?.Invoke();

    public TraderData? GetTraderData() => GetTraderDataEvent?.Invoke();

    public void RefreshData(RefreshE refresh) => RefreshDataEvent?.Invoke(refresh);

    /// <param name="type">NONE for goods of every type.</param>
    public void FilterDataByItemType(ItemTypeE type) => FilterDataByItemTypeEvent?.Invoke(type);

    public void UpdateTraderUI() => UpdateTraderUIEvent?.Invoke();
}
