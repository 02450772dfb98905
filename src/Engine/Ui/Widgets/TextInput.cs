/*
 * Holds the text with a caret and an anchor, between which lies what is marked. Keys, entered
 * text, pasting and the Text setter all change it through Replace, which filters, cuts, moves the
 * caret and then calls Changed. Moves of the caret end in Move, which repaints and, with focus,
 * restarts the blinking and tells the window where the caret is. Text still being composed stays
 * apart from _text and is only inserted when LayOut builds a layout. Origin scrolls that layout so
 * that the caret can be seen, and serves painting, pressing and the window alike.
 */
using System.Globalization;
using SkiaSharp;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Ui;

/// <summary>A field to type in, of one line or several.</summary>
public sealed class TextInput : Widget
{
    private const float Inset = 12;

    /// <summary>Has the height of a line, but no letter.</summary>
    private const string EmptyLine = "\u200B";

    private static readonly TextLook s_look = Theme.Body with { Size = 16 };
    /// <summary>
    /// Stands in where there is no window or its clipboard gives null; shared by all fields.
    /// </summary>
    private static string s_clipboard = "";

    private string _text = "";
    /// <summary>
    /// An index into _text in UTF-16 units, as is the anchor. It may stand before or after the
    /// anchor, so a range needs Min and Max; when both are equal nothing is marked.
    /// </summary>
    private int _caret;
    private int _anchor;
    /// <summary>
    /// Not yet part of _text: neither Text nor Changed shows it before TextEntered brings the
    /// finished text.
    /// </summary>
    private string _composing = "";
    /// <summary>
    /// Counted from the start of the composed text, and without meaning while that is empty.
    /// </summary>
    private int _composingCaret;
    /// <summary>
    /// Kept from one layout to the next, so the text moves only when the caret would leave the
    /// field.
    /// </summary>
    private SKPoint _scroll;
    private bool _caretShows;
    private double _lastPress;

    public TextInput(string hint = "")
    {
        Hint = hint;
        Solid = true;
        (Height, MinWidth) = (44, 160);
    }

    /// <summary>Stands in the empty field.</summary>
    public string Hint { get; }

    /// <summary>0: no limit.</summary>
    public int MaxLength { get; init; }

    /// <summary>Breaks lines, and Enter begins a new one; set a greater height with it.</summary>
    public bool IsMultiline { get; init; }

    /// <summary>Characters that may be typed; all when there is no rule.</summary>
    public Func<char, bool>? Allows { get; init; }

    public Action<string>? Changed { get; set; }

    /// <summary>Enter was pressed in a field of one line.</summary>
    public Action<string>? Submitted { get; set; }

    public string Text
    {
        get => _text;
        // Marks the whole old text and replaces it, so a value set by code meets the same filter
        // and limit as typing and calls Changed if it differs. In an initializer, MaxLength,
        // Allows and IsMultiline must therefore stand before Text.
        set
        {
            (_caret, _anchor) = (0, _text.Length);
            Replace(value ?? "");
        }
    }

    public string SelectedText => _text[Math.Min(_caret, _anchor)..Math.Max(_caret, _anchor)];

    protected internal override bool TakesPress => true;

    protected internal override bool TakesFocus => true;

    protected override bool IsPainted => true;

    protected override float Bleed => 6;

    public void SelectAll() => Move(_text.Length, 0);

    protected internal override void FocusChanged()
    {
        // An unfinished composition is dropped, not taken into the text, whether focus comes or
        // goes.
        _composing = "";
        if (IsFocused)
        {
            ShowCaret();
            TellWindow();
        }
        else
        {
            Motion.Stop(this, "caret");
            UiRoot.Window?.StopTextInput();
        }
        Invalidate();
    }

    protected override void StateChanged() => Invalidate();

    protected internal override void PressedAt(SKPoint point)
    {
        var index = IndexAt(point);
        // Only the time between two presses counts, not where they fall.
        var isDouble = Time.RealNow - _lastPress < 0.35;
        _lastPress = Time.RealNow;
        if (isDouble)
            SelectAll();
        else
            Move(index, index);
    }

    protected internal override bool BeginDrag(SKPoint start, SKPoint movement) => true;

    /// <summary>
    /// The anchor stays where the press put it, so dragging marks from there to the pointer.
    /// </summary>
    protected internal override void DragTo(SKPoint point) => Move(IndexAt(point), _anchor);

