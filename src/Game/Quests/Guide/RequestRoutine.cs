using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Market;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Leads to a merchant with requests or, while the player has nothing that he wants, to where that is made.</summary>
internal sealed class RequestRoutine(TraderType type) : SupplyRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        var merchant = new TradeShipTwo(type);
        string place = type == TraderType.food ? GuideNames.Samuel : GuideNames.Karlos;
        if (!merchant.IsHere || !Tap(place).Any())
        {
            Explain("error_missing_trader");
            yield break;
        }
        if (merchant.Requests.All(static request => !NPCTradeElement.IsMet(request)) && merchant.Requests is [var first, ..])
        {
            var wanted = first.request.First(static item => PlayerData.GetValueForID(item.id) < item.amount);
            Notices.Show(
                Vars.read_lok("harbour_wants").Replace("{0}", merchant.Name).Replace("{1}", $"{wanted.amount.Grouped()} × {EntityNames.Of(wanted.id)}"),
                $"{wanted.id}",
                NoticeSeconds);
            var price = Cost.Of(first.request, 1);
            foreach (var step in ToMake(price) is null ? Harvest(wanted.id) : Supply(price))
                yield return step;
            yield break;
        }
        foreach (var step in new PlaceRoutine(place, GuideNames.Trade) { Quest = Quest }.Steps())
            yield return step;
    }
}
