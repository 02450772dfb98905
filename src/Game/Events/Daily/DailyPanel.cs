/*
 * Shows a row of cards that scrolls sideways, with the time left below it. Refresh runs once from
 * the constructor and then from the Ticker. It reads the running events from DailyEventController,
 * builds the cards anew only when the events or their order have changed, and otherwise lets each
 * card bring itself up to date.
 */
using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Daily;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Events;

/// <summary>The menu of the day: a card for each kind of task, chalked up until midnight.</summary>
internal sealed class DailyPanel : Panel
{
    private const float LeastWidth = 560, MostWidth = 1060, Gaps = 14;

    private readonly Row _cards = new() { Gap = Gaps, Pack = Align.Center };
    private readonly Label _time = new("", Theme.Bright with { Size = 16 });
    /// <summary>
    /// The events behind the present cards, in their order; null stands for a kind that is done for
    /// today.
    /// </summary>
    private DailyEvent?[] _shown = [];

    public DailyPanel() : base(Vars.read_lok("txtDailyMenu"))
    {
        Height = 556;
        Add(new Chalkboard
        {
            Grow = 1,
            Children =
            {
                new Column
                {
                    Gap = 0,
                    Children =
                    {
                        new ScrollView { IsSideways = true, Grow = 1, Children = { _cards } },
                        new Row { Gap = 6, AlignX = Align.Center, Margin = (0, 2, 0, 8), Children = { new Icon("Clock", 30) { Margin = (0, -4) }, _time } },
                    },
                },
            },
        });
        Add(new Ticker(Refresh));
        Refresh();
    }

    private void Refresh()
    {
        _time.Text = string.Format(Vars.read_lok("txtDailyTimeLeft"), Countdown.Long(DailyEventController.SecondsLeft));
        // A kind that is neither running nor used up gets no card. The sort below is stable, so
        // kinds of equal rank keep the order of DailyChoice.Kinds.
        EventType[] open = [.. DailyChoice.Kinds
            .Where(static type => DailyEventController.DailyEventsD.ContainsKey(type) || IsOver(type))];
        // What can be fetched stands first, what is over last.
        DailyEvent?[] events = [.. open.Select(static type => DailyEventController.DailyEventsD.GetValueOrDefault(type))
            .OrderBy(static daily => daily is null ? 2 : daily.IsReached ? 0 : 1)];
        // Events are compared by reference, which works because the controller keeps the same
        // object while an event goes on. The count lets the first pass through even without
        // events, so that Width is set.
        if (!events.SequenceEqual(_shown) || _cards.Children.Count == 0)
        {
            _shown = events;
            _cards.DestroyChildren();
            foreach (var daily in events)
                _cards.Add(daily is null ? DailyPref.AllDone() : new DailyPref(daily));
            // Each card takes 204 + 14: two give 546, raised to 560; four give 982; five give
            // 1200, cut to 1060, and the row scrolls.
            Width = Math.Clamp(events.Length * (DailyPref.CardWidth + Gaps) + 110, LeastWidth, MostWidth);
        }
        foreach (var card in _cards.Children.OfType<DailyPref>())
            card.Refresh();
    }

    /// <summary>A kind that the server has not begun yet is no dish that was eaten.</summary>
    private static bool IsOver(EventType type) =>
        DailyEventController.CanCheckEvents(type) && !DailyEventController.NotReachedEventLimitForId(type);

    private sealed class Chalkboard : Overlay
    {
        protected override bool IsPainted => true;

        protected override float Bleed => 8;

        protected override void Paint(SKCanvas canvas)
        {
            var area = SKRect.Create(Size);
            canvas.Fill(area.Grow(5), 16, Theme.Rgb(0x7A4420));
            canvas.Fill(area, 11, Theme.Rgb(0x3C5148), Theme.Rgb(0x2A3B36));
            // Yesterday's menu was wiped off with a sleeve.
            var sleeve = new Random(11);
            using var chalk = new SKPaint
            {
                Color = Theme.White.WithAlpha(11),
                IsAntialias = true,
                Style = SKPaintStyle.Stroke,
                StrokeWidth = 30,
                StrokeCap = SKStrokeCap.Round,
            };
            canvas.Save();
            // The strokes reach 90 to either side of their middle and would otherwise run over the
            // frame.
            canvas.ClipRect(area.Grow(-4));
            // The fixed seed draws the same nine streaks at each repaint; a changing one would
            // make them jump.
            for (var i = 0; i < 9; i++)
            {
                float x = sleeve.NextSingle() * area.Width, y = sleeve.NextSingle() * area.Height;
                canvas.DrawLine(x - 90, y + 18, x + 90, y - 18, chalk);
            }
            canvas.Restore();
        }
    }
}
