/*
 * Runs the reward presentation as a small state machine over _chest, _shown and _nextAt. The
 * constructor builds the cards hidden, then shows either the chest or the first card. From there a
 * running motion turns up cards whose time has come, while Next handles presses: it opens the
 * chest, hurries the cards, or closes once IsDone holds. ShowCard advances _shown and has Place
 * lay out the cards that are up. After closing, Pocket sends the rewards flying to their counters.
 */
using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Zurazar;

namespace Velmor.Ui;

/// <summary>
/// Presents rewards. What comes out of a chest is turned up card by card, at each press; all else turns up by itself, and
/// a press only hurries it. Whatever has to be explained waits to be read. The last press closes.
/// </summary>
public sealed class RewardShow : Overlay
{
    /// <summary>
    /// The card size repeats what RewardCard sets for itself. Place spaces the cards by it, so both
    /// must change together.
    /// </summary>
    private const float CardWidth = 172, CardHeight = 222, WordsHeight = 190;

    /// <summary>A discovery comes unasked, as soon as a window closes: a press within so many seconds was on its way to something else.</summary>
    private const double UnseenSeconds = 0.6;

    private const double SecondsACard = 0.35;

    /// <summary>The golden one, the royal one, and what is packed at midnight.</summary>
    private static readonly int[] s_rareChests = [3603, 3607, 3609];

    private readonly Overlay _stage = new();
    /// <summary>
    /// In the order of the rewards; the first _shown of them are up.
    /// </summary>
    private readonly List<RewardCard> _cards = [];
    private readonly Rays _rays;
    private readonly RichLabel _explanation = new("", Theme.Bright with { Size = 18 })
    {
        AlignX = Align.Center,
        AlignY = Align.End,
        Margin = (0, 0, 0, 74),
        MaxWidth = 620,
        TextAlign = Align.Center,
    };
    private readonly bool _isRare, _isByHand;
    /// <summary>
    /// 0 for all but discoveries, which lets their presses through at once.
    /// </summary>
    private readonly double _unseenUntil;
    private Icon? _chest;

    /// <summary>Cards that have been turned up.</summary>
    private int _shown;

    /// <summary>When the next card turns up by itself.</summary>
    private double _nextAt = double.PositiveInfinity;

    public RewardShow(string title, IReadOnlyList<GameEntity> rewards, RewardPanelLogic.panelType type, int chest)
    {
        (AlignX, AlignY) = (Align.Stretch, Align.Stretch);
        Solid = true;
        Clicked = Next;
        _unseenUntil = type == RewardPanelLogic.panelType.discovery ? Time.RealNow + UnseenSeconds : 0;
        var isTrade = type == RewardPanelLogic.panelType.trade;
        _rays = new Rays(760, isTrade ? Theme.Rgb(0x8CF0D8) : Theme.Rgb(0x8CCBFF)) { AlignX = Align.Center, AlignY = Align.Center };
        _stage.Add(_rays);
        Add(_stage);
        if (TitleOf(type) is { } heading)
        {
            Add(new Column
            {
                Gap = 12,
                AlignX = Align.Center,
                AlignY = Align.Start,
                Margin = (0, 78, 0, 0),
                Children =
                {
                    new Ribbon(heading, Theme.Of(isTrade ? ButtonKind.Trade : ButtonKind.Lead)) { AlignX = Align.Center },
                    new Label(isTrade ? "" : title, Theme.Large with { Size = 25, Color = Theme.Rgb(0xFFD03B) }) { TextAlign = Align.Center },
                },
            });
        }
        Add(_explanation);
        Add(new TapToGoOn());
        foreach (var reward in rewards)
        {
            // Building a card claims its explanation, so cards are made once and in the order in
            // which they turn up.
            var card = new RewardCard(reward, showsAmount: type != RewardPanelLogic.panelType.discovery) { Active = false };
            _cards.Add(card);
            _stage.Add(card);
        }
        (_isRare, _isByHand) = (s_rareChests.Contains(chest), chest != 0);
        // While _nextAt is infinite this does nothing, so a closed chest or a card with an
        // explanation waits for Next.
        Motion.Run(this, _ =>
        {
            if (!IsDone && Time.RealNow >= _nextAt)
                ShowCard();
            return true;
        });
        // Without a chest there must be at least one reward, as ShowCard takes the first card
        // unchecked. MakeRewards ends early when there is neither.
        if (chest != 0)
            ShowChest(chest);
        else
            ShowCard();
    }

    protected override bool IsPainted => true;

    /// <summary>The words below stay readable over whatever was there already.</summary>
    protected override void Paint(SKCanvas canvas) =>
        canvas.Fill(SKRect.Create(0, Size.Height - WordsHeight, Size.Width, WordsHeight), 0,
            Theme.Night.WithAlpha(0), Theme.Night.WithAlpha(215), Theme.Night.WithAlpha(235));

    private bool IsDone => _chest is null && _shown >= _cards.Count;

    private static string? TitleOf(RewardPanelLogic.panelType type) => type switch
    {
        RewardPanelLogic.panelType.trade => Vars.read_lok("rewards_panel_6"),
        RewardPanelLogic.panelType.order => Vars.read_lok("rewards_panel_1"),
        RewardPanelLogic.panelType.discovery => Vars.read_lok("rewards_panel_2"),
        _ => null,
    };

