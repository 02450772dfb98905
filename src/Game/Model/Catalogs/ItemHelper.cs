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
}
