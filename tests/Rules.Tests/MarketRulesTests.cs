using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;

namespace Velmor.Rules.Tests;

public class MarketRulesTests
{
    [Theory]
    [InlineData(101, ItemTypeE.RESOURCE, true, true)]
    [InlineData(6117, ItemTypeE.UNIT, true, true)]
    [InlineData(6118, ItemTypeE.UNIT, false, false)]
    [InlineData(6119, ItemTypeE.UNIT, true, false)]
    [InlineData(6126, ItemTypeE.UNIT, false, false)]
    [InlineData(6130, ItemTypeE.UNIT, true, false)]
    [InlineData(6016, ItemTypeE.SPELL, true, true)]
    [InlineData(6018, ItemTypeE.SPELL, false, false)]
    [InlineData(3001, ItemTypeE.CURRENCY, false, false)]
    public void Later_troops_can_be_bought_but_not_offered(int id, ItemTypeE type, bool isTraded, bool isOffered)
    {
        var item = new ItemObject { id = id, type_id = (int)type, price = 10 };
        Assert.Equal((isTraded, isOffered), (MarketRules.IsTraded(item), MarketRules.IsOffered(item)));
        Assert.Equal((5, 50), (MarketRules.LowestPrice(item), MarketRules.HighestPrice(item)));
    }
}
