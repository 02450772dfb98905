using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Market;

/// <summary>The player's own ship: where it is, what is aboard, and where it goes next.</summary>
internal sealed class ShipPanel : Panel
{
    private readonly UIController _hub;
    private readonly SeaWay _way = new();
    private readonly Label _aboard = new("", Theme.Heading), _hint = new("", Theme.Body with { Size = 17 }) { Wraps = true };
    private readonly GoodsShelf _hold;
    private readonly Column _bar = new();
    private readonly Button _sail, _market, _unload, _grow;
    private readonly RecordWatch _records = new();
    private readonly OneAtATime _work = OneAtATime.Of("harbour");
    private ShipStatus? _shown;

    public ShipPanel(UIController hub) : base(Vars.read_lok("harbour_title"))
    {
        _hub = hub;
        (Width, Height) = (880, 570);
        _hold = new(columns: 10, tileSize: 64) { Pressed = ChooseAboard };
        _sail = new Button("") { Name = "Sail", MinWidth = 220, MinHeight = 58, FontSize = 19, Clicked = () => Do("sail", ShipHandler.SendShip) };
        _market = new Button(Vars.read_lok("harbour_enter"), ButtonKind.Lead)
        {
            Name = GuideNames.EnterMarket,
            MinWidth = 220,
            MinHeight = 58,
            FontSize = 19,
            Clicked = EnterMarket,
        };
        _unload = new Button(Vars.read_lok("harbour_unload_all"), ButtonKind.Quiet)
        {
            Name = GuideNames.UnloadShip,
            MinHeight = 58,
            Clicked = () => Do("unload", UnloadAll),
        };
        _grow = new RubyButton(Vars.read_lok("harbour_bigger"))
        {
            Name = "Bigger hold",
            MinHeight = 58,
            Clicked = AskToGrow,
            Active = Ship.Level < ShipRules.HighestLevel,
        };
        Add(_way);
        Add(new Box(BoxLook.Inset) { Grow = 1, Gap = 6, Children = { _aboard, _hint, _hold } });
        Add(_bar);
        Add(new Row { Gap = 12, Pack = Align.Center, Children = { _unload, _sail, _market, _grow } });
        Add(new Ticker(Refresh, interval: 0.1));
        Refresh();
    }

    private static MarketShip Ship => ShipHandler.Own!;

    private bool IsHome => _shown == ShipStatus.dockedAtVillage;

    private void Refresh()
    {
        var ship = Ship;
        float sailed = 1 - (float)ship.SecondsLeft / ShipRules.TripSeconds;
        (float way, string text) = ship.Status switch
        {
            ShipStatus.dockedAtVillage => (0, "harbour_at_home"),
            ShipStatus.dockedAtMarket => (1f, "harbour_at_market"),
            ShipStatus.travelingToMakret => (sailed, "harbour_to_market"),
            _ => (1 - sailed, "harbour_to_home"),
        };
        _way.Show(way, ship.IsTravelling ? $"{Vars.read_lok(text)}   {Countdown.Text(ship.SecondsLeft)}"
            : $"{Vars.read_lok(text)}   ({string.Format(Vars.read_lok("harbour_trip"), Countdown.Long(ShipRules.TripSeconds))})");
        if (_shown is not null && (ship.Status == _shown && !_records.HasNews || _work.IsBusy))
            return;
        _records.HasNews = false;
        _shown = ship.Status;
        Fill(ship);
    }

    private void Fill(MarketShip ship)
    {
        _aboard.Text = string.Format(Vars.read_lok("harbour_capacity"), ship.Sum.Grouped(), ship.Capacity.Grouped());
        _hold.Fill(ship.Items.Select(static item => (item.id, item.amount, 0)));
        _hint.Text = Vars.read_lok(_shown switch
        {
            ShipStatus.dockedAtMarket => "harbour_trade_now",
            ShipStatus.dockedAtVillage => ship.Sum == 0 ? "harbour_hold_empty" : "txtPickerUnloadShipTitle",
            _ => "harbour_sailing",
        });
        // All stay where they are: whoever presses twice, or just as the ship arrives, must not meet the one that sends it off.
        (_sail.Enabled, _unload.Enabled, _grow.Enabled) = (!ship.IsTravelling, IsHome && ship.Sum > 0, ship.Level < ShipRules.HighestLevel);
        _sail.Grey = IsHome && ship.Sum > 0;
        _sail.Text = Vars.read_lok(IsHome ? "harbour_send" : "harbour_call");
        _market.Active = _hub.OpenMarket is not null;
        ((RubyButton)_grow).Rubies = ShipRules.UpgradePrice(ship.Level);
        _bar.DestroyChildren();
        if (IsHome && ship.Items.Any(item => item.id == _hold.Chosen))
            ChooseAboard(_hold.Chosen);
    }

    private void ChooseAboard(int id)
    {
        // It may have gone ashore while something else still does.
        int aboard = Aboard(id);
        if (!IsHome || aboard == 0)
        {
            Tiles.Explain(id);
            return;
        }
        _hold.Chosen = id;
        _bar.DestroyChildren();
        _bar.Add(new TradeBar(id, Math.Min(aboard, RoomAtHomeFor(id)), pieces => string.Format(Vars.read_lok("harbour_left_here"), (aboard - pieces).Grouped()),
            new Button(Vars.read_lok("marketPicker_1")) { Name = "Unload" }, amount => Do($"unload {id}", () => Unload(id, amount))));
    }

    private static int Aboard(int id) => Ship.Items.Where(item => item.id == id).Sum(static item => item.amount);

    private static int RoomAtHomeFor(int id) => StoreRules.FreeRoomFor(PlayerHoldings.Now, Vars.MetaBuildingD, id);

    private static async Task<bool> Unload(int id, int amount)
    {
        // All may have gone ashore since.
        amount = Math.Min(amount, Aboard(id));
        if (amount == 0)
            return false;
        if (RoomAtHomeFor(id) == 0)
            return Refusal.Raise(StoreIsFull(id));
        int before = Ship.Sum;
        return await ShipHandler.UnloadShip(id, amount) && (Ship.Sum == before - amount || Refusal.Raise(StoreIsFull(id)));
    }

    private static async Task<bool> UnloadAll() =>
        await ShipHandler.UnloadAll() && (Ship.Items.Count == 0 || Refusal.Raise(StoreIsFull(Ship.Items[0].id)));

    /// <summary>What found no room stays aboard; the notice leads to the store that is full.</summary>
    private static Refusal StoreIsFull(int id) => new("ship_picker_3", StoreRules.KeeperOf(id));

    private void AskToGrow()
    {
        int level = Ship.Level, price = ShipRules.UpgradePrice(level);
        if (Refusal.UnlessRubies(price) is { } refusal)
            Refusal.Raise(refusal);
        else
            _hub.ConfirmationPanelOn(
                string.Format(Vars.read_lok("harbour_bigger_ask"), ShipRules.RoomALevel, price),
                // It costs more once it has grown on another computer. The server may know that sooner, and refuses in the same words.
                () => Do("grow", () => Ship.Level == level ? ShipHandler.UpgradeShip() : Task.FromResult(Refusal.Raise(Refusal.Server))));
    }

    private void EnterMarket()
    {
        Close();
        _hub.OpenMarket?.Invoke();
    }

    private void Do(string what, Func<Task> work) => _work.Do(work, what).LogFailure();
}
