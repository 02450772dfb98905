/*
 * Shows an amount, optionally with its limit, in a pill with an overhanging picture. Amount holds
 * the true value at once, while _shown trails behind it and is what the label reads during the
 * count. Both setters end in ShowRoom for the limit's colour, as it depends on the two together. A
 * callback given to the constructor becomes the click action and also brings the plus and the room
 * for it.
 */
using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>How much the player has of something; new amounts are counted up to. With <see cref="Widget.Clicked"/> it has a plus for getting more.</summary>
public sealed class CounterPill : Widget
{
    private static readonly SKColor s_room = Theme.Rgb(0xCFC6E8);

    private readonly Label _label = new("0", new TextLook(18.5f, Theme.White, Theme.Night)) { TextAlign = Align.End, AlignY = Align.Center };
    private readonly Label _room = new("", new TextLook(12.5f, s_room, Theme.Night)) { AlignY = Align.Center, Margin = (0, 2, 0, 0), Active = false };
    private readonly Icon _icon;
    private readonly Action? _more;
    /// <summary>
    /// Starts out of reach, so the limit stays hidden until one is set.
    /// </summary>
    private long _limit = long.MaxValue;
    private long _amount;
    private long _shown;

    public CounterPill(string icon, long amount = 0, Action? more = null)
    {
        _more = more;
        _amount = _shown = amount;
        IsFlat = Solid = true;
        (Height, MinWidth) = (34, more is null ? 112 : 126);
        Margin = (20, 6, 0, 6);
        // With a plus, 38 stay free at the end: enough for its 26 and the 5 beside it.
        Padding = (38, 0, more is null ? 14 : 38, 1);
        _icon = new Icon(icon, 50) { Floats = true, AlignX = Align.Start, AlignY = Align.Center, Margin = (-16, -10, 0, -10) };
        Add(new Row { Gap = 2, Pack = Align.End, Children = { _label, _room } });
        Add(_icon);
        _label.Text = amount.Grouped();
        Clicked = more;
    }

    public long Amount
    {
        get => _amount;
        set
        {
            if (_amount == value)
                return;
            _amount = value;
            ShowRoom();
            // Counts from the number on display, so a change in the middle of a count goes on from
            // there.
            var from = _shown;
            Motion.Run(this, 0.5f, t =>
            {
                // The last step takes the value itself, as a double cannot hold every long. From
                // 100 to 200, t = 0.25 shows 125.
                _shown = t >= 1 ? value : from + (long)((value - from) * (double)t);
                _label.Text = _shown.Grouped();
            }, name: "count");
        }
    }

    /// <summary>The most that there is room for.</summary>
    public long Limit
    {
        set
        {
            if (_limit == value)
                return;
            _limit = value;
            // A limit of int.MaxValue or more counts as none and is not shown.
            _room.Active = value < int.MaxValue;
            _room.Text = $"/ {value.Grouped()}";
            ShowRoom();
        }
    }

    /// <summary>Where things that fly to the counter should land, on the interface.</summary>
    public SKPoint Target => new(_icon.ScreenBounds.MidX, _icon.ScreenBounds.MidY);

    protected override bool IsPainted => true;

    protected override float Bleed => 24;

    protected override void StateChanged() => Invalidate();

    /// <summary>
    /// Gold once the amount reaches the limit, not only beyond it.
    /// </summary>
    private void ShowRoom() => _room.Color = _amount >= _limit ? Theme.Gold : s_room;

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        canvas.Shadow(area, 17, 4, 90, 3);
        canvas.Fill(area.Grow(2), 19, Theme.Night.WithAlpha(235));
        canvas.Fill(area, 17, Theme.Rgb(0x372E54), Theme.Rgb(0x4B4364));
        canvas.Outline(area.Grow(-1.5f), 15, Theme.White.WithAlpha(55), 1.3f);
        if (_more is null)
            return;
        // Stands 5 from the end of the pill, or from the left edge when mirrored.
        var plus = SKRect.Create(IsMirrored ? 5 : area.Right - 31, 4, 26, 27);
        canvas.Raised(plus, 8, Theme.Green, IsPressed);
        canvas.Symbol("plus", plus.MidX, plus.MidY - 2, 19, Theme.White, Theme.Green.Darker(0.45f));
    }
}
