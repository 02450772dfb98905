using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>Someone says something: face, name and a text that appears letter by letter. A click shows all of it, the next goes on.</summary>
public sealed class SpeechBubble : Widget
{
    private const float LettersPerSecond = 55;
    private const float Face = 74;

    private readonly Icon _face;
    private readonly Label _name;
    private readonly RichLabel _text = new("", Theme.Body with { Size = 15 });

    public SpeechBubble(string face, string name, string text)
    {
        Solid = true;
        Width = 400;
        MinHeight = 76;
        Padding = (Face + 36, 8, 18, 10);
        _face = new Icon(face, Face * 1.15f) { Floats = true, AlignX = Align.Start, AlignY = Align.End, Margin = (-1, 0, 0, -4) };
        _name = new Label(name, Theme.Heading with { Size = 14.5f, Color = Theme.Rgb(0xC8552E) });
        Add(new Column { Gap = 0, Children = { _name, _text } });
        Add(_face);
        Say(text);
    }

    /// <summary>Called by a click once the whole text stands.</summary>
    public Action? Next { get; set; }

    public bool IsTyping { get; private set; }

    protected internal override bool TakesPress => true;

    protected override bool IsPainted => true;

    protected override float Bleed => 16;

    public void Say(string text, string? name = null, string? face = null)
    {
        _name.Text = name ?? _name.Text;
        _face.Key = face ?? _face.Key;
        _text.Text = text;
        IsTyping = true;
        var letters = _text.PlainText.Length;
        var shown = 0f;
        _text.Revealed = 0;
        Motion.Run(this, seconds =>
        {
            shown += seconds * LettersPerSecond;
            _text.Revealed = (int)shown;
            if (shown >= letters)
                ShowAll();
            return IsTyping;
        }, "speech");
    }

    public void ShowAll()
    {
        IsTyping = false;
        _text.Revealed = int.MaxValue;
    }

    public override void Click()
    {
        if (IsTyping)
        {
            ShowAll();
            return;
        }
        base.Click();
        Next?.Invoke();
    }

    protected override void Paint(SKCanvas canvas)
    {
        var (width, height) = (Size.Width, Size.Height);
        canvas.Save();
        if (IsMirrored)
            canvas.Scale(-1, 1, width / 2, 0);
        var sheet = new SKRect(Face + 20, 0, width, height);
        canvas.Shadow(sheet, 16, 7, 120, 5);
        using var tail = Art.Shape((sheet.Left + 4, height - 34), (sheet.Left - 15, height - 14), (sheet.Left + 12, height - 16));
        using var line = Art.Pen(Theme.Rgb(0x4A2818), 5);
        using var light = new SKPaint { Color = Theme.Rgb(0xFFF1D8), IsAntialias = true };
        canvas.DrawPath(tail, line);
        canvas.Fill(sheet.Grow(2.5f), 18, Theme.Rgb(0x4A2818));
        canvas.DrawPath(tail, light);
        canvas.Fill(sheet, 16, Theme.White, Theme.Rgb(0xFFF3DC));
        var circle = SKRect.Create(2, height - Face - 2, Face, Face);
        canvas.Shadow(circle, Face / 2, 5, 110, 4);
        canvas.Fill(circle.Grow(3), Face / 2 + 3, Theme.Rgb(0x4A2818));
        canvas.Fill(circle, Face / 2, Theme.Rgb(0x9CE0F4), Theme.Rgb(0x4FA6DC));
        canvas.Restore();
    }
}
