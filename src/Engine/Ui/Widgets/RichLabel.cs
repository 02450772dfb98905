using System.Globalization;
using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>
/// Text with marks: <c>&lt;color=red&gt;</c> or <c>&lt;color=#FF8800&gt;</c>, <c>&lt;size=20&gt;</c>, <c>&lt;b&gt;</c>, each
/// closed by its name with a slash. What is no such mark is text.
/// </summary>
public sealed class RichLabel : Label
{
    public RichLabel(string text = "", TextLook? look = null) : base(text, look) => Wraps = true;

    protected override IReadOnlyList<TextSpan> Spans => Parse(Text, Look);

    /// <summary>The text without its marks.</summary>
    public string PlainText => string.Concat(Spans.Select(s => s.Text));

    /// <summary>Words of somebody else, who cannot set marks: all of it is text.</summary>
    public static string Plain(string text) => text.Replace("<", "<\u2060");

    internal static IReadOnlyList<TextSpan> Parse(string text, TextLook look)
    {
        var spans = new List<TextSpan>();
        var open = new Stack<(string Name, TextLook Before)>();
        var start = 0;
        for (var i = text.IndexOf('<'); i >= 0; i = text.IndexOf('<', i))
        {
            var end = text.IndexOf('>', i);
            if (end < 0)
                break;
            var mark = text[(i + 1)..end].Trim();
            var closes = mark.StartsWith('/') && open.TryPeek(out var top) && mark[1..].Equals(top.Name, StringComparison.OrdinalIgnoreCase);
            var next = closes ? open.Peek().Before : Apply(mark, look);
            if (next is null)
            {
                i++;
                continue;
            }
            Cut(i);
            if (closes)
                open.Pop();
            else
                open.Push((mark.Split('=')[0].Trim(), look));
            look = next;
            start = i = end + 1;
        }
        Cut(text.Length);
        return spans.Count > 0 ? spans : [new TextSpan("", look)];

        void Cut(int end)
        {
            if (end > start)
                spans.Add(new TextSpan(text[start..end], look));
        }
    }

    private static TextLook? Apply(string mark, TextLook look)
    {
        var parts = mark.Split('=', 2);
        var value = parts.Length > 1 ? parts[1].Trim().Trim('"', '\'') : "";
        return parts[0].Trim().ToLowerInvariant() switch
        {
            "b" => look with { Font = Fonts.Title },
            "i" => look,
            "color" when ColorOf(value) is { } color => look with { Color = color },
            "size" when float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out var size) && size is > 0 and < 200
                => look with { Size = size },
            _ => null,
        };
    }

    // Most marked words stand in speech bubbles, where the buttons' colours would be paler than the words around them.
    private static SKColor? ColorOf(string value) => value.ToLowerInvariant() switch
    {
        "red" => Theme.Rgb(0xC8281E),
        "green" => Theme.Rgb(0x2C7A1C),
        "blue" => Theme.Rgb(0x2268C4),
        "yellow" => Theme.Gold,
        "orange" => Theme.Orange,
        "purple" or "magenta" => Theme.Rgb(0x8A3CB4),
        "white" => Theme.White,
        "black" => Theme.Shade,
        "grey" or "gray" => Theme.Rgb(0x8A8490),
        "brown" => Theme.Brown,
        // Stored texts write the opacity last.
        _ when value.Length == 9 && SKColor.TryParse($"#{value[7..]}{value[1..7]}", out var color) => color,
        _ when SKColor.TryParse(value, out var color) => color,
        _ => null,
    };
}
