using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>Equal cells in reading order. Without a number of columns, as many as fit beside one another.</summary>
public class Grid : Widget
{
    private int _columns;
    private float _gap = 8;
    private float _cellWidth;
    private float _cellHeight;

    public Grid(int columns = 0) => _columns = columns;

    public float Gap { get => _gap; set => SetLayout(ref _gap, value); }

    /// <summary>0: as wide as the widest child, or as an equal share of the room when the columns are given.</summary>
    public float CellWidth { get => _cellWidth; set => SetLayout(ref _cellWidth, value); }

    /// <summary>0: as high as the highest child.</summary>
    public float CellHeight { get => _cellHeight; set => SetLayout(ref _cellHeight, value); }

    protected override SKSize MeasureContent(SKSize available)
    {
        var count = 0;
        var widest = _cellWidth;
        var highest = _cellHeight;
        var share = _columns > 0 ? (available.Width - _gap * (_columns - 1)) / _columns : available.Width;
        foreach (var child in Shown)
        {
            count++;
            child.Measure(new SKSize(_cellWidth > 0 ? _cellWidth : MathF.Max(0, share), _cellHeight > 0 ? _cellHeight : float.PositiveInfinity));
            if (_cellWidth == 0)
                widest = MathF.Max(widest, child.Desired.Width);
            if (_cellHeight == 0)
                highest = MathF.Max(highest, child.Desired.Height);
        }
        if (count == 0)
            return default;
        var columns = Math.Min(count, ColumnsIn(available.Width, widest));
        var rows = (count + columns - 1) / columns;
        _cell = new SKSize(widest, highest);
        return new SKSize(columns * (widest + _gap) - _gap, rows * (highest + _gap) - _gap);
    }

    protected override void ArrangeContent(SKRect area)
    {
        var columns = ColumnsIn(area.Width, _cell.Width);
        var width = _columns > 0 && _cellWidth == 0 ? (area.Width - _gap * (columns - 1)) / columns : _cell.Width;
        var i = 0;
        foreach (var child in Shown)
        {
            child.Arrange(SKRect.Create(
                area.Left + i % columns * (width + _gap),
                area.Top + i / columns * (_cell.Height + _gap),
                width, _cell.Height));
            i++;
        }
    }

    private SKSize _cell;

    private int ColumnsIn(float width, float cell)
    {
        if (_columns > 0)
            return _columns;
        return float.IsFinite(width) ? Math.Max(1, (int)((width + _gap + 0.01f) / (cell + _gap))) : int.MaxValue;
    }
}
