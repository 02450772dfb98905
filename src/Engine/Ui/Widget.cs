using System.Collections;
using SkiaSharp;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Ui;

/// <summary>
/// A part of the interface. Its place comes from the layout of its parent; on top of that it can be moved, turned,
/// zoomed and faded, which costs nothing because only its cached picture is affected. All lengths are interface
/// units: the window is always at least 1180 of them wide and 720 high.
/// </summary>
public abstract partial class Widget : Node, IEnumerable<Node>
{
    private float _width = float.NaN;
    private float _height = float.NaN;
    private float _minWidth;
    private float _minHeight;
    private float _maxWidth = float.PositiveInfinity;
    private float _maxHeight = float.PositiveInfinity;
    private Edges _margin;
    private Edges _padding;
    private Align? _alignX;
    private Align? _alignY;
    private float _grow;
    private Side _side = Side.Fill;
    private SKPoint? _pin;
    private bool _floats;
    private SKSize _available;
    private bool _measureStale = true;
    private bool _arrangeStale = true;

    protected Widget() => Name = GetType().Name;

    /// <summary>Fixed width; not a number: as the content needs.</summary>
    public float Width { get => _width; set => SetLayout(ref _width, value); }

    public float Height { get => _height; set => SetLayout(ref _height, value); }
    public float MinWidth { get => _minWidth; set => SetLayout(ref _minWidth, value); }
    public float MinHeight { get => _minHeight; set => SetLayout(ref _minHeight, value); }
    public float MaxWidth { get => _maxWidth; set => SetLayout(ref _maxWidth, value); }
    public float MaxHeight { get => _maxHeight; set => SetLayout(ref _maxHeight, value); }

    /// <summary>Room around the widget.</summary>
    public Edges Margin { get => _margin; set => SetLayout(ref _margin, value); }

    /// <summary>Room between the widget's edge and its children.</summary>
    public Edges Padding { get => _padding; set => SetLayout(ref _padding, value); }

    /// <summary>Overrides what the parent does with its children.</summary>
    public Align? AlignX { get => _alignX; set => SetLayout(ref _alignX, value); }

    public Align? AlignY { get => _alignY; set => SetLayout(ref _alignY, value); }

    /// <summary>Share of the room that is left over in a row or column.</summary>
    public float Grow { get => _grow; set => SetLayout(ref _grow, value); }

    /// <summary>The side that it takes in a <see cref="Dock"/>.</summary>
    public Side Side { get => _side; set => SetLayout(ref _side, value); }

    /// <summary>Point in the parent on which the widget's <see cref="Pivot"/> sits, whatever the layout says: for what follows the world.</summary>
    public SKPoint? Pin
    {
        get => _pin;
        set
        {
            if (_pin is null || value is null)
            {
                SetLayout(ref _pin, value);
                return;
            }
            _pin = value;
            Bounds = SKRect.Create(PinnedAt(Bounds.Size), Bounds.Size);
            Moved();
        }
    }

    /// <summary>Takes no part in the parent's order, but lies over it, placed by its own alignment: badges, ribbons, corner buttons.</summary>
    public bool Floats { get => _floats; set => SetLayout(ref _floats, value); }

    /// <summary>Place in the parent, after layout.</summary>
    public SKRect Bounds { get; private set; }

    public SKSize Size => Bounds.Size;

    /// <summary>What the widget asked for, margin included.</summary>
    public SKSize Desired { get; private set; }

    /// <summary>Keeps this part from being mirrored: its sides mean something, like the two gates of a fight.</summary>
    public bool KeepsDirection { get; set; }

    public bool IsMirrored
    {
        get
        {
            if (!UiDirection.IsRightToLeft)
                return false;
            for (Node? node = this; node is Widget widget; node = node.Parent)
            {
                if (widget.KeepsDirection)
                    return false;
            }
            return true;
        }
    }

    /// <summary>Children that take part in the order of the layout.</summary>
    protected IEnumerable<Widget> Shown => Select(floating: false);

    /// <summary>Adds a child; with this, trees read like the screen: <c>new Row { new Label("..."), new Button("...") }</c>.</summary>
    public virtual void Add(Widget child) => AddChild(child);

    IEnumerator<Node> IEnumerable<Node>.GetEnumerator() => Children.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => Children.GetEnumerator();

