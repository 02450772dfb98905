/*
 * Draws one card of the daily menu, either for a running event or, through AllDone, for a kind
 * that is finished for today. The public constructor lays out the fixed parts and calls Refresh,
 * which turns the event into an errand and hands it to medal, button and bar. The panel calls
 * Refresh again and again, and it does work only when the progress differs. A press leads the
 * player to the task or, once the goal is reached, collects the reward through DailyPrize.
 */
using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Daily;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Events;

/// <summary>A daily event on its card: what to do, how far one is, what it brings, and the way there.</summary>
internal sealed class DailyPref : Widget
{
    /// <summary>
    /// DailyPanel reckons its own width from this, too.
    /// </summary>
    public const float CardWidth = 204;

    private const float MedalSize = 104;
    private const string Keys = "txtDaily";

    /// <summary>
    /// Null on the AllDone card, which therefore has nothing to refresh.
    /// </summary>
    private readonly DailyEvent? _event;
    private readonly QuestMedal _medal = new(MedalSize) { AlignX = Align.Center };
    private readonly ProgressBar _progress = new(color: Theme.Green) { Height = 24 };
    private readonly QuestButton _button = new() { MinHeight = 50, FontSize = 19 };
    private readonly Row _rewards = new() { Gap = 10, Pack = Align.Center };
    /// <summary>
    /// Null until the first Refresh; Paint and Press read it afterwards.
    /// </summary>
    private LiveQuest? _errand;
    /// <summary>
    /// The progress last drawn, kept so that Refresh can tell whether anything is new.
    /// </summary>
    private (int Gained, bool IsReached)? _shown;

    public DailyPref(DailyEvent daily) : this()
    {
        _event = daily;
        Name = $"Daily {daily.Type}";
        var (title, description) = TextsOf(daily);
        _button.Clicked = Press;
        Add(new Column
        {
            Gap = 5,
            Children =
            {
                new Stamps(daily.counter, isWorking: true) { AlignX = Align.Center },
                _medal,
                new Label(title, Theme.Heading with { Size = 19 }) { TextAlign = Align.Center },
                new Label(GoodsOf(daily), Theme.Heading with { Size = 16, Color = Theme.Noted })
                {
                    // Deeds have no goods to name, so the label is switched off for them instead
                    // of standing empty.
                    TextAlign = Align.Center,
                    Active = GoodsOf(daily).Length > 0,
                },
                new Label(description, Theme.Body with { Size = 14.5f }) { Wraps = true, MaxLines = 3, TextAlign = Align.Center },
                new Spacer(),
                _rewards,
                _progress,
                _button,
            },
        });
        // Experience first, also when there is none.
        _rewards.Add(Prize(EntityIds.Experience, daily.Output.xp));
        foreach (var item in daily.Output.items)
            _rewards.Add(Prize(item.id, item.amount));
        // Must come after _event is set; it fills medal, button and bar before the card is first
        // seen.
        Refresh();
    }

    /// <summary>
    /// What both sorts of card share. It leaves _event null and adds no children.
    /// </summary>
    private DailyPref()
    {
        IsFlat = true;
        Width = CardWidth;
        Margin = (0, 14, 0, 8);
        Padding = (14, 14, 14, 14);
        AlignY = Align.Stretch;
    }

    /// <summary>Stands where a kind has nothing more to ask before tomorrow.</summary>
    public static DailyPref AllDone() => new()
    {
        Opacity = 0.86f,
        Children =
        {
            new Column
            {
                Gap = 10,
                Children =
                {
                    new Stamps(DailyChoice.MostADay) { AlignX = Align.Center },
                    new Spacer(),
                    new TalkingPicture("Lucy", 110) { AlignX = Align.Center },
                    new Label(Vars.read_lok("txtDailyDoneTitle"), Theme.Heading with { Size = 19 }) { TextAlign = Align.Center },
                    new Label(Vars.read_lok("txtDailyDone"), Theme.Body with { Size = 14.5f }) { Wraps = true, TextAlign = Align.Center },
                    new Spacer(),
                },
            },
        },
    };

    /// <summary>Shows how far the event is.</summary>
    public void Refresh()
    {
        // The old value is read before the assignment puts the new one in its place, so one line
        // both compares and remembers. From (3, false) to (4, false) it goes on; at (4, false)
        // again it returns.
        if (_event is null || Equals(_shown, _shown = (_event.Gained, _event.IsReached)))
            return;
        var errand = DailyErrand.Of(_event);
        // The first filling is no news and brings no cheer; each later change that passes the
        // check above does.
        bool hasGrown = _errand is not null;
        _errand = errand;
        _medal.Quest = errand;
        _button.Show(errand);
        // Without the cast, 5 of 20 would be divided as whole numbers and give 0 instead of 0.25.
        // Needed is at least 1, so nothing is divided by zero.
        _progress.Value = errand.Gained / (float)errand.Needed;
        _progress.Text = $"{errand.Gained.Grouped()}/{errand.Needed.Grouped()}";
        _progress.Active = !errand.IsDone;
        // Paint takes its colours from _errand, so the card itself must be drawn again, not just
        // its children.
        Invalidate();
        if (hasGrown)
            _medal.Cheer();
    }

