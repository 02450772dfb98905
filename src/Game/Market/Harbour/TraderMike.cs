using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Market;

/// <summary>The merchant with wares and a purse of his own. What is in both lies with the server.</summary>
internal sealed class TraderMike : Merchant
{
    /// <summary>A trade may be answered when the island was loaded anew, where another of him waits.</summary>
    private static TraderData? s_visit;

    static TraderMike() => GameLoop.OnReset(() => s_visit = null);

    public TraderMike() : base(Character.Mike) => s_visit = null;

    public TraderData? Visit => s_visit;

    public override int LongVisit => 891;

    public override bool IsKnown => PlayerQuests.StatusOf(QuestIds.questForBosFight3_2) == QuestStatusE.collected;

    public override bool IsHere => Visit is { } visit && GameTime.GetEpochSeconds() < visit.departure_time;

    public override int Time => Visit is not { } visit ? 0 : IsHere ? visit.departure_time : visit.arrival_time;

    /// <summary>He counts in minutes, however many there are.</summary>
    public override string Clock => Countdown.InMinutes(SecondsLeft);

    /// <summary>What he would give for a piece.</summary>
    public int PriceOf(int item) =>
        Visit is { price_factor: > 0 } visit && ItemHelper.GetItemById(item) is { } known ? (int)(known.price / visit.price_factor) : 0;

    public override async Task Ask() => s_visit = await PvPTraderHelper.Read<TraderData>(HttpClient.GetTraderInventory()) ?? s_visit;

    public override Panel CreatePanel(UIController hub)
    {
        bool isFirst = PlayerData.GetValueForID(TokenIds.TokenTraderMike) < 1;
        QuestVisits.Remember(TokenIds.TokenTraderMike);
        return new TraderMikePanel(this, isFirst ? Vars.read_lok("mike_hello") : null);
    }

    public async Task<bool> BuyItem(int id, int price, int amount)
    {
        if (Refusal.UnlessGold((long)price * amount) is { } poor)
            return Refusal.Raise(poor);
        return await Trade("buy", HttpClient.TraderBuy(Describe(id, price, amount)), Refusal.Gold);
    }

    public async Task<bool> SellItem(int id, int amount)
    {
        if ((long)PriceOf(id) * amount > Visit!.gold)
            return Refusal.Raise(new("harbour_short_mike"));
        return await Trade("sell", HttpClient.TraderSell(Describe(id, PriceOf(id), amount)), new("txtReminderMissing_13"));
    }

    private static string Describe(int id, int price, int amount) => GameJson.Write<object>(new[] { new { id, price, amount } });

    /// <param name="otherwise">What the player is told if he didn't want to.</param>
    private async Task<bool> Trade(string action, Task<string?> request, Refusal otherwise)
    {
        string status = await PvPTraderHelper.Read<TradeAnswer[]>(request) is [var first, ..] ? first.status : "";
        if (status == "ok")
            UnifiedAnalyticsHelper.TrySendEvent("AITrader", new Dictionary<string, object> { ["action"] = action });
        await Task.WhenAll(Ask(), PlayerData.SyncEntitesWithServerData("TraderMike"));
        return status switch
        {
            "ok" => true,
            "Insufficient storage space" => Refusal.Raise(new("txtReminderMissing_11", BuildingIds.MainStorage)),
            "" => Refusal.Raise(Refusal.Server),
            _ => Refusal.Raise(otherwise),
        };
    }

    private sealed class TradeAnswer
    {
        public string status { get; set; } = "";
    }
}
