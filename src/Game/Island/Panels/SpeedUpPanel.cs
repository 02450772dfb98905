using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Island;

/// <summary>Ends running work sooner: by hourglasses, or at once for rubies.</summary>
public sealed class SpeedUpPanel : Panel
{
    /// <summary>Whoever presses the same hourglass again so soon has clicked twice, and means one.</summary>
    private const double DoubleClickSeconds = 0.35;

    /// <summary>Whoever presses later has seen what the hourglass that he has bought has brought.</summary>
    private const double LookSeconds = 0.6;

    private readonly Building _building;
    private readonly Label _title = new("", Theme.Heading with { Size = 20 });
    private readonly ProgressBar _bar = new() { Height = 28 };
    private readonly ItemTile _picture = new("", size: 92);
    private readonly Dictionary<int, ItemTile> _tiles = [];
    private readonly Dictionary<int, Row> _prices = [];

    /// <summary>How many of a kind have been pressed that still count among those held.</summary>
    private readonly Dictionary<int, int> _turning = [];

    private (int Item, double At) _pressed;
    private readonly RubyButton _finish;
    private readonly FilmButton _film;

    private SpeedUpPanel(Building building) : base(Vars.read_lok("btnSpeedUp"))
    {
        _building = building;
        Width = 640;
        Add(new Row { Gap = 14, Children = { _picture, new Column { Grow = 1, Gap = 8, AlignY = Align.Center, Children = { _title, _bar } } } });
        var items = new Row { Gap = 9, Pack = Align.Center };
        foreach (var (item, minutes) in SpeedUps.All)
        {
            _tiles[item] = new ItemTile($"{item}", Tiles.ColorOf(item), 72) { AlignX = Align.Center };
            // What is not held can be bought, for what the time alone is worth.
            _prices[item] = new Row
            {
                Gap = 2,
                Pack = Align.Center,
                Children = { new Icon($"{EntityIds.Rubies}", 20), new Label(PriceOf(item).Grouped(), Theme.Small) { Grow = 0 } },
            };
            items.Add(new Column
            {
                Name = $"{minutes} min",
                Gap = 3,
                Solid = true,
                Clicked = () => Press(item, minutes),
                Children =
                {
                    _tiles[item],
                    new Label(Countdown.Minutes(minutes), Theme.Heading with { Size = 15 }) { TextAlign = Align.Center },
                    _prices[item],
                },
            });
        }
        var offers = new Box(BoxLook.Inset) { Padding = 14, Gap = 8, Children = { items } };
        Add(offers);
        // Whoever has paid the materials would pay them twice.
        if (building.Work?.Kind is WorkKind.Construction or WorkKind.Upgrade or WorkKind.Research)
            offers.Add(new Label(Vars.read_lok("txtHurryHint"), Theme.Small) { Wraps = true, TextAlign = Align.Center });
        _finish = new RubyButton(Vars.read_lok("btnFinishNow"))
        {
            Name = "Finish",
            MinHeight = 60,
            FontSize = 20,
            Grow = 1,
            Spends = price => building.FinishWork(price).LogFailure(),
            Instead = () => building.Work is { } work ? InsteadOfRubies(work) : null,
        };
        _film = new FilmButton(building) { Grow = 1 };
        Add(new Row { Children = { _film, _finish } });
        Add(new Ticker(Refresh));
        Refresh();
    }

    static SpeedUpPanel() => GameLoop.OnReset(() => Opened = null);

    /// <summary>The player has seen the ways to hurry.</summary>
    public static event Action? Opened;

    public static void OpenFor(Building building)
    {
        if (building.Work is null)
            return;
        new SpeedUpPanel(building).Open();
        Opened?.Invoke();
    }

    private OneAtATime Purchase(int item) => OneAtATime.Of($"hourglass {item} for {_building.Location}");

    /// <summary>How many of a kind there are for the next press.</summary>
    private int Left(int item) => Math.Max(0, PlayerData.GetValueForID(item) - _turning.GetValueOrDefault(item));

