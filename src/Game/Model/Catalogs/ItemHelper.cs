using Velmor.Engine;
using Velmor.Rules.Definitions;

namespace Velmor.Model;

/// <summary>Finds item definitions.</summary>
public static class ItemHelper
{
    public static ItemObject? GetItemById(int pId)
    {
        if (!Vars.HasDefinitions)
            Log.Error($"missing item {pId}");
        return Vars.MetaItemsAllD.GetValueOrDefault(pId);
    }

    public static List<ItemObject> GetListItems() => [.. Vars.MetaItemsAllD.Values];

    /// <summary>The items of a kind.</summary>
    public static List<ItemObject> GetListItemsByType(int pItemType) =>
        [.. Vars.MetaItemsAllD.Values.Where(item => item.type_id == pItemType)];
}
