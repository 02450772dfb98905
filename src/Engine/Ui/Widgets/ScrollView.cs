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

    /// <summary>Its content, one row, is longer than the view is wide and moves from side to side.</summary>
    public bool IsSideways
    {
        get;
        init
        {
            field = value;
            Padding = value ? (4, 4, 4, 16) : (4, 4, 16, 4);
            (_bar.AlignX, _bar.AlignY) = value ? (Align.Stretch, Align.End) : (Align.End, Align.Stretch);
            _bar.Lie(value);
        }
    }

    /// <summary>Units that the content is moved by, up or towards where reading starts.</summary>
    public float ScrollOffset { get; private set; }

    public float ContentLength { get; private protected set; }

    /// <summary>Content moves by whole pixels: what is too long by a trace, as sums of fractions are never exact, cannot move at all.</summary>
    public float LongestOffset => ContentLength - Along(Size) is var hidden && hidden * UiRoot.PixelsPerUnit >= 0.5f ? hidden : 0;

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
        var start = Along(ToLocal(widget.ToScreen(IsSideways && IsMirrored ? new SKPoint(widget.Size.Width, 0) : default))) + ScrollOffset;
        GlideToShow(start - 12, start + Along(widget.Size) + 12);
    }

    /// <summary>Scrolls to something that has no widget as long as it is out of view; false: it isn't in here.</summary>
    public virtual bool BringIntoView(string name) => false;

    /// <summary>Scrolls as little as needed. What is longer than the view, which may have no size yet, shows from its start.</summary>
    protected void GlideToShow(float start, float end)
    {
        var from = ScrollOffset;
        var offset = MathF.Min(start, MathF.Max(from, end - Along(Size)));
        Motion.Run(this, 0.25f, t => ScrollTo(from + (offset - from) * t), name: Glide);
    }

    protected override SKSize MeasureContent(SKSize available)
    {
        var content = base.MeasureContent(IsSideways
            ? new SKSize(float.PositiveInfinity, available.Height)
            : new SKSize(available.Width, float.PositiveInfinity));
        ContentLength = Along(content) + (IsSideways ? Padding.Horizontal : Padding.Vertical);
        return new SKSize(MathF.Min(content.Width, available.Width), MathF.Min(content.Height, available.Height));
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
        base.ArrangeContent(IsSideways
            ? SKRect.Create(area.Left - ScrollOffset, area.Top, MathF.Max(area.Width, ContentLength - Padding.Horizontal), area.Height)
            : SKRect.Create(area.Left, area.Top - ScrollOffset, area.Width, MathF.Max(area.Height, ContentLength - Padding.Vertical)));
    }

    protected internal override bool Wheel(float x, float y)
    {
        if (LongestOffset == 0)
            return false;
        Motion.Stop(this, Glide);
        ScrollTo(ScrollOffset - (IsSideways ? y - x : y) * WheelStep);
        return true;
    }

    protected internal override bool BeginDrag(SKPoint start, SKPoint movement)
    {
        if (LongestOffset == 0 || MathF.Abs(movement.Y) < MathF.Abs(movement.X) != IsSideways)
            return false;
        Motion.Stop(this, Glide);
        (_dragFrom, _dragStart, _speed) = (ScrollOffset, Along(start), 0);
        _lastMove = (ScrollOffset, Scenes.Time.RealNow);
        return true;
    }

    protected internal override void DragTo(SKPoint point)
    {
        ScrollTo(_dragFrom + _dragStart - Along(point));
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

    private protected float Along(SKSize size) => IsSideways ? size.Width : size.Height;

    /// <summary>How far from the start of the view a point of it lies.</summary>
    private float Along(SKPoint point) => !IsSideways ? point.Y : IsMirrored ? Size.Width - point.X : point.X;

    private sealed class ScrollBar : Widget
    {
        private const float Thickness = 10;

        private readonly ScrollView _view;
        private (float, float) _shown;

        public ScrollBar(ScrollView view)
        {
            _view = view;
            Lie(false);
        }

        protected internal override bool TakesPress => _view.LongestOffset > 0;

        protected override bool IsPainted => _view.LongestOffset > 0;

        public void Lie(bool isSideways)
        {
            (Width, Height) = isSideways ? (float.NaN, Thickness) : (Thickness, float.NaN);
            Margin = isSideways ? (4, 0) : (0, 4);
        }

        public void Refresh()
        {
            if (_shown == (_view.ScrollOffset, _view.ContentLength))
                return;
            _shown = (_view.ScrollOffset, _view.ContentLength);
            Invalidate();
        }

        protected internal override bool BeginDrag(SKPoint start, SKPoint movement) => TakesPress;

        protected internal override void DragTo(SKPoint point) =>
            _view.ScrollTo(_view.Along(point) / _view.Along(Size) * _view.ContentLength - _view.Along(_view.Size) / 2);

        protected internal override void PressedAt(SKPoint point) => DragTo(point);

        protected override void Paint(SKCanvas canvas)
        {
            var (length, room) = (_view.Along(Size), _view.Along(_view.Size));
            canvas.Fill(Part(0, length), 4, Theme.Rgb(0xC79A62).WithAlpha(170));
            var grip = MathF.Max(26, length * room / _view.ContentLength);
            canvas.Fill(Part((length - grip) * _view.ScrollOffset / _view.LongestOffset, grip), 4, Theme.Rgb(0xA86A3C), Theme.Rgb(0x7A4420));
        }

        private SKRect Part(float start, float length) =>
            !_view.IsSideways ? SKRect.Create(1, start, 8, length) : SKRect.Create(IsMirrored ? Size.Width - start - length : start, 1, length, 8);
    }
}
