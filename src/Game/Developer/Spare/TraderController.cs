using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Zurazar;

namespace Velmor.Developer;

/// <summary>Knows what the merchant sells and what the player could sell him.</summary>
internal sealed class TraderController : Component
{
    private static readonly int[] s_notForSale = [EntityIds.Gold, EntityIds.Rubies, EntityIds.Experience];

    private TraderData? _data;
    private List<TradeItem> _buy = [], _sell = [];
    private ItemTypeE _type;

    /// <summary>Asks the server for the merchant's stock.</summary>
    public async Task<bool> RefreshTraderStock()
    {
        _data = await PvPTraderHelper.Read<TraderData>(HttpClient.GetTraderInventory());
        _buy = [.. _data?.data ?? []];
        return _data is not null;
    }

    protected override void OnCreated()
    {
        var hub = TraderHelper.Helper;
        hub.ListBuyerItemsEvent += GetBuyItemList;
        hub.ListSelerItemsEvent += GetSellItemList;
        hub.GetTraderDataEvent += GetTraderData;
        hub.RefreshDataEvent += Refresh;
        hub.FilterDataByItemTypeEvent += Filter;
    }

    protected override void OnDestroyed()
    {
        var hub = TraderHelper.Helper;
        hub.ListBuyerItemsEvent -= GetBuyItemList;
        hub.ListSelerItemsEvent -= GetSellItemList;
        hub.GetTraderDataEvent -= GetTraderData;
        hub.RefreshDataEvent -= Refresh;
        hub.FilterDataByItemTypeEvent -= Filter;
    }

    private List<TradeItem> GetBuyItemList() => _buy;

    private List<TradeItem> GetSellItemList() => _sell;

    private TraderData? GetTraderData() => _data;

    private void Filter(ItemTypeE type) => _type = type;

    private void Refresh(RefreshE refresh)
    {
        if (refresh == RefreshE.SERVER || _data is not { price_factor: > 0 } data)
            return;
        _sell = [.. from held in GameEntityStorage.Instance.Get()
                    where held.Amount > 0 && !s_notForSale.Contains(held.ID)
                    let item = ItemHelper.GetItemById(held.ID)
                    where item is { price: > 0 } && (_type == ItemTypeE.NONE || item.type_id == (int)_type)
                    select new TradeItem { id = held.ID, name = EntityNames.Of(held.ID), price = (int)(item.price / data.price_factor), amount = held.Amount }];
    }
}