    /// <summary>The smallest hourglass that ends the work as well: one that is held, or one that costs less.</summary>
    internal static string? InsteadOfRubies(RunningWork work)
    {
        var enough = SpeedUps.All.Where(speedUp => speedUp.Minutes * 60 >= work.PieceEnd - GameTime.GetEpochSeconds()).ToArray();
        if (enough.FirstOrDefault(static speedUp => PlayerData.GetValueForID(speedUp.Item) > 0) is { Item: > 0 } held)
            return string.Format(Vars.read_lok("rubies_hourglass"), Countdown.Minutes(held.Minutes));
        return enough.FirstOrDefault() is { Item: > 0 } sold && PriceOf(sold.Item) < work.RubyPrice
            ? string.Format(Vars.read_lok("rubies_hourglass_buy"), Countdown.Minutes(sold.Minutes), PriceOf(sold.Item))
            : null;
    }

    private void Refresh()
    {
        if (!_building.Exists() || _building.Work is not { } work)
        {
            Close();
            return;
        }
        _title.Text = WorkBox.TitleOf(work);
        _picture.Icon = work.Picture;
        _bar.Color = WorkColors.Of(work.Kind);
        _bar.Text = work.TimeLeft;
        _bar.Value = work.Progress;
        (_finish.Text, _finish.Rubies) = (WorkBox.FinishTextOf(work), work.RubyPrice);
        _film.Refresh(work);
        foreach (var (item, tile) in _tiles)
        {
            int left = Left(item);
            tile.Count = $"x{left}";
            tile.Grey = left == 0;
            _prices[item].Opacity = left == 0 ? 1 : 0;
        }
    }

    /// <summary>Each press turns one, however long the answers take: their number falls at once.</summary>
    private void Press(int item, int minutes)
    {
        bool isDoubleClick = _pressed.Item == item && Time.RealNow - _pressed.At < DoubleClickSeconds;
        // Whoever has just bought one means that one.
        if (isDoubleClick || Purchase(item).IsBusy)
            return;
        _pressed = (item, Time.RealNow);
        if (Left(item) > 0)
            Use(item, minutes).LogFailure();
        else
            Offer(item, minutes);
    }

    private async Task Use(int item, int minutes)
    {
        UnifiedAnalyticsHelper.TrySendEvent($"{UnifiedAnalyticsHelper.FacebookString}Click On The SpeedUp {minutes}Min Button ");
        var tile = _tiles[item].ScreenBounds;
        _turning[item] = _turning.GetValueOrDefault(item) + 1;
        try
        {
            if (!await _building.SpeedUp(item, () => PlayerData.GetValueForID(item) > 0 || Offer(item, minutes)))
                return;
            Notices.Rise($"+{minutes} min", $"{item}", new(tile.MidX, tile.Top));
            await BuildingsController.HaveRead();
        }
        finally
        {
            _turning[item]--;
        }
    }

    /// <summary>There is none left, but there are some to be bought.</summary>
    private bool Offer(int item, int minutes) => Refusal.Raise(new("txtReminderMissing_9", item)
    {
        Offer = (PriceOf(item), () => Purchase(item).Do(() => Task.WhenAll(Buy(item, minutes), Time.RealDelay(LookSeconds))).LogFailure()),
        IsOver = () => _building.Work is null,
    });

    /// <summary>Buys an hourglass and turns it at once.</summary>
    private async Task Buy(int item, int minutes)
    {
        if (Refusal.UnlessRubies(PriceOf(item)) is { } poor)
        {
            Refusal.Raise(poor);
            return;
        }
        bool isRefused = (await HttpClient.BuySpeedup(item, 1)).IsRefusal();
        await PlayerData.SyncEntitesWithServerData("hourglass");
        if (isRefused)
            Refusal.Raise(Refusal.UnlessRubies(PriceOf(item)) ?? Refusal.Server);
        else if (this.Exists())
            await Use(item, minutes);
        else if (_building.Present is { } building)
            await building.SpeedUp(item);
    }

    private static int PriceOf(int item) => ItemHelper.GetItemById(item)?.price_r ?? 0;
}