    protected override bool IsPainted => true;

    protected override float Bleed => 14;

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        canvas.Shadow(area, 10, 6, 130, 5);
        bool isDone = _errand is { IsDone: true };
        // The gold goes down first and a little larger; the card painted over it leaves only a
        // rim.
        if (isDone)
            canvas.Fill(area.Grow(4), 14, Theme.Gold);
        canvas.Fill(area, 10, isDone ? Theme.Rgb(0xFFF6CF) : Theme.Rgb(0xFFFDF4), isDone ? Theme.Rgb(0xFFE59A) : Theme.Cream.Darker(0.96f));
    }

    private static Column Prize(int id, int amount) => new()
    {
        Gap = 0,
        Children =
        {
            new Icon($"{id}", 36) { AlignX = Align.Center },
            new Label(amount.Grouped(), Theme.Heading with { Size = 16 }) { TextAlign = Align.Center },
        },
    };

    /// <summary>
    /// Wired up only by the constructor that sets _event and calls Refresh, so neither field is
    /// null here.
    /// </summary>
    private void Press()
    {
        if (_event!.IsReached)
            CollectPrize().LogFailure();
        else
            QuestControllerNew.controller?.LeadTo(_errand!);
    }

    private async Task CollectPrize()
    {
        // Keeps a second press out while the server is asked. After a failure the button comes
        // back, provided the card still exists by then.
        _button.Enabled = false;
        Confetti.Burst(this, new SKPoint(Size.Width / 2, MedalSize * 0.8f));
        UiRoot.Sound?.Invoke("quest_done");
        // The panel closes as soon as the server has paid, before the reward shows; ServeNext then
        // opens it again if another reward waits. The island may be gone after the wait, hence the
        // checks on instance.
        if (await DailyPrize.Collect(_event!, paid: static () => DailyEventGraphicController.instance?.CloseDailyPanel()))
            DailyEventGraphicController.instance?.ServeNext();
        else if (this.Exists())
            _button.Enabled = true;
    }

    /// <summary>
    /// The enum's number is part of the text key: SPELL_TOTAL is 5 and gives
    /// txtDailyProduceTitle_5. Putting the members of those enums in another order would therefore
    /// mix up the texts.
    /// </summary>
    private static (string Title, string Description) TextsOf(DailyEvent daily)
    {
        var (kind, number) = daily.Type switch
        {
            EventType.ITEM => ("Produce", (int)daily.produceType),
            EventType.MARKET => ("Trade", (int)daily.tradeType),
            EventType.ISLAND => ("Island", (int)daily.tradeType),
            EventType.SHIP => ("Ship", (int)daily.tradeType),
            _ => ("Fight", (int)daily.fightType),
        };
        string title = Vars.read_lok($"{Keys}{kind}Title_{number}"), description = Vars.read_lok($"{Keys}{kind}Description_{number}");
        // The underground text comes in two halves, _6 and _6b, with the task's number, counted
        // from FirstTask, between them.
        if (daily.Type == EventType.UNDERGROUND)
            description = $"{description} {daily.GoalId - DailyChoice.FirstTask} {Vars.read_lok($"{Keys}FightDescription_6b")}";
        return (title, description);
    }

    /// <summary>"20 × Flour"; nothing for deeds, of which the description tells.</summary>
    private static string GoodsOf(DailyEvent daily) =>
        CounterIds.ProductOf(daily.GoalId) is { } product ? $"{daily.Needed.Grouped()} × {EntityNames.Of(product)}" : "";

    /// <summary>As many stamps as the day has tasks of a kind: three lunches, and the day is full. The one on the table is not ticked yet.</summary>
    private sealed class Stamps : Row
    {
        public Stamps(int given, bool isWorking = false)
        {
            Gap = 6;
            // With 2 given and one of them at work, the first place is ticked, the second is a
            // filled ring, and the rest are empty rings.
            for (var i = 0; i < DailyChoice.MostADay; i++)
                Add(i < (isWorking ? given - 1 : given) ? new CheckMark(true, 20) : new Ring(isServed: i < given));
        }

        private sealed class Ring : Widget
        {
            /// <summary>
            /// True only for the task still at work, since finished ones get a CheckMark instead of
            /// a ring.
            /// </summary>
            private readonly bool _isServed;

            public Ring(bool isServed) => (Width, Height, _isServed) = (20, 20, isServed);

            protected override bool IsPainted => true;

            protected override void Paint(SKCanvas canvas)
            {
                var area = SKRect.Create(Size);
                canvas.Outline(area.Grow(-2), 8, Theme.SoftBrown.WithAlpha(150), 2);
                if (_isServed)
                    canvas.Fill(area.Grow(-6), 4, Theme.Orange);
            }
        }
    }
}
