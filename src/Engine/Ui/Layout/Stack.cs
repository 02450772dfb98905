using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>Places children one after another along one axis; what is left over goes to those that grow.</summary>
public abstract class Stack : Widget
{
    private float _gap = 8;
    private Align _pack = Align.Start;

    private protected Stack() { }

    /// <summary>Room between two children.</summary>
    public float Gap { get => _gap; set => SetLayout(ref _gap, value); }

    /// <summary>Where the children go together when none of them grows.</summary>
    public Align Pack { get => _pack; set => SetLayout(ref _pack, value); }

    private protected abstract bool IsRow { get; }

    private protected virtual Align CrossAlign => Align.Center;

    protected override SKSize MeasureContent(SKSize available)
    {
        var length = 0f;
        var thickness = 0f;
        var count = 0;
        var weight = 0f;
        foreach (var child in Shown)
        {
            count++;
            weight += child.Grow;
        }
        if (count == 0)
            return default;
        length = _gap * (count - 1);
        foreach (var child in Shown)
        {
            if (child.Grow == 0)
                Include(child, Along(available) - length);
        }
        // Text that wraps needs to know its share before it can say how high it is.
        var rest = MathF.Max(0, Along(available) - length);
        foreach (var child in Shown)
        {
            if (child.Grow > 0)
                Include(child, float.IsFinite(rest) ? rest * child.Grow / weight : rest);
        }
        return IsRow ? new SKSize(length, thickness) : new SKSize(thickness, length);

        void Include(Widget child, float room)
        {
            room = MathF.Max(0, room);
            child.Measure(IsRow ? new SKSize(room, available.Height) : new SKSize(available.Width, room));
            length += Along(child.Desired);
            thickness = MathF.Max(thickness, IsRow ? child.Desired.Height : child.Desired.Width);
        }
    }

    protected override void ArrangeContent(SKRect area)
    {
        var fix = 0f;
        var weight = 0f;
        var count = 0;
        foreach (var child in Shown)
        {
            count++;
            weight += child.Grow;
            if (child.Grow == 0)
                fix += Along(child.Desired);
        }
        var rest = Along(area.Size) - fix - _gap * (count - 1);
        var at = IsRow ? area.Left : area.Top;
        if (weight == 0)
            at += _pack switch { Align.Center => rest / 2, Align.End => rest, _ => 0 };
        foreach (var child in Shown)
        {
            var length = child.Grow > 0 ? MathF.Max(0, rest) * child.Grow / weight : Along(child.Desired);
            if (IsRow)
                child.Arrange(SKRect.Create(at, area.Top, length, area.Height), Align.Stretch, CrossAlign);
            else
                child.Arrange(SKRect.Create(area.Left, at, area.Width, length), CrossAlign, Align.Stretch);
            at += length + _gap;
        }
    }

    private float Along(SKSize size) => IsRow ? size.Width : size.Height;
}

/// <summary>Children side by side, centred on one line.</summary>
public class Row : Stack
{
    public Row() => Gap = 12;

    private protected override bool IsRow => true;
}

/// <summary>Children below one another, as wide as the column.</summary>
public class Column : Stack
{
    private protected override bool IsRow => false;

    private protected override Align CrossAlign => Align.Stretch;
}
