using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>
/// Text. Where the room is short it shrinks a little, and only then is cut. With <see cref="Wraps"/> it breaks into
/// lines, between words only.
/// </summary>
public class Label : Widget
{
    private const float SmallestScale = 0.7f;

    /// <summary>Two lines read better than one that is smaller.</summary>
    private const float SmallestOfOneLine = 0.8f;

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

    /// <summary>0: as many as there are. More than one without <see cref="Wraps"/>: breaks only where it would be much smaller.</summary>
    public int MaxLines { get => _maxLines; set => SetLayout(ref _maxLines, value); }

    /// <summary>How many letters show; the others already have their room. For text that is being said.</summary>
    public int Revealed { get => _revealed; set => Set(ref _revealed, value); }

    public int LineCount => Natural.LineCount;

    /// <summary>Size of the whole text on lines of any length, whether it shows or not.</summary>
    public SKSize PreferredSize => Natural.Size;

    /// <summary>Whether something of the text is left out where it stands now.</summary>
    public bool IsCut => Fit(ContentArea.Width).IsCut;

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
        if (!BreaksIn(available.Width))
            return new SKSize(MathF.Min(Natural.Size.Width, available.Width), Natural.Size.Height);
        return InLines(available.Width).Size;
    }

    protected override void Paint(SKCanvas canvas)
    {
        var area = ContentArea;
        var layout = Fit(area.Width);
        layout.Paint(canvas, area.Left, area.Top + (area.Height - layout.Size.Height) / 2, _revealed);
    }

    private bool BreaksIn(float width) => (_wraps || _maxLines > 1) && Natural.Size.Width * (_wraps ? 1 : SmallestOfOneLine) > width;

    /// <summary>A word that is longer than a line makes the whole text smaller, as it would be broken anywhere; so does a line too many.</summary>
    private TextLayout InLines(float width)
    {
        float scale = 1;
        if (Natural.Size.Width > width && LongestWord > width)
            scale = MathF.Max(SmallestScale, width / LongestWord * 0.99f);
        var layout = new TextLayout(Spans, width, _align, _maxLines, scale);
        while (layout.IsCut && scale > SmallestScale)
        {
            scale = MathF.Max(SmallestScale, scale - 0.05f);
            layout = new TextLayout(Spans, width, _align, _maxLines, scale);
        }
        return layout;
    }

    private float LongestWord => _longestWord ??= Spans
        .SelectMany(static span => span.Text.Split((char[])[' ', '\n', '-', '\u2013'], StringSplitOptions.RemoveEmptyEntries)
            .OrderByDescending(static word => word.Length).Take(3)
            .Select(word => new TextLayout(word, span.Look).Size.Width))
        .DefaultIfEmpty().Max();

    private TextLayout Fit(float width)
    {
        if (_wraps || BreaksIn(width))
            return InLines(width);
        var needed = Natural.Size.Width;
        var lines = Math.Max(1, LineCount);
        return needed <= width + 0.5f
            ? new TextLayout(Spans, MathF.Max(width, needed), _align)
            : new TextLayout(Spans, width, _align, lines, MathF.Max(SmallestScale, width / needed * 0.99f));
    }
}
