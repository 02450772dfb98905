using Velmor.Art;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Market;

/// <summary>A merchant's open requests: what he wants, what he gives, and a button for each.</summary>
internal sealed class NpcTraderPanel : Panel
{
    private readonly TradeShipTwo _trader;
    private readonly UIController _hub;
    private readonly MerchantHead _head;
    private readonly Grid _requests = new(2) { Gap = 12, CellWidth = 402 };
    private readonly List<int> _places = [];
    private readonly RecordWatch _records = new();
    private readonly OneAtATime _trade = OneAtATime.Of("merchant");

    /// <summary>The server has not answered these yet: their goods are as good as gone.</summary>
    private readonly List<NpcTraderT> _underWay = [];

    public NpcTraderPanel(TradeShipTwo trader, UIController hub) : base(trader.Name)
    {
        (_trader, _hub) = (trader, hub);
        Width = 880;
        _head = CreateHead();
        Add(_head);
        Add(new ScrollView { Height = 428, Padding = (4, 6, 4, 6), Children = { _requests } });
        Add(new Ticker(Refresh));
        Fill();
    }

    /// <summary>The first time Samuel says how he trades, and the general announces Karlos.</summary>
    private MerchantHead CreateHead()
    {
        var (shown, greeting, speaker) = _trader.Character == Character.Karlos
            ? (Vars.playerCarlosShown, "carlos_hello", Character.GeneralGreen)
            : (Vars.playerSamShown, "samuel_hello", Character.Samuel);
        if (StoredSettings.GetInt(shown) > 0)
            return new(_trader);
        StoredSettings.Set(shown, 1);
        return new(_trader, Vars.read_lok(greeting), Speaker.Of(speaker));
    }

    private bool HasMet => _requests.Children.OfType<NPCTradeElement>().Count() > _trader.Requests.Count;

    private void Refresh()
    {
        if (!_trader.IsHere && !_trade.IsBusy)
        {
            Close();
            return;
        }
        _head.Refresh();
        // Cards that wait for their turn show that, until one that was met has to go.
        if (!_records.HasNews || _trade.IsBusy && !HasMet)
            return;
        _records.HasNews = false;
        Fill();
    }

    private void Fill()
    {
        // What is fulfilled leaves its place empty: nobody presses what slips below the pointer.
        float height = _requests.Children.OfType<Widget>().Select(static card => card.Size.Height).DefaultIfEmpty().Max();
        _requests.DestroyChildren();
        _places.AddRange(_trader.Requests.Select(static request => request.id).Except(_places).ToArray());
        // The guide points at what can be done now.
        var first = _trader.Requests.FirstOrDefault(NPCTradeElement.IsMet) ?? _trader.Requests.FirstOrDefault();
        foreach (var (place, id) in _places.Index())
        {
            _requests.Add(_trader.Requests.FirstOrDefault(request => request.id == id) is { } request
                ? new NPCTradeElement(request, place + 1, isFirst: request == first, item => LeftFor(request, item), () => Ask(request).LogFailure())
                : new Overlay { Name = "Empty place", Height = height });
        }
    }

    private int LeftFor(NpcTraderT request, int item) => PlayerData.GetValueForID(item)
        - _underWay.Where(other => other.id != request.id).DistinctBy(static other => other.id).SelectMany(static other => other.request)
            .Where(asked => asked.id == item).Sum(static asked => asked.amount);

    private Task Ask(NpcTraderT request) =>
        GuardQuestion.Ask(request.request.Select(static item => (item.id, item.amount)), () => Begin(request).LogFailure());

    private async Task Begin(NpcTraderT request)
    {
        _underWay.Add(request);
        foreach (var other in _requests.Children.OfType<NPCTradeElement>())
            other.Refresh();
        try
        {
            await _trade.DoInTurn(() => Trade(request));
        }
        finally
        {
            _underWay.Remove(request);
            _records.HasNews = true;
        }
    }

    private async Task Trade(NpcTraderT request)
    {
        // The trade before may have taken the goods for this one, or have been this one.
        if (!_trader.Requests.Any(other => other.id == request.id) || !NPCTradeElement.IsMet(request))
            return;
        if (!await _trader.TryToFinish(request))
            return;
        GameAudio.Play("trade_done");
        if (this.Exists())
            _head.Thank();
        UIController.AtHome(home =>
            home.SetNewCards("", request.reward.Select(static item => new GameEntity(item.id, item.amount)), pWait: false, tradeReward: true));
    }
}
