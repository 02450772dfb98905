/*
 * Paints a square tile in a given colour, with the picture centred on it and a count floating in
 * the lower corner. Both are child widgets sized once by the constructor; colour and selection are
 * the tile's own state and take effect in Paint. It reacts to pointer and press only when Clicked
 * is set.
 */
using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>A thing's picture on a coloured tile, with how many there are.</summary>
public sealed class ItemTile : Widget
{
    private readonly Icon _icon;
    private readonly Label _count = new("", Theme.Bright) { Floats = true, AlignX = Align.End, AlignY = Align.End, Margin = (0, 0, 4, -2) };
    private SKColor _color;
    private bool _selected;

    public ItemTile(string icon, SKColor? color = null, float size = 70)
    {
        _color = color ?? Theme.Rgb(0x6E9CD8);
        IsFlat = true;
        Width = Height = size;
        _icon = new Icon(icon, size * 0.98f) { AlignX = Align.Center, AlignY = Align.Center };
        // The default size of 70 gives 14.7; tiles smaller than about 69 stay at 14.5.
        _count.FontSize = MathF.Max(14.5f, size * 0.21f);
        Add(_icon);
        Add(_count);
    }

    public string Icon { get => _icon.Key; set => _icon.Key = value; }

    public SKColor Color { get => _color; set => Set(ref _color, value); }

    /// <summary>Text on the lower corner, such as "x14" or "3/5".</summary>
    public string Count { get => _count.Text; set => _count.Text = value; }

    public bool IsSelected { get => _selected; set => Set(ref _selected, value); }

    protected override bool IsPainted => true;

    protected override float Bleed => 9;

    /// <summary>One that can be pressed comes a little closer.</summary>
    protected override void StateChanged() => Zoom = Clicked is null ? 1 : IsPressed ? 0.95f : IsHovered ? 1.05f : 1;

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        var radius = Size.Width * 0.16f;
        // The mark of selection replaces the dark edge; either goes first, so that the tile's face
        // covers its middle.
        if (_selected)
            canvas.Chosen(area, radius);
        else
            canvas.Fill(area.Grow(2), radius + 2, _color.Darker(0.5f));
        canvas.FillRound(area, radius, _color.Lighter(0.8f), _color);
        // Drawn 1.5 inside the edge with a radius smaller by as much, which keeps the line
        // parallel to the corners.
        canvas.Outline(area.Grow(-1.5f), radius - 1.5f, Theme.White.WithAlpha(90), 1.4f);
    }
}