    protected internal override void TextEntered(string text)
    {
        // Cleared first, because Replace leads to a new layout, which would otherwise show the
        // composition beside the finished text.
        _composing = "";
        Replace(text);
    }

    protected internal override void Composing(string text, int caret)
    {
        // The first composed letter takes the place of what is marked, as a typed one would; later
        // ones find nothing marked.
        if (_composing.Length == 0 && text.Length > 0 && _caret != _anchor)
            Replace("");
        (_composing, _composingCaret) = (text, Math.Clamp(caret, 0, text.Length));
        Invalidate();
    }

    /// <summary>
    /// Returns whether the key is used up here. During a composition that holds for every key but
    /// Escape.
    /// </summary>
    protected internal override bool KeyPressed(in InputEvent input)
    {
        // What is being composed belongs to the system until it is finished.
        if (_composing.Length > 0)
            return input.Key != Key.Escape;
        var marks = input.Modifiers.HasFlag(KeyModifiers.Shift);
        // Comes before the switch, so that with Control or Command the arrows and Backspace work
        // on words.
        if ((input.Modifiers & (KeyModifiers.Control | KeyModifiers.Command)) != 0)
            return Shortcut(input.Key, marks);
        var forward = IsMirrored ? Key.Left : Key.Right;
        switch (input.Key)
        {
            // Without Shift an arrow first gives up the marking and goes to its end on that side:
            // with 2 to 5 marked, forward leads to 5 and back to 2.
            case Key.Left or Key.Right when _caret != _anchor && !marks:
                Go(input.Key == forward ? Math.Max(_caret, _anchor) : Math.Min(_caret, _anchor), false);
                return true;
            case Key.Left or Key.Right:
                Go(input.Key == forward ? After(_caret) : Before(_caret), marks);
                return true;
            case Key.Home:
                Go(0, marks);
                return true;
            case Key.End:
                Go(_text.Length, marks);
                return true;
            case Key.Up or Key.Down when IsMultiline:
                var at = LayOut().CaretAt(_caret);
                Go(LayOut().IndexAt(new SKPoint(at.Left, input.Key == Key.Up ? at.Top - 4 : at.Bottom + 4)), marks);
                return true;
            // With nothing marked, the neighbouring character is marked and then removed like any
            // marking. At the very start or end the range stays empty, and Changed is not called.
            case Key.Backspace or Key.Delete:
                if (_caret == _anchor)
                    _anchor = input.Key == Key.Backspace ? Before(_caret) : After(_caret);
                Replace("");
                return true;
            // A held key submits only once, but its repeats are still used up.
            case Key.Enter or Key.KeypadEnter:
                if (IsMultiline)
                    Replace("\n");
                else if (!input.Repeat)
                    Submitted?.Invoke(_text);
                return true;
            // Left to others, so that the field does not hold on to them.
            case Key.Tab or Key.Escape:
                return false;
            default:
                // Letters arrive as text; as keys they must not set off the game's shortcuts.
                return !IsSpecial(input.Key);
        }
    }

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        canvas.Fill(area.Grow(IsFocused ? 3.5f : 2), 13, IsFocused ? Theme.Orange : Theme.Rgb(0xA8733E));
        canvas.Fill(area, 11, Theme.Rgb(0xFFFAEC), Theme.White);
        // Keeps scrolled text off the rim; the 3 units beyond the inset leave room for the caret's
        // line at either end.
        canvas.ClipRect(new SKRect(Inset - 3, 4, Size.Width - Inset + 3, Size.Height - 4));
        var layout = LayOut();
        var origin = Origin(layout);
        if (_text.Length + _composing.Length == 0)
            new TextLayout(Hint, s_look with { Color = Theme.SoftBrown.WithAlpha(150) }, RoomWidth).Paint(canvas, origin.X, origin.Y);
        using var mark = new SKPaint { Color = Theme.Gold.WithAlpha(140) };
        foreach (var piece in layout.Marked(Math.Min(_caret, _anchor), Math.Max(_caret, _anchor)))
            canvas.DrawRect(SKRect.Create(piece.Left + origin.X, piece.Top + origin.Y, piece.Width, piece.Height), mark);
        layout.Paint(canvas, origin.X, origin.Y);
        using var line = Art.Pen(Theme.Brown, 2);
        // LayOut inserts the composition at the caret, so this range is just the composed part,
        // which gets a line below it.
        foreach (var piece in layout.Marked(_caret, _caret + _composing.Length))
            canvas.DrawLine(piece.Left + origin.X, piece.Bottom + origin.Y - 1, piece.Right + origin.X, piece.Bottom + origin.Y - 1, line);
        if (!IsFocused || !_caretShows)
            return;
        // Sign is 0 when nothing is being composed, so an old _composingCaret does not count. With
        // the caret at 3 and a composing caret of 2 this gives 5 during a composition and 3 after
        // it.
        var caret = layout.CaretAt(_caret + _composingCaret * Math.Sign(_composing.Length));
        canvas.DrawLine(caret.MidX + origin.X, caret.Top + origin.Y + 1, caret.MidX + origin.X, caret.Bottom + origin.Y - 1, line);
    }

    /// <summary>
    /// At least 10, since a field without a size yet would give a negative width.
    /// </summary>
    private float RoomWidth => MathF.Max(10, Size.Width - 2 * Inset);

    /// <summary>
    /// Empty text becomes EmptyLine, so the caret still has a height. A single line that is not
    /// mirrored gets endless width and scrolls sideways instead of breaking.
    /// </summary>
    private TextLayout LayOut()
        => new(_text.Length + _composing.Length > 0 ? _text.Insert(_caret, _composing) : EmptyLine, s_look,
            IsMultiline || IsMirrored ? RoomWidth : float.PositiveInfinity, maxLines: IsMultiline ? 0 : 1);

    /// <summary>
    /// Where the layout's corner lies within the field. It also updates _scroll, so even a call
    /// made only to measure can move the text.
    /// </summary>
    private SKPoint Origin(TextLayout layout)
    {
        var caret = layout.CaretAt(_caret + _composing.Length);
        if (IsMultiline)
        {
            var room = Size.Height - 16;
            // Scrolls just far enough to show the caret. In a field 116 high the room is 100; a
            // caret from 150 to 170 moves a scroll of 0 to 70. The inner Max keeps the upper bound
            // from falling below the lower one, for which Clamp would throw.
            _scroll.Y = Math.Clamp(_scroll.Y, caret.Bottom - room, MathF.Max(caret.Bottom - room, caret.Top));
            // Then holds the scroll within the text, so that no gap stays below after lines were
            // deleted.
            _scroll.Y = Math.Clamp(_scroll.Y, 0, MathF.Max(0, layout.Size.Height - room));
            return new SKPoint(Inset, 8 - _scroll.Y);
        }
        // The same sideways: with room for 200 and the caret at 260, a scroll of 0 becomes 60.
        _scroll.X = Math.Clamp(_scroll.X, caret.MidX - RoomWidth, MathF.Max(caret.MidX - RoomWidth, caret.MidX));
        _scroll.X = Math.Clamp(_scroll.X, 0, MathF.Max(0, layout.Size.Width - RoomWidth));
        return new SKPoint(Inset - _scroll.X, (Size.Height - layout.Size.Height) / 2);
    }

    private int IndexAt(SKPoint point)
    {
        var layout = LayOut();
        // The layout can be longer than _text, by the composition or by EmptyLine's one character,
        // hence the limit.
        return Math.Clamp(layout.IndexAt(point - Origin(layout)), 0, _text.Length);
    }

    private bool Shortcut(Key key, bool marks)
    {
        switch (key)
        {
            case Key.A:
                SelectAll();
                break;
            // With nothing marked the clipboard keeps what it has.
            case Key.C or Key.X when _caret != _anchor:
                Clipboard = SelectedText;
                if (key == Key.X)
                    Replace("");
                break;
            case Key.V:
                Replace(Clipboard);
                break;
            case Key.Left or Key.Right:
                Go(key == (IsMirrored ? Key.Left : Key.Right) ? WordEnd() : WordStart(), marks);
                break;
            case Key.Backspace:
                // Moves the anchor back to the start of the word, so Replace removes all from
                // there to the caret.
                _anchor = WordStart();
                Replace("");
                break;
        }
        // Other combinations count as used too, so they do not reach the game while someone types.
        return true;
    }

    private static string Clipboard
    {
        get => UiRoot.Window?.Clipboard ?? s_clipboard;
        set
        {
            // Kept here as well, so copying between fields works without a window.
            s_clipboard = value;
            if (UiRoot.Window is { } window)
                window.Clipboard = value;
        }
    }

    /// <summary>Puts a text in the place of what is marked, as far as the field allows it.</summary>
    private void Replace(string text)
    {
        var (start, end) = (Math.Min(_caret, _anchor), Math.Max(_caret, _anchor));
        // Line ends are unified first, so a pasted pair of return and newline counts as one
        // character. Control characters are dropped, and newlines too in a field of one line: "a",
        // newline, "b" becomes "ab". With several lines, Allows must accept the newline as well.
        text = string.Concat(text.ReplaceLineEndings("\n").Where(c => (c >= ' ' || (c == '\n' && IsMultiline)) && Allows?.Invoke(c) != false));
        // What is marked makes room for the new text: with a limit of 10, 8 letters and 3 of them
        // marked, 10 - (8 - 3) = 5 may come in.
        if (MaxLength > 0)
            text = CutTo(text, MaxLength - (_text.Length - (end - start)));
        // Compared before _text changes; putting the same letters in place of the marked ones is
        // no change.
        var changed = text != _text[start..end];
        _text = _text[..start] + text + _text[end..];
        // Comes before Changed, so a listener finds text and caret in agreement and may set Text
        // itself.
        Move(start + text.Length, start + text.Length);
        if (changed)
            Changed?.Invoke(_text);
    }

    private static string CutTo(string text, int length)
    {
        if (text.Length <= length)
            return text;
        length = Math.Max(0, length);
        // Does not cut a surrogate pair in half: if the last unit kept is the first half of a
        // pair, it goes too, and the result is one shorter. A negative length has become 0 above.
        return length > 0 && char.IsHighSurrogate(text[length - 1]) ? text[..(length - 1)] : text[..length];
    }

    /// <summary>
    /// Marking leaves the anchor behind; otherwise it goes along and the marking ends.
    /// </summary>
    private void Go(int index, bool marks) => Move(index, marks ? _anchor : index);

    private void Move(int caret, int anchor)
    {
        (_caret, _anchor) = (caret, anchor);
        Invalidate();
        // Text may be set in a field without focus; that must not start text input in the window.
        if (!IsFocused)
            return;
        ShowCaret();
        TellWindow();
    }

    private void ShowCaret()
    {
        // Each call begins with a visible caret, so it does not vanish while someone types. It
        // shows for 0.53 seconds, then hides as long.
        var passed = 0f;
        _caretShows = true;
        Motion.Run(this, seconds =>
        {
            passed += seconds;
            var shows = passed % 1.06f < 0.53f;
            // Repaints only when the caret appears or vanishes, not at each step.
            if (shows != _caretShows)
                Invalidate();
            _caretShows = shows;
            return true;
        }, "caret");
    }

    /// <summary>The system opens its list of candidates beside the caret.</summary>
    private void TellWindow()
    {
        var layout = LayOut();
        var caret = layout.CaretAt(_caret);
        // From the layout to the field, then to the screen, and at last from units to pixels.
        caret.Offset(Origin(layout));
        var at = ToScreen(caret.Location);
        var scale = UiRoot.PixelsPerUnit;
        UiRoot.Window?.StartTextInput(at.X * scale, at.Y * scale, 2 * scale, caret.Height * scale);
    }

    /// <summary>
    /// Steps over a whole text element, so a letter with combining accents is never split; at the
    /// end the index stays.
    /// </summary>
    private int After(int index) => index >= _text.Length ? index : index + StringInfo.GetNextTextElementLength(_text, index);

    private int Before(int index)
    {
        var at = 0;
        // Elements can only be measured forwards, so this walks from the start. For "e", a
        // combining accent and "x", index 3 gives 2, and index 2 gives 0.
        while (at < index && After(at) < index)
            at = After(at);
        return at;
    }

    /// <summary>
    /// Skips spaces, then the word before them: in "one two " from 8 to 4.
    /// </summary>
    private int WordStart()
    {
        var i = _caret;
        while (i > 0 && char.IsWhiteSpace(_text[i - 1]))
            i--;
        while (i > 0 && !char.IsWhiteSpace(_text[i - 1]))
            i--;
        return i;
    }

    /// <summary>
    /// The mirror of WordStart: in "one two" from 3 to 7.
    /// </summary>
    private int WordEnd()
    {
        var i = _caret;
        while (i < _text.Length && char.IsWhiteSpace(_text[i]))
            i++;
        while (i < _text.Length && !char.IsWhiteSpace(_text[i]))
            i++;
        return i;
    }

    private static bool IsSpecial(Key key) => (key & Key.Special) != 0;
}
