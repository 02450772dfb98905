using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>A bar from 0 to 1 with a text on it; larger changes glide.</summary>
public sealed class ProgressBar : Widget
{
    /// <summary>Of a letter's height, with its share of the spaces between groups.</summary>
    private const float DigitWidth = 0.55f;

    private readonly Label _label = new("", new TextLook(13, Theme.White, Theme.Shade)) { TextAlign = Align.Center, AlignY = Align.Center };
    private float _value;
    private float _shown;
    private SKColor _color;
    private Motion? _glide;
    private int _parts;

    public ProgressBar(float value = 0, SKColor? color = null)
    {
        _value = _shown = Math.Clamp(value, 0, 1);
        _color = color ?? Theme.Rgb(0x7CC242);
        IsFlat = true;
        (Height, MinWidth) = (18, 40);
        Margin = 2;
        Add(_label);
    }

    public float Value
    {
        get => _value;
        set
        {
            value = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
            if (value == _value)
                return;
            _value = value;
            // A value that changes with each frame must not begin its way anew each time.
            if (!ActiveInTree)
                Show(value);
            else if (_glide is null or { IsDone: true })
                _glide = Motion.Run(this, Glide);
        }
    }

    public string Text { get => _label.Text; set => _label.Text = value; }

    public SKColor Color { get => _color; set => Set(ref _color, value); }

    /// <summary>Number of equal parts that thin lines show, for what is counted in steps.</summary>
    public int Parts { get => _parts; set => Set(ref _parts, value); }

    protected override bool IsPainted => true;

    protected override float Bleed => 5;

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        float size = Size.Height * 0.72f, room = Size.Width - Padding.Horizontal;
        _label.FontSize = MathF.Min(size, room / (DigitWidth * Math.Max(1, _label.Text.Length)));
        canvas.Bar(area, _shown, _color, IsMirrored);
        using var line = Art.Pen(Theme.Shade.WithAlpha(150), 1.5f);
        for (var i = 1; i < _parts; i++)
            canvas.DrawLine(area.Width * i / _parts, 2, area.Width * i / _parts, area.Height - 2, line);
    }

    private bool Glide(float seconds)
    {
        var way = _value - _shown;
        var isThere = MathF.Abs(way) < 0.005f || !ActiveInTree;
        Show(isThere ? _value : _shown + way * MathF.Min(1, seconds * 12));
        return !isThere;
    }

    private void Show(float value)
    {
        _shown = value;
        Invalidate();
    }
}
