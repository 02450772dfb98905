using SkiaSharp;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Ui;

/// <summary>Short messages that come and go by themselves, and amounts that fly off.</summary>
public static class Notices
{
    private const int LayerOrder = 800;

    static Notices() => GameLoop.OnReset(() => Above = null);

    /// <summary>Something else that speaks up in the same place; while it shows, the lines stand below it.</summary>
    public static Widget? Above { get; set; }

    /// <summary>Shows a line in the upper middle for a moment; several stand below one another.</summary>
    public static void Show(string text, string icon = "", float seconds = 2.6f)
    {
        var layer = UiRoot.OfOrder(LayerOrder);
        if (layer.Children.OfType<NoticeColumn>().FirstOrDefault() is not { } column)
            layer.Add(column = new NoticeColumn());
        // The same message again only begins anew.
        Withdraw(text);
        var notice = new Notice(text, icon);
        column.Add(notice);
        notice.PopIn();
        Motion.Run(notice, seconds, _ => { }, () => notice.FadeTo(0, 0.3f, notice.Destroy));
    }

    /// <summary>Takes a line away before its time, because it no longer holds.</summary>
    public static void Withdraw(string text)
    {
        foreach (var notice in UiRoot.OfOrder(LayerOrder).SelfAndDescendants().OfType<Notice>().Where(n => n.Text == text).ToArray())
            notice.Destroy();
    }

    /// <summary>Has a text, such as "+120", rise from a point of the interface and vanish.</summary>
    public static void Rise(string text, string icon, SKPoint from)
    {
        var flyer = Flyer(text, icon, from);
        Motion.Run(flyer, 1.3f, t =>
        {
            flyer.Offset = new SKPoint(0, -80 * t);
            flyer.Opacity = MathF.Min(1, (1 - t) * 4);
            flyer.Zoom = MathF.Min(1, 0.5f + t * 6);
        }, flyer.Destroy);
    }

    /// <summary>Confetti over all windows.</summary>
    public static void Celebrate(SKPoint at) => Confetti.Burst(UiRoot.OfOrder(LayerOrder), at, power: 0.7f);

    /// <summary>Has pictures fly from one point to another, say to the counter that they are added to.</summary>
    public static void Fly(string icon, SKPoint from, SKPoint to, int count = 6, Action? arrived = null)
    {
        for (var i = 0; i < count; i++)
        {
            var flyer = Flyer("", icon, from);
            var (side, up) = MathF.SinCos(i * 2.4f);
            var spread = new SKPoint(side * 46, up * 30 - 26);
            var last = i == count - 1;
            flyer.Opacity = 0;
            Motion.Run(flyer, 0.75f, t =>
            {
                flyer.Opacity = t > 0 ? 1 : 0;
                // First apart, then together towards the goal.
                var apart = MathF.Sin(MathF.Min(1, t * 1.6f) * MathF.PI / 2) * (1 - t * t);
                var way = t * t;
                flyer.Offset = new SKPoint(spread.X * apart + (to.X - from.X) * way, spread.Y * apart + (to.Y - from.Y) * way);
                flyer.Zoom = 1.1f - 0.4f * way;
            }, () =>
            {
                flyer.Destroy();
                if (last)
                    arrived?.Invoke();
            }, Eases.Linear, delay: i * 0.05f);
        }
    }

    private static Row Flyer(string text, string icon, SKPoint at)
    {
        var row = new Row { Gap = 2, Pin = at };
        if (icon.Length > 0)
            row.Add(new Icon(icon, 36));
        if (text.Length > 0)
            row.Add(new Label(text, Theme.Bright with { Size = 22 }));
        UiRoot.OfOrder(LayerOrder).Add(row);
        return row;
    }

    private sealed class NoticeColumn : Column
    {
        private const float Top = 58, TopOverWindow = 6, Space = 8;

        public NoticeColumn()
        {
            (AlignX, AlignY) = (Align.Center, Align.Start);
            Margin = (0, Top, 0, 0);
            Motion.Run(this, _ =>
            {
                Offset = new SKPoint(0, Place - Top);
                return true;
            });
        }

        /// <summary>A window has its title in the usual place: the lines stand at the screen's edge as long as it is open.</summary>
        private static float Place => Modals.Top is Panel ? TopOverWindow
            : Above is { Opacity: > 0 } above && above.Exists() && above.ActiveInTree ? above.Bounds.Bottom + Space : Top;
    }

    private sealed class Notice : Box
    {
        public Notice(string text, string icon) : base(BoxLook.Dark)
        {
            Text = text;
            Solid = false;
            AlignX = Align.Center;
            MaxWidth = 620;
            Padding = (20, 9, 20, 10);
            var row = new Row { Gap = 8 };
            if (icon.Length > 0)
                row.Add(new Icon(icon, 34));
            row.Add(new RichLabel(text, Theme.Bright));
            Add(row);
        }

        public string Text { get; }
    }
}
