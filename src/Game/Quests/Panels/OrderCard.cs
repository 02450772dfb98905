using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Quests;

/// <summary>An order on its paper: open, finished with its chest emptied, or still folded away.</summary>
internal sealed class OrderCard : Widget
{
    public const float CardWidth = 158;

    private readonly bool _isFinished, _isOpen;

    /// <param name="isOpen">All orders before it are finished.</param>
    public OrderCard(LiveQuest order, bool isOpen)
    {
        (_isFinished, _isOpen) = (order.Status == QuestStatusE.collected, isOpen);
        Name = $"QuestElement_{order.Id}";
        IsFlat = true;
        Width = CardWidth;
        Margin = (0, 14, 0, 10);
        Padding = (10, 24, 10, 10);
        // Nobody pins paper straight.
        Turn = (order.Id * 37 % 7 - 3) * 0.8f;
        AlignY = Align.Stretch;
        Add(Task(order));
        if (isOpen && order.IsRunning)
        {
            Solid = true;
            Clicked = () => RewardsGoBtn.GoOrCollect(order, this);
        }
    }

    protected override bool IsPainted => true;

    protected override float Bleed => 14;

    protected override void StateChanged() => Invalidate();

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        canvas.Shadow(area, 4, 6, 120, 5);
        canvas.Fill(area, 4, Paper, Paper.Darker(0.94f));
        var pin = new SKPoint(area.MidX, 11);
        canvas.Shadow(SKRect.Create(pin.X - 7, pin.Y - 6, 14, 14), 7, 4, 130, 4);
        canvas.Fill(SKRect.Create(pin.X - 8, pin.Y - 8, 16, 16), 8, PinColor.Lighter(0.45f), PinColor, PinColor.Darker(0.7f));
    }

    private SKColor Paper => !_isOpen ? Theme.Sand.Darker(0.92f) : _isFinished ? Theme.Cream : IsHovered ? Theme.White : Theme.Rgb(0xFFFDF4);

    private SKColor PinColor => _isFinished ? Theme.Green : _isOpen ? Theme.Red : Theme.Slate;

    private Column Task(LiveQuest order)
    {
        var chest = new Overlay
        {
            new Icon($"{ChestOf(order)}", 82)
            {
                AlignX = Align.Center,
                Grey = _isFinished,
                Opacity = _isOpen && !_isFinished ? 1 : 0.6f,
            },
        };
        if (_isFinished)
            chest.Add(new CheckMark(true, 42) { AlignX = Align.Center, AlignY = Align.Center });
        else if (!_isOpen)
            chest.Add(new Icon("Lock", 54) { AlignX = Align.Center, AlignY = Align.End });
        return new Column
        {
            Gap = 3,
            Children =
            {
                new QuestMedal(94) { AlignX = Align.Center, Quest = order, Grey = !_isOpen, Opacity = _isOpen ? 1 : 0.6f },
                new Label(Vars.read_lok($"task_{order.Id}_title"), Theme.Heading) { Wraps = true, MaxLines = 2, TextAlign = Align.Center },
                new Label(Vars.read_lok($"task_{order.Id}_text_finish"), Theme.Body) { Wraps = true, MaxLines = 3, TextAlign = Align.Center, Active = _isOpen },
                new Label($"{order.Gained.Grouped()} / {order.Needed.Grouped()}", Theme.Heading with { Size = 19 })
                {
                    TextAlign = Align.Center,
                    Active = order.IsRunning,
                },
                // Its turn may come days before it begins, and what is made until then is not counted.
                new Label(QuestConditions.Delay(order.Definition, "order_waits"), Theme.Small with { Color = Theme.Missing })
                {
                    Wraps = true,
                    TextAlign = Align.Center,
                    Active = _isOpen && order.Status < QuestStatusE.active,
                },
                new Spacer(),
                chest,
            },
        };
    }

    private static int ChestOf(LiveQuest order) =>
        order.Reward.FirstOrDefault(static reward => reward.ID is >= EntityIds.FirstChest and <= EntityIds.LastChest)?.ID
            ?? EntityIds.FirstChest;
}