    /// <summary>Sets a property on which the layout depends.</summary>
    protected void SetLayout<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        InvalidateLayout();
    }

    /// <summary>Has this widget measured and arranged anew before the next picture.</summary>
    public void InvalidateLayout()
    {
        for (Node? node = this; node is Widget widget; node = node.Parent)
            widget._measureStale = widget._arrangeStale = true;
    }

    public void Measure(SKSize available)
    {
        if (!_measureStale && available == _available)
            return;
        _measureStale = false;
        _available = available;
        var room = new SKSize(
            Limit(available.Width - _margin.Horizontal, _width, _minWidth, _maxWidth),
            Limit(available.Height - _margin.Vertical, _height, _minHeight, _maxHeight));
        var content = MeasureContent(new SKSize(
            MathF.Max(0, room.Width - _padding.Horizontal),
            MathF.Max(0, room.Height - _padding.Vertical)));
        Desired = new SKSize(
            Limit(content.Width + _padding.Horizontal, _width, _minWidth, _maxWidth) + _margin.Horizontal,
            Limit(content.Height + _padding.Vertical, _height, _minHeight, _maxHeight) + _margin.Vertical);
    }

    /// <summary>Places the widget in a room of its parent, counted from the side where reading starts.</summary>
    public void Arrange(SKRect room, Align x = Align.Stretch, Align y = Align.Stretch)
    {
        var (left, width) = Fit(room.Left + _margin.Start, room.Width - _margin.Horizontal, _alignX ?? x,
            Desired.Width - _margin.Horizontal, _width, _minWidth, _maxWidth);
        var (top, height) = Fit(room.Top + _margin.Top, room.Height - _margin.Vertical, _alignY ?? y,
            Desired.Height - _margin.Vertical, _height, _minHeight, _maxHeight);
        if (_pin is not null)
            (width, height) = (Desired.Width - _margin.Horizontal, Desired.Height - _margin.Vertical);
        var size = new SKSize(width, height);
        if (Parent is Widget { IsMirrored: true } parent)
            left = parent.Size.Width - left - width;
        var resized = size != Size;
        var bounds = SKRect.Create(_pin is null ? new SKPoint(left, top) : PinnedAt(size), size);
        if (bounds != Bounds)
        {
            Bounds = bounds;
            Moved();
        }
        if (resized)
            Invalidate();
        if (!resized && !_arrangeStale)
            return;
        _arrangeStale = false;
        ArrangeContent(ContentArea);
        foreach (var child in Select(floating: true))
        {
            child.Measure(Size);
            child.Arrange(SKRect.Create(Size), Align.Center, Align.Center);
        }
    }

    private protected SKRect ContentArea
        => new(_padding.Start, _padding.Top, Size.Width - _padding.End, Size.Height - _padding.Bottom);

    /// <summary>The size that the content needs. The base lays all children on top of one another.</summary>
    protected virtual SKSize MeasureContent(SKSize available)
    {
        var size = new SKSize();
        foreach (var child in Shown)
        {
            child.Measure(available);
            size.Width = MathF.Max(size.Width, child.Desired.Width);
            size.Height = MathF.Max(size.Height, child.Desired.Height);
        }
        return size;
    }

    protected virtual void ArrangeContent(SKRect area)
    {
        foreach (var child in Shown)
            child.Arrange(area);
    }

    protected override void ChildrenChanged()
    {
        InvalidateLayout();
        Invalidate();
    }

    protected override void Switched()
    {
        InvalidateLayout();
        Moved();
    }

    protected internal override void ActiveInTreeChanged()
    {
        if (!ActiveInTree)
            UiInput.Forget(this);
    }

    private IEnumerable<Widget> Select(bool floating)
    {
        for (var i = 0; i < Children.Count; i++)
        {
            if (Children[i] is Widget { Active: true, IsDoomed: false } widget && (widget._floats || widget._pin is not null) == floating)
                yield return widget;
        }
    }

    private SKPoint PinnedAt(SKSize size) => new(_pin!.Value.X - size.Width * Pivot.X, _pin.Value.Y - size.Height * Pivot.Y);

    private static float Limit(float value, float exact, float min, float max)
        => float.IsNaN(exact) ? MathF.Max(min, MathF.Min(max, value)) : exact;

    private static (float At, float Length) Fit(float at, float room, Align align, float wanted, float exact, float min, float max)
    {
        var length = MathF.Max(0, align == Align.Stretch ? Limit(room, exact, min, max) : MathF.Min(wanted, MathF.Max(room, min)));
        return align switch
        {
            Align.Start => (at, length),
            Align.End => (at + room - length, length),
            // What is stretched but may not grow that far sits in the middle.
            _ => (at + (room - length) / 2, length),
        };
    }
}
