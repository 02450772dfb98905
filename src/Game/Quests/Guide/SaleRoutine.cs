using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Quests;

/// <summary>Puts something on the market; whoever has nothing to sell grows it first.</summary>
internal sealed class SaleRoutine : SupplyRoutine
{
    private const int Wheat = 101;

    public override IEnumerable<GuideStep> Steps() => GameEntityStorage.Instance.SumOf(ItemTypeE.RESOURCE, ItemTypeE.PRODUCT) == 0
        ? Make(Wheat, 1)
        : GuideRoutines.Aboard(GuideNames.EnterMarket, GuideNames.SellPage, GuideNames.FirstGoods, GuideNames.PlaceOnMarket)(Quest, IsAsked).Steps();
}
