using System.Globalization;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Developer;

/// <summary>The merchant's goods in two lists in which pieces are marked, and one deal for all of them.</summary>
internal sealed class Trader : Panel
{
    private static readonly ItemTypeE[] s_types = [ItemTypeE.NONE, ItemTypeE.RESOURCE, ItemTypeE.PRODUCT, ItemTypeE.SPELL, ItemTypeE.UNIT];

    private readonly Page _buy, _sell;
    private readonly Label _beacon = new("", Theme.Heading) { TextAlign = Align.Center };
    private readonly bool _wasHere;

    private Trader() : base("Trader")
    {
        (Width, Height) = (840, 600);
        _wasHere = IsHere;
        Add(_beacon);
        _buy = new("Buy", "Player Gold", static () => PlayerData.PlayerGolds, Buy);
        _sell = new("Sell", "Buyer Gold", static () => TraderHelper.Helper.GetTraderData()?.gold ?? 0, Sell);
        Add(new Tabs { { "Buy", _buy }, { "Sell", _sell } });
        var filters = new Row { Gap = 6, Pack = Align.Center };
        foreach (var type in s_types)
            filters.Add(new Button(type == ItemTypeE.NONE ? "By All" : $"By {type.ToString().ToLowerInvariant()}", ButtonKind.Quiet)
            {
                FontSize = 13,
                MinHeight = 30,
                Clicked = () => Filter(type),
            });
        _sell.AddChild(filters, index: 0);
        Add(new Ticker(Look));
        TraderHelper.Helper.UpdateTraderUIEvent += UpdateUi;
        Closed = () => TraderHelper.Helper.UpdateTraderUIEvent -= UpdateUi;
        UpdateUi();
    }

    private static bool IsHere => TraderHelper.Helper.GetTraderData() is { } data && data.departure_time > GameTime.GetEpochSeconds();

    public static async Task OpenWithStock()
    {
        var stock = SceneManager.FindComponent<TraderController>() ?? SceneManager.Current!.Add(new Node("Trader")).Add(new TraderController());
        if (await stock.RefreshTraderStock())
            new Trader().Open();
    }

    /// <summary>What the beacon shows until the merchant comes.</summary>
    internal static string Countdown(int seconds) =>
        TimeSpan.FromSeconds(Math.Max(0, seconds)).ToString(seconds > 3599 ? @"hh\:mm\:ss" : @"mm\:ss", CultureInfo.InvariantCulture);

    private void Look()
    {
        if (!IsHere && _wasHere)
        {
            Close();
            Notices.Show("Trader has left");
        }
        _beacon.Active = !IsHere;
        _beacon.Text = Countdown(TraderHelper.Helper.GetTraderData()!.arrival_time - GameTime.GetEpochSeconds());
    }

    private static void Filter(ItemTypeE type)
    {
        TraderHelper.Helper.FilterDataByItemType(type);
        TraderHelper.Helper.UpdateTraderUI();
    }

    private void UpdateUi()
    {
        var hub = TraderHelper.Helper;
        hub.RefreshData(RefreshE.ALL);
        _buy.Fill(hub.GetBuyerItems() ?? []);
        _sell.Fill(hub.GetSellerItems() ?? []);
    }

    private static async Task Buy(string items)
    {
        AudioContorller.PlayTraderBuySound();
        var request = HttpClient.TraderBuy(items);
        Log.Info($"BUY RESPONS:  {await request}");
        await Trade("Buy - Trader", request);
    }

    private static async Task Sell(string items)
    {
        AudioContorller.PlayTraderSellSound();
        await Trade("Sell - Trader", HttpClient.TraderSell(items));
    }

    private static async Task Trade(string reason, Task<string?> request)
    {
        string? answer = await request;
        if (answer.IsRefusal())
            Notices.Show("The trader did not hear you");
        foreach (var refused in answer.IsRefusal() ? [] : GameJson.Read<Answer[]>(answer).Where(static each => each.status != "ok"))
            Notices.Show($"{EntityNames.Of(refused.Item.id)}: {refused.status}");
        await PlayerData.SyncEntitesWithServerData(reason);
        if (SceneManager.FindComponent<TraderController>() is { } stock)
            await stock.RefreshTraderStock();
        TraderHelper.Helper.UpdateTraderUI();
    }

    private sealed record Answer(string status, TradeItem Item);

    /// <summary>One side of the deal.</summary>
    private sealed class Page : Column
    {
        private readonly Column _list = new() { Gap = 4 };
        private readonly List<TraderRow> _rows = [];
        private readonly Label _total = new("", Theme.Heading) { Grow = 1 }, _money = new("", Theme.Heading);
        private readonly Button _confirm;
        private readonly string _payer;
        private readonly Func<int> _gold;

        /// <param name="payer">Whose gold shows.</param>
        /// <param name="trade">Takes the marked goods.</param>
        public Page(string name, string payer, Func<int> gold, Func<string, Task> trade)
        {
            (Name, Gap, _payer, _gold) = (name, 8, payer, gold);
            _confirm = new Button(name, ButtonKind.Trade)
            {
                Name = $"Confirm {name}",
                MinWidth = 150,
                Clicked = () =>
                {
                    _confirm!.Enabled = false;
                    trade(GameJson.Write<object>(_rows.Where(static row => row.Quantity > 0)
                        .Select(static row => new { id = row.Id, price = row.Price, amount = row.Quantity }))).LogFailure();
                },
            };
            Add(new ScrollView { Grow = 1, Children = { _list } });
            Add(new Row { Gap = 20, Children = { _total, _money, _confirm } });
        }

        public void Fill(List<TradeItem> items)
        {
            _list.DestroyChildren();
            _rows.Clear();
            foreach (var item in items.Where(static item => item.amount > 0))
                _rows.Add(new TraderRow(item, Count));
            foreach (var row in _rows)
                _list.Add(row);
            Count();
        }

        private void Count()
        {
            long sum = _rows.Sum(static row => row.Cost), left = _gold() - sum;
            (_total.Text, _money.Text, _confirm.Enabled) = ($"{sum} gold", $"{_payer}: {left} gold", sum > 0);
            foreach (var row in _rows)
                row.Limit(left);
        }
    }
}
