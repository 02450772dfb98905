using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>Shows a part of content that is longer than its room: by wheel, finger, mouse or the bar at its side.</summary>
public class ScrollView : Column
{
    private const float Friction = 5;
    private const float WheelStep = 64;
    private const string Glide = "glide";

    private readonly ScrollBar _bar;
    private float _dragFrom;
    private float _dragStart;
    private float _speed;
    private (float Offset, double At) _lastMove;

    public ScrollView()
    {
        Solid = true;
        MinHeight = 60;
        Grow = 1;
        Padding = (4, 4, 16, 4);
        _bar = new ScrollBar(this) { Floats = true, AlignX = Align.End, AlignY = Align.Stretch };
        Add(_bar);
    }

    /// <summary>Units that the content is moved up by.</summary>
    public float ScrollOffset { get; private set; }

    public float ContentHeight { get; private protected set; }

    public float LongestOffset => MathF.Max(0, ContentHeight - Size.Height);

    protected override bool ClipsContent => true;

    public void ScrollTo(float offset)
    {
        var pixel = 1 / UiRoot.PixelsPerUnit;
        // Whole pixels, or texts and their frames would tremble against each other.
        offset = MathF.Round(Math.Clamp(offset, 0, LongestOffset) / pixel) * pixel;
        if (offset == ScrollOffset)
            return;
        ScrollOffset = offset;
        PlaceContent();
        _bar.Refresh();
    }

    /// <summary>Scrolls as little as needed to show a widget of the content.</summary>
    public void BringIntoView(Widget widget)
    {
        UiRoot.LayOut();
        var top = ToLocal(widget.ToScreen(default)).Y + ScrollOffset;
        GlideTo(Math.Clamp(ScrollOffset, top + widget.Size.Height + 12 - Size.Height, top - 12));
    }

    protected void GlideTo(float offset)
    {
        var from = ScrollOffset;
        Motion.Run(this, 0.25f, t => ScrollTo(from + (offset - from) * t), name: Glide);
    }

    protected override SKSize MeasureContent(SKSize available)
    {
        var content = base.MeasureContent(new SKSize(available.Width, float.PositiveInfinity));
        ContentHeight = content.Height + Padding.Vertical;
        return new SKSize(content.Width, MathF.Min(content.Height, available.Height));
    }

    protected override void ArrangeContent(SKRect area)
    {
        ScrollOffset = Math.Clamp(ScrollOffset, 0, LongestOffset);
        PlaceContent();
        _bar.Refresh();
    }

    private protected virtual void PlaceContent()
    {
        var area = ContentArea;
        base.ArrangeContent(SKRect.Create(area.Left, area.Top - ScrollOffset, area.Width, MathF.Max(area.Height, ContentHeight - Padding.Vertical)));
    }

    protected internal override bool Wheel(float x, float y)
    {
        if (LongestOffset == 0)
            return false;
        Motion.Stop(this, Glide);
        ScrollTo(ScrollOffset - y * WheelStep);
        return true;
    }

    protected internal override bool BeginDrag(SKPoint start, SKPoint movement)
    {
        if (LongestOffset == 0 || MathF.Abs(movement.Y) < MathF.Abs(movement.X))
            return false;
        Motion.Stop(this, Glide);
        (_dragFrom, _dragStart, _speed) = (ScrollOffset, start.Y, 0);
        _lastMove = (ScrollOffset, Scenes.Time.RealNow);
        return true;
    }

    protected internal override void DragTo(SKPoint point)
    {
        ScrollTo(_dragFrom + _dragStart - point.Y);
        var now = Scenes.Time.RealNow;
        if (now <= _lastMove.At)
            return;
        _speed = (ScrollOffset - _lastMove.Offset) / (float)(now - _lastMove.At);
        _lastMove = (ScrollOffset, now);
    }

    protected internal override void EndDrag(SKPoint point)
    {
        // Whoever rests before letting go wants it to stay.
        if (Scenes.Time.RealNow - _lastMove.At > 0.1)
            return;
        var offset = ScrollOffset;
        Motion.Run(this, seconds =>
        {
            offset += _speed * seconds;
            _speed *= MathF.Exp(-Friction * seconds);
            ScrollTo(offset);
            return MathF.Abs(_speed) > 12 && offset > 0 && offset < LongestOffset;
        }, Glide);
    }

    private sealed class ScrollBar : Widget
    {
        private readonly ScrollView _view;
        private (float, float) _shown;

        public ScrollBar(ScrollView view)
        {
            _view = view;
            Width = 10;
            Margin = (0, 4, 0, 4);
        }

        protected internal override bool TakesPress => _view.LongestOffset > 0;

        protected override bool IsPainted => _view.LongestOffset > 0;

        public void Refresh()
        {
            if (_shown == (_view.ScrollOffset, _view.ContentHeight))
                return;
            _shown = (_view.ScrollOffset, _view.ContentHeight);
            Invalidate();
        }

        protected internal override bool BeginDrag(SKPoint start, SKPoint movement) => TakesPress;

        protected internal override void DragTo(SKPoint point) => _view.ScrollTo(point.Y / Size.Height * _view.ContentHeight - _view.Size.Height / 2);

        protected internal override void PressedAt(SKPoint point) => DragTo(point);

        protected override void Paint(SKCanvas canvas)
        {
            var track = SKRect.Create(1, 0, 8, Size.Height);
            canvas.Fill(track, 4, Theme.Rgb(0xC79A62).WithAlpha(170));
            var length = MathF.Max(26, track.Height * _view.Size.Height / _view.ContentHeight);
            var top = (track.Height - length) * _view.ScrollOffset / _view.LongestOffset;
            canvas.Fill(SKRect.Create(1, top, 8, length), 4, Theme.Rgb(0xA86A3C), Theme.Rgb(0x7A4420));
        }
    }
}
