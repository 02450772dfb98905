using System.Text.RegularExpressions;
using SkiaSharp;
using Topten.RichTextKit;

namespace Velmor.Engine.Ui;

/// <summary>
/// Text brought into lines: letters joined, mixed directions in order. Positions count UTF-16 characters. The only
/// class that knows the text library; it paints by itself, as outlines need more than the library offers.
/// </summary>
public sealed partial class TextLayout
{
    private sealed class Mapper : FontMapper
    {
        public static readonly Mapper Instance = new();

        public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) => Fonts.Get(style.FontFamily);
    }

    private sealed class LookStyle : Style
    {
        public LookStyle(TextLook look, float scale)
        {
            Look = look;
            FontFamily = look.Font;
            FontSize = look.Size * scale;
            LineHeight = 0.92f;
        }

        public TextLook Look { get; }
    }

    private readonly TextBlock _block;
    private readonly string _text;

    public TextLayout(IReadOnlyList<TextSpan> spans, float maxWidth = float.PositiveInfinity, Align align = Align.Start, int maxLines = 0, float scale = 1)
    {
        _block = new TextBlock
        {
            FontMapper = Mapper.Instance,
            // A foreign sentence keeps its own order in a game that is read from left to right.
            BaseDirection = UiDirection.IsRightToLeft ? TextDirection.RTL : TextDirection.Auto,
            MaxWidth = float.IsFinite(maxWidth) ? maxWidth : null,
            MaxLines = maxLines > 0 ? maxLines : null,
            Alignment = (align, UiDirection.IsRightToLeft) switch
            {
                (Align.Center, _) => TextAlignment.Center,
                (Align.End, false) or (not Align.End, true) => TextAlignment.Right,
                _ => TextAlignment.Left,
            },
        };
        foreach (var span in spans)
            _block.AddText(UiDirection.IsRightToLeft ? GroupsOfDigits().Replace(span.Text, "\u00A0") : span.Text, new LookStyle(span.Look, scale));
        _text = string.Concat(spans.Select(s => s.Text));
    }

    public TextLayout(string text, TextLook look, float maxWidth = float.PositiveInfinity, Align align = Align.Start, int maxLines = 0, float scale = 1)
        : this([new TextSpan(text, look)], maxWidth, align, maxLines, scale) { }

    public SKSize Size => new(MathF.Ceiling(_block.MeasuredWidth), _block.MeasuredHeight);

    public int LineCount => _block.LineCount;

    /// <summary>Whether something was left out for want of room.</summary>
    public bool IsCut => _block.MeasuredLength < _block.Length;

    /// <param name="canvas">Is left as it was.</param>
    /// <param name="x">Left edge of the whole text.</param>
    /// <param name="y">Upper edge.</param>
    /// <param name="characters">How many are painted; the others keep their places.</param>
    public void Paint(SKCanvas canvas, float x, float y, int characters = int.MaxValue)
    {
        var end = characters >= _text.Length ? int.MaxValue : CodePoints(characters);
        canvas.Save();
        canvas.Translate(x, y);
        using var paint = new SKPaint { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round };
        var runs = _block.Lines.SelectMany(l => l.Runs).Where(r => r.Glyphs.Length > 0 && r.RunKind != FontRunKind.TrailingWhitespace)
            .Select(r => (Run: r, ((LookStyle)r.Style).Look, Blob: Blob(r, end))).ToArray();
        // All outlines come first, so that none covers the letter beside it; a second, lower one gives the text weight.
        foreach (var (run, look, blob) in runs)
        {
            if (!look.IsOutlined || blob is null)
                continue;
            var size = run.Style.FontSize;
            paint.Style = SKPaintStyle.Stroke;
            paint.StrokeWidth = size * look.OutlineWidth;
            paint.Color = look.Outline;
            canvas.DrawText(blob, 0, size * 0.07f, paint);
            canvas.DrawText(blob, 0, 0, paint);
        }
        foreach (var (run, look, blob) in runs)
        {
            if (blob is null)
                continue;
            // A thin stroke in the text's own colour rounds a sober typeface.
            paint.Style = look.IsOutlined ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
            paint.StrokeWidth = run.Style.FontSize * 0.025f;
            paint.Color = look.Color;
            canvas.DrawText(blob, 0, 0, paint);
            blob.Dispose();
        }
        canvas.Restore();
    }

    /// <summary>Upright line before the character at this index.</summary>
    public SKRect CaretAt(int index)
        => _block.GetCaretInfo(new CaretPosition(_block.CaretIndicies.Count == 0 ? 0 : CodePoints(index))).CaretRectangle;

    public int IndexAt(SKPoint point)
    {
        var codePoint = _block.HitTest(point.X, point.Y).ClosestCodePointIndex;
        return Characters(Math.Max(0, codePoint));
    }

    /// <summary>What a marked stretch covers; in mixed directions that can be several pieces.</summary>
    public IEnumerable<SKRect> Marked(int start, int end)
    {
        (start, end) = (CodePoints(start), CodePoints(end));
        foreach (var run in _block.FontRuns)
        {
            var (from, to) = (Math.Max(start, run.Start), Math.Min(end, run.End));
            if (from >= to)
                continue;
            var (a, b) = (run.GetXCoordOfCodePointIndex(from), run.GetXCoordOfCodePointIndex(to));
            yield return new SKRect(MathF.Min(a, b), run.Line.YCoord, MathF.Max(a, b), run.Line.YCoord + run.Line.Height);
        }
    }

    /// <summary>"4 500" is one number; with a plain space its parts would change places.</summary>
    [GeneratedRegex(@"(?<=\d) (?=\d{3}(?!\d))")]
    private static partial Regex GroupsOfDigits();

    private int CodePoints(int characters)
    {
        var count = 0;
        for (var i = 0; i < characters && i < _text.Length; i++)
        {
            if (!char.IsLowSurrogate(_text[i]))
                count++;
        }
        return count;
    }

    private int Characters(int codePoints)
    {
        var i = 0;
        for (; i < _text.Length && codePoints > 0; codePoints--)
            i += char.IsHighSurrogate(_text[i]) && i + 1 < _text.Length ? 2 : 1;
        return i;
    }

    private static SKTextBlob? Blob(FontRun run, int end)
    {
        var glyphs = run.Glyphs.AsSpan();
        var positions = run.GlyphPositions.AsSpan();
        if (run.End > end)
        {
            var clusters = run.Clusters;
            var shown = Enumerable.Range(0, clusters.Length).Where(i => clusters[i] < end).ToArray();
            if (shown.Length == 0)
                return null;
            glyphs = shown.Select(i => run.Glyphs[i]).ToArray();
            positions = shown.Select(i => run.GlyphPositions[i]).ToArray();
        }
        using var font = new SKFont(run.Typeface, run.Style.FontSize)
        {
            Subpixel = true,
            Edging = SKFontEdging.Antialias,
            Hinting = SKFontHinting.None,
        };
        using var builder = new SKTextBlobBuilder();
        builder.AddPositionedRun(glyphs, font, positions);
        return builder.Build();
    }
}
