using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>Text. One line shrinks a little where it must and is then cut; with <see cref="Wraps"/> it breaks into lines, between words only.</summary>
public class Label : Widget
{
    private const float SmallestScale = 0.7f;

    private TextLook _look;
    private string _text;
    private Align _align = Align.Start;
    private bool _wraps;
    private int _maxLines;
    private TextLayout? _natural;
    private float? _longestWord;
    private int _revealed = int.MaxValue;

    public Label(string text = "", TextLook? look = null)
    {
        _text = text;
        _look = look ?? Theme.Body;
    }

    public string Text
    {
        get => _text;
        set
        {
            value ??= "";
            if (value != _text)
                ChangeText(() => _text = value);
        }
    }

    public TextLook Look { get => _look; set => ChangeText(() => _look = value); }

    public SKColor Color { get => _look.Color; set => Look = _look with { Color = value }; }

    public float FontSize { get => _look.Size; set => Look = _look with { Size = value }; }

    public Align TextAlign { get => _align; set => Set(ref _align, value); }

    public bool Wraps { get => _wraps; set => SetLayout(ref _wraps, value); }

    /// <summary>0: as many as there are.</summary>
    public int MaxLines { get => _maxLines; set => SetLayout(ref _maxLines, value); }

    /// <summary>How many letters show; the others already have their room. For text that is being said.</summary>
    public int Revealed { get => _revealed; set => Set(ref _revealed, value); }

    public int LineCount => Natural.LineCount;

    /// <summary>Size of the whole text on lines of any length, whether it shows or not.</summary>
    public SKSize PreferredSize => Natural.Size;

    protected virtual IReadOnlyList<TextSpan> Spans => [new TextSpan(_text, _look)];

    protected override bool IsPainted => _text.Length > 0;

    protected override float Bleed => Spans.Max(s => s.Look.Size) * 0.25f + 2;

    private TextLayout Natural => _natural ??= new TextLayout(Spans);

    protected void ChangeText(Action change)
    {
        var before = _wraps ? default : Natural.Size;
        change();
        _natural = null;
        _longestWord = null;
        Invalidate();
        // Most counters change their digits, not their length.
        if (_wraps || Natural.Size != before)
            InvalidateLayout();
    }

    protected override SKSize MeasureContent(SKSize available)
    {
        if (!_wraps || Natural.Size.Width <= available.Width)
            return new SKSize(MathF.Min(Natural.Size.Width, available.Width), Natural.Size.Height);
        return InLines(available.Width).Size;
    }

    protected override void Paint(SKCanvas canvas)
    {
        var area = ContentArea;
        var layout = Fit(area.Width);
        layout.Paint(canvas, area.Left, area.Top + (area.Height - layout.Size.Height) / 2, _revealed);
    }

    /// <summary>A word that is longer than a line makes the whole text smaller, as it would be broken anywhere.</summary>
    private TextLayout InLines(float width)
    {
        float scale = 1;
        if (Natural.Size.Width > width && LongestWord > width)
            scale = MathF.Max(SmallestScale, width / LongestWord * 0.99f);
        return new TextLayout(Spans, width, _align, _maxLines, scale);
    }

    private float LongestWord => _longestWord ??= Spans
        .SelectMany(static span => span.Text.Split((char[])[' ', '\n', '-', '\u2013'], StringSplitOptions.RemoveEmptyEntries).OrderByDescending(static word => word.Length).Take(3)
            .Select(word => new TextLayout(word, span.Look).Size.Width))
        .DefaultIfEmpty().Max();

    private TextLayout Fit(float width)
    {
        if (_wraps)
            return InLines(width);
        var needed = Natural.Size.Width;
        var lines = Math.Max(1, LineCount);
        return needed <= width + 0.5f
            ? new TextLayout(Spans, MathF.Max(width, needed), _align)
            : new TextLayout(Spans, width, _align, lines, MathF.Max(SmallestScale, width / needed * 0.99f));
    }
}
