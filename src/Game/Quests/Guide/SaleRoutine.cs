using Velmor.Engine.Ui;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Quests;

/// <summary>Puts something on the market; whoever has nothing to sell grows it first, and whoever has no ship buys one.</summary>
internal sealed class SaleRoutine : SupplyRoutine
{
    private const int Wheat = 101;

    public override IEnumerable<GuideStep> Steps() => GameEntityStorage.Instance.SumOf(ItemTypeE.RESOURCE, ItemTypeE.PRODUCT) == 0
        ? Make(Wheat, 1)
        : ShipHandler.Own is null ? Lead(GuideNames.BuyShipSign, GuideNames.BuyShip)
        : Lead(GuideNames.Port, GuideNames.FirstGoods).Concat(Offer());

    private IEnumerable<GuideStep> Lead(string place, string press) => new PlaceRoutine(place, press) { Quest = Quest, IsAsked = IsAsked }.Steps();

    private static bool IsAtStall => UiRoot.Find(GuideNames.SellPage) is not null;

    /// <summary>While the ship sails, its time stands in the button's place.</summary>
    private static IEnumerable<GuideStep> Offer()
    {
        yield return new() { Until = static () => !IsAtStall || ShipHandler.Own is not { IsTravelling: true } };
        if (IsAtStall)
            yield return Press(GuideNames.PlaceOnMarket);
    }
}
