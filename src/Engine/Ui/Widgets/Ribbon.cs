using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>A title on a folded band.</summary>
public sealed class Ribbon : Widget
{
    private readonly Label _label;
    private SKColor _color;

    public Ribbon(string text, SKColor? color = null)
    {
        _color = color ?? Theme.Rgb(0xE2523A);
        _label = new Label(text) { TextAlign = Align.Center, AlignY = Align.Center };
        IsFlat = true;
        Height = 48;
        MinWidth = 190;
        Padding = (26, 0, 26, 2);
        Add(_label);
        Color = _color;
    }

    public string Text { get => _label.Text; set => _label.Text = value; }

    public SKColor Color
    {
        get => _color;
        set
        {
            _color = value;
            _label.Look = Theme.Large with { Outline = value.Darker(0.3f) };
            Invalidate();
        }
    }

    protected override bool IsPainted => true;

    protected override float Bleed => 42;

    protected override void Paint(SKCanvas canvas) => canvas.Ribbon(SKRect.Create(Size), _color);
}