    private void Next()
    {
        if (Time.RealNow < _unseenUntil)
            return;
        if (IsDone)
        {
            UiRoot.Sound?.Invoke("defaultclick");
            if (Modals.Close(this))
                Pocket();
            return;
        }
        // Clearing _chest first lets IsDone become true even while the icon still fades. An empty
        // chest stops here, and the next press closes.
        if (_chest is { } chest)
        {
            _chest = null;
            Motion.Run(chest, 0.3f, t => (chest.Zoom, chest.Opacity) = (1 + t * 0.8f, 1 - t), chest.Destroy);
            Confetti.Burst(_stage, Middle, _isRare ? 80 : 36, _isRare ? 1.4f : 1);
            UiRoot.Sound?.Invoke(_isRare ? "chest_open_rare" : "chest_open");
            if (_cards.Count == 0)
                return;
        }
        // IsDone was false above, so a card is left for the first round. Chest cards set _nextAt
        // to infinity, which ends the loop after one; otherwise it runs on to the next explanation
        // or the last card.
        do
            ShowCard();
        while (!IsDone && !double.IsPositiveInfinity(_nextAt));
    }

    /// <summary>What the header counts flies there, anything else into its store on the island.</summary>
    private void Pocket()
    {
        if (!UIController.uic.Exists())
            return;
        var header = UIController.uic.Screen.Header;
        foreach (var card in _cards)
        {
            // The header's counter comes first. The store on the island serves when no other
            // window is left open, and a card with neither place is skipped.
            if ((header.PlaceOf(card.Id) ?? (Modals.Count == 0 ? Ways.StoreOf(card.Id) : null)) is { } counter)
                Notices.Fly($"{card.Id}", card.Pin ?? Middle, counter);
        }
    }

    private void ShowChest(int id)
    {
        _chest = new Icon($"{id}", 300) { AlignX = Align.Center, AlignY = Align.Center };
        _stage.Add(_chest);
        _chest.PopIn();
        UiRoot.Sound?.Invoke("reward_panel_open");
        // The motion needs its own reference, since Next sets the field to null while the icon is
        // still fading.
        var chest = _chest;
        Motion.Run(chest, seconds =>
        {
            // It can hardly wait.
            var beat = (float)(Time.RealNow % 1.4);
            // Shakes for the first 0.5 of each 1.4 seconds, with a swing that fades from 5 to 0:
            // at 0.25 it is down to 2.5. Then the chest rests for 0.9 seconds.
            chest.Turn = beat < 0.5f ? 5 * MathF.Sin(beat * 44) * (0.5f - beat) * 2 : 0;
            return true;
        });
    }

    private void ShowCard()
    {
        // _shown goes up before anything else, because the sound and the layout below count this
        // card in.
        var card = _cards[_shown++];
        card.Active = true;
        _nextAt = _isByHand || card.Explanation.Length > 0 ? double.PositiveInfinity : Time.RealNow + SecondsACard;
        _explanation.Text = card.Explanation;
        _explanation.PopIn(0.25f);
        UiRoot.Sound?.Invoke(_shown == _cards.Count && _cards.Count > 1 ? "reward_allrewards" : "reward_panel_new");
        Place(card, isNew: true);
        // One more card changes rows and zoom, so the earlier ones have to move to their new
        // places.
        foreach (var earlier in _cards.Take(_shown - 1))
            Place(earlier, isNew: false);
    }

    /// <summary>All cards that are up stand in the middle, in rows that shrink until they fit.</summary>
    private void Place(RewardCard card, bool isNew)
    {
        var screen = UiRoot.ScreenSize;
        // Up to five cards stand in one row, and more never take over two: 7 cards make 5 columns,
        // 12 make 6.
        var columns = Math.Min(_shown, _shown <= 5 ? 5 : Math.Max(5, (_shown + 1) / 2));
        var rows = (_shown + columns - 1) / columns;
        // A lone card may grow to 1.25, several stay at 1 or less. Six columns take 1140, so a
        // screen narrower than 1260 shrinks them.
        var zoom = MathF.Min(_shown == 1 ? 1.25f : 1,
            MathF.Min((screen.Width - 120) / (columns * (CardWidth + 18)), (screen.Height - 260) / (rows * (CardHeight + 16))));
        var index = _cards.IndexOf(card);
        // Counts the cards in this card's own row, so that a short last row is centred too. With 7
        // cards the second row holds 7 - 5 = 2, standing half a step left and right of the middle.
        var inRow = Math.Min(columns, _shown - index / columns * columns);
        var goal = new SKPoint(
            Middle.X + (index % columns - (inRow - 1) / 2f) * (CardWidth + 18) * zoom,
            Middle.Y + (index / columns - (rows - 1) / 2f) * (CardHeight + 16) * zoom);
        if (isNew)
        {
            card.Pin = goal;
            Motion.Run(card, 0.42f, t =>
            {
                card.Zoom = zoom * (0.25f + 0.75f * t);
                card.Turn = (1 - t) * -24;
                card.Opacity = MathF.Min(1, t * 3);
            }, ease: Eases.Back, name: "place");
            return;
        }
        // Starts from where the card is now, which may be halfway through an earlier move when
        // presses come quickly.
        var (from, size) = (card.Pin ?? goal, card.Zoom);
        Motion.Run(card, 0.3f, t =>
        {
            card.Pin = new SKPoint(from.X + (goal.X - from.X) * t, from.Y + (goal.Y - from.Y) * t);
            (card.Zoom, card.Turn, card.Opacity) = (size + (zoom - size) * t, 0, 1);
        }, name: "place");
    }

    private static SKPoint Middle => new(UiRoot.ScreenSize.Width / 2, UiRoot.ScreenSize.Height / 2 + 34);
}
