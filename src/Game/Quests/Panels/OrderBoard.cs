using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>The islanders' orders, pinned to a cork board one beside the other. Each opens the next and finishes by itself.</summary>
internal sealed class OrderBoard : Column
{
    /// <summary>Orders that make the board full.</summary>
    public const int ORDERSCAP = 27;

    private readonly BillSpike _spike = new();
    private readonly ProgressBar _progress = new() { Height = 26, Grow = 1 };
    private readonly Row _strip = new() { Gap = 14, Grow = 1 };
    private readonly ScrollView _view;
    private LiveQuest[] _orders = [];

    public OrderBoard()
    {
        Gap = 10;
        _view = new ScrollView { IsSideways = true, Children = { _strip } };
        Add(new Row { Gap = 10, Children = { _spike, _progress } });
        Add(new Cork { Grow = 1, Children = { _view } });
        Add(new Ticker(CreateOrderPanelCards));
        CreateOrderPanelCards();
        Add(new Visit());
        if (QuestControllerNew.controller is { } quests)
            quests.objOrderPanel = this;
    }

    private void CreateOrderPanelCards()
    {
        LiveQuest[] orders = [.. QuestChoice.ForBoard(PlayerQuests.All)];
        if (orders.SequenceEqual(_orders))
            return;
        _orders = orders;
        _strip.DestroyChildren();
        bool isOpen = true;
        foreach (var order in orders)
        {
            _strip.Add(new OrderCard(order, isOpen));
            isOpen &= order.Status == QuestStatusE.collected;
        }
        SetOrderSlider(orders.Count(static order => order.Status == QuestStatusE.collected));
    }

    /// <summary>The board begins at the order that was finished last; what comes next stands beside it.</summary>
    private void SetOrderSlider(int collected)
    {
        _spike.Bills = collected;
        _progress.Value = collected / (float)ORDERSCAP;
        _progress.Text = $"{collected}/{ORDERSCAP}";
        _progress.Color = collected >= ORDERSCAP ? Theme.Green : Theme.Gold;
        Motion.Run(_view, _ =>
        {
            if (_strip.Size.Width == 0)
                return true;
            _view.ScrollTo(Math.Max(0, collected - 1) * (OrderCard.CardWidth + _strip.Gap));
            return false;
        }, "move");
    }

    /// <summary>Whoever has seen the board has done what its quest asks for.</summary>
    private static async Task FinishOpenOrder()
    {
        if (PlayerQuests.IsRunning(QuestIds.OrderBoard))
            await QuestControllerNew.BuyToken(TokenIds.TokenShowOrders);
    }

    /// <summary>The board is made with its window; it is seen only when its tab is chosen.</summary>
    private sealed class Visit : Component
    {
        protected override void OnStarted() => FinishOpenOrder().LogFailure();
    }

    private sealed class Cork : Overlay
    {
        protected override bool IsPainted => true;

        protected override float Bleed => 6;

        protected override void Paint(SKCanvas canvas)
        {
            var area = SKRect.Create(Size);
            canvas.Fill(area.Grow(4), 16, Theme.Rgb(0x7A4420));
            canvas.Fill(area, 12, Theme.Sand.Darker(0.86f), Theme.Sand.Darker(0.76f));
            var crumbs = new Random(7);
            using var crumb = new SKPaint { Color = Theme.Brown.WithAlpha(46), IsAntialias = true };
            for (var i = 0; i < 260; i++)
                canvas.DrawCircle(4 + crumbs.NextSingle() * (area.Width - 8),
                    4 + crumbs.NextSingle() * (area.Height - 8), 0.8f + crumbs.NextSingle() * 2, crumb);
        }
    }
}
