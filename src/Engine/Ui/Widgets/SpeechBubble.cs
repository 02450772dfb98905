using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>
/// Someone says something: picture, name and a text that appears letter by letter. A click shows all of it, the next
/// goes on. Small it has a face in a circle, large a figure that stands at the lower edge.
/// </summary>
public sealed class SpeechBubble : Widget
{
    public const float LettersPerSecond = 50;

    private const float Circle = 74;

    private readonly TalkingPicture _speaker;
    private readonly Label _name;
    private readonly Label _title = new("", Theme.Small with { Size = 13 }) { AlignY = Align.End, Margin = (0, 0, 0, 2) };
    private readonly RichLabel _text = new("");
    private readonly NextMark _more = new() { Floats = true, Active = false, AlignX = Align.End, AlignY = Align.End, Margin = (0, 0, 12, 8) };
    private bool _isLarge;

    public SpeechBubble(TalkingPicture speaker, string text, string name, SKColor nameColor)
    {
        Solid = true;
        _speaker = speaker;
        _speaker.Floats = true;
        (_speaker.AlignX, _speaker.AlignY) = (Align.Start, Align.End);
        _name = new Label(name, Theme.Heading with { Color = nameColor });
        Add(new Column { Gap = 0, AlignY = Align.Center, Children = { new Row { Gap = 8, Children = { _name, _title } }, _text } });
        Add(_speaker);
        Add(_more);
        IsLarge = false;
        Say(text);
    }

    public bool IsLarge
    {
        get => _isLarge;
        init
        {
            _isLarge = value;
            Width = value ? _speaker.Width + 416 : 412;
            MinHeight = value ? 108 : 76;
            // At the right there is room for the mark that more is to come.
            Padding = value ? (SheetStart + 26, 14, 40, 16) : (SheetStart + 16, 8, 34, 10);
            if (value)
                FootDepth = 50;
            else
                _speaker.Margin = (-4, 0, 0, -4);
            _name.FontSize = value ? 20 : 14.5f;
            _text.Look = Theme.Body with { Size = value ? 18 : 15 };
        }
    }

    /// <summary>How far below the text a large speaker ends: at the screen's lower edge, wherever the text stands.</summary>
    public float FootDepth { set => _speaker.Margin = (0, 0, 0, -value); }

    /// <summary>What the speaker is known for.</summary>
    public string Title { get => _title.Text; init => _title.Text = value; }

    /// <summary>Called by a click once the whole text stands.</summary>
    public Action? Next { get; set; }

    public bool IsTyping { get; private set; }

    protected internal override bool TakesPress => true;

    protected override bool IsPainted => true;

    protected override float Bleed => 16;

    private float SheetStart => _isLarge ? _speaker.Width * 0.92f : Circle + 20;

    public void Say(string text)
    {
        _text.Text = text;
        _more.Active = false;
        _speaker.IsTalking = IsTyping = true;
        var letters = _text.PlainText.Length;
        var shown = 0f;
        _text.Revealed = 0;
        Motion.Run(this, seconds =>
        {
            // A click may have shown the rest since.
            if (!IsTyping)
                return false;
            shown += seconds * LettersPerSecond;
            _text.Revealed = (int)shown;
            if (shown >= letters)
                ShowAll();
            return IsTyping;
        }, "speech");
    }

    public void ShowAll()
    {
        _speaker.IsTalking = IsTyping = false;
        _text.Revealed = int.MaxValue;
        _more.Active = Next is not null;
    }

    public override void Click()
    {
        UiRoot.Sound?.Invoke("defaultclick");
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
        var sheet = new SKRect(SheetStart, 0, width, height);
        canvas.Shadow(sheet, 16, 7, 120, 5);
        using var tail = Art.Shape((sheet.Left + 4, height - 34), (sheet.Left - 15, height - 14), (sheet.Left + 12, height - 16));
        using var line = Art.Pen(Theme.Rgb(0x4A2818), 5);
        using var light = new SKPaint { Color = Theme.Rgb(0xFFF1D8), IsAntialias = true };
        canvas.DrawPath(tail, line);
        canvas.Fill(sheet.Grow(2.5f), 18, Theme.Rgb(0x4A2818));
        canvas.DrawPath(tail, light);
        canvas.Fill(sheet, 16, Theme.White, Theme.Rgb(0xFFF3DC));
        if (!_isLarge)
        {
            var circle = SKRect.Create(2, height - Circle - 2, Circle, Circle);
            canvas.Shadow(circle, Circle / 2, 5, 110, 4);
            canvas.Fill(circle.Grow(3), Circle / 2 + 3, Theme.Rgb(0x4A2818));
            canvas.Fill(circle, Circle / 2, Theme.Rgb(0x9CE0F4), Theme.Rgb(0x4FA6DC));
        }
        canvas.Restore();
    }
}
