using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>
/// A long list that has only as many row widgets as fit on the screen. A row that leaves at one end comes back at
/// the other with a new item; those that stay keep their pictures.
/// </summary>
/// <param name="rowHeight">Height of each row.</param>
/// <param name="show">Writes an item into a row, which may have shown another one before.</param>
public sealed class ListView<T, TRow>(float rowHeight, Action<TRow, T> show) : ScrollView where TRow : Widget, new()
{
    private readonly Dictionary<int, TRow> _rows = [];
    private readonly Stack<TRow> _spare = [];
    private IReadOnlyList<T> _items = [];
    private int _columns = 1;

    public IReadOnlyList<T> Items
    {
        get => _items;
        set
        {
            _items = value;
            Refresh();
        }
    }

    /// <summary>The name that a row has while it shows an item, for those who look for it.</summary>
    public Func<T, string>? NameOf { get; init; }

    /// <summary>Rows beside one another.</summary>
    public int Columns { get => _columns; set => SetLayout(ref _columns, Math.Max(1, value)); }

    /// <summary>Shows all items anew, after some of them changed.</summary>
    public void Refresh()
    {
        foreach (var index in _rows.Keys.ToArray())
        {
            if (index < _items.Count)
                show(_rows[index], _items[index]);
            else
                PutAside(index);
        }
        InvalidateLayout();
    }

    public override bool BringIntoView(string name)
    {
        for (int i = 0; i < _items.Count; i++)
        {
            if (NameOf?.Invoke(_items[i]) != name)
                continue;
            GoTo(i);
            return true;
        }
        return false;
    }

    public void GoTo(int index)
    {
        UiRoot.LayOut();
        var top = index / _columns * (rowHeight + Gap);
        GlideToShow(top, top + rowHeight + Padding.Vertical);
    }

    protected override SKSize MeasureContent(SKSize available)
    {
        var lines = (_items.Count + _columns - 1) / _columns;
        ContentLength = MathF.Max(0, lines * (rowHeight + Gap) - Gap) + Padding.Vertical;
        return new SKSize(float.IsFinite(available.Width) ? available.Width : 300, MathF.Min(ContentLength - Padding.Vertical, available.Height));
    }

    private protected override void PlaceContent()
    {
        var area = ContentArea;
        var pitch = rowHeight + Gap;
        var first = Math.Max(0, (int)((ScrollOffset - Padding.Top) / pitch)) * _columns;
        var last = Math.Min(_items.Count, ((int)((ScrollOffset + Size.Height) / pitch) + 1) * _columns);
        foreach (var index in _rows.Keys.Where(i => i < first || i >= last).ToArray())
            PutAside(index);
        var width = (area.Width - Gap * (_columns - 1)) / _columns;
        for (var i = first; i < last; i++)
        {
            var row = _rows.TryGetValue(i, out var shown) ? shown : Take(i);
            var room = SKRect.Create(area.Left + i % _columns * (width + Gap), area.Top + i / _columns * pitch - ScrollOffset, width, rowHeight);
            row.Measure(room.Size);
            row.Arrange(room);
        }
    }

    private TRow Take(int index)
    {
        if (!_spare.TryPop(out var row))
            AddChild(row = new TRow(), 0);
        _rows[index] = row;
        row.Active = true;
        show(row, _items[index]);
        return row;
    }

    private void PutAside(int index)
    {
        _rows.Remove(index, out var row);
        row!.Active = false;
        _spare.Push(row);
    }
}
