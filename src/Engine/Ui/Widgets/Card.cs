/*
 * Paints a card in layers around two child widgets, the picture and the name. Paint lays down the
 * shadow, glow, rim, body and window with its rays, while PaintOver adds the shade, the level
 * plate and the cost gem. The constructor derives the sizes of both children from the width it is
 * given, whereas the painting goes by the current Size. Colour also feeds the name's look, so it
 * has a setter of its own; the tick of a taken card is made on first need.
 */
using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>A playing card: picture on a frame in the colour of its rarity, price gem, level, name.</summary>
public sealed class Card : Widget
{
    /// <summary>A card in miniature still says whom it shows.</summary>
    private const float SmallestName = 10.5f;

    /// <summary>On a narrower card the level could not be read.</summary>
    private const float LeastForLevel = 70;

    private readonly Icon _icon;
    private readonly Label _name;
    private SKColor _color;
    private int _cost;
    private int _level;
    private bool _selected;
    /// <summary>
    /// Held between 0 and 1 in steps of 1/60: 0.508 becomes 30/60, which is 0.5.
    /// </summary>
    private float _cover;
    /// <summary>
    /// Null until the card is first taken; from then on it is kept and only switched on and off.
    /// </summary>
    private CheckMark? _tick;

    public Card(string icon, string name, SKColor? color = null, float width = 100)
    {
        IsFlat = Solid = true;
        (Width, Height) = (width, width * 1.27f);
        _color = color ?? Theme.Rgb(0x4A86D8);
        _icon = new Icon(icon, width * 0.92f) { Floats = true, AlignX = Align.Center, AlignY = Align.Start, Margin = (0, width * 0.08f, 0, 0) };
        _name = new Label(name)
        {
            Floats = true,
            AlignX = Align.Stretch,
            AlignY = Align.End,
            TextAlign = Align.Center,
            MaxLines = 2,
            Margin = (5, 0, 5, width * 0.025f),
        };
        Add(_icon);
        Add(_name);
        // Goes through the property, as that gives the name its look; Width and _name must be set
        // by now.
        Color = _color;
    }

    public SKColor Color
    {
        get => _color;
        set
        {
            _color = value;
            // At width 100 the name is 14.2 high; below a width of about 74 SmallestName takes
            // over.
            _name.Look = new TextLook(MathF.Max(Width * 0.142f, SmallestName), Theme.White, value.Darker(0.3f));
            Invalidate();
        }
    }

    /// <summary>Number in the gem, 0: no gem.</summary>
    public int Cost { get => _cost; set => Set(ref _cost, value); }

    public int Level { get => _level; set => Set(ref _level, value); }

    public bool IsSelected { get => _selected; set => Set(ref _selected, value); }

    /// <summary>Its picture looks through a round window: what it shows is no figure.</summary>
    public bool IsRound { get; init; }

    /// <summary>The player has it already, elsewhere: it steps back behind a tick.</summary>
    public bool IsTaken
    {
        get => _tick is { Active: true };
        set
        {
            Opacity = value ? 0.66f : 1;
            if (value && _tick is null)
                Add(_tick = new CheckMark(true, Width * 0.36f) { Floats = true, AlignX = Align.Center, AlignY = Align.End, Margin = (0, 0, 0, Width * 0.2f) });
            // Does nothing on a card that was never taken, so clearing it makes no tick.
            _tick?.Active = value;
        }
    }

    /// <summary>Share of the card that is still in the shade: 1 just played, 0 ready.</summary>
    public float Cover { get => _cover; set => Set(ref _cover, MathF.Round(Math.Clamp(value, 0, 1) * 60) / 60); }

    /// <summary>
    /// A card that does nothing on a click is skipped by the focus, and for the same reason does
    /// not grow under the pointer.
    /// </summary>
    protected internal override bool TakesFocus => Clicked is not null;

    protected override bool IsPainted => true;

    protected override float Bleed => 20;

    protected override void StateChanged()
    {
        // Starts from the zoom of this moment, so a press during the growth does not jump. Being
        // pressed goes before being hovered.
        var (from, to) = (Zoom, IsPressed ? 0.95f : IsHovered && Clicked is not null ? 1.04f : 1);
        Motion.Run(this, 0.12f, t => Zoom = from + (to - from) * t, name: "press");
        if (IsFocused)
            Invalidate();
    }

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        var radius = Size.Width * 0.12f;
        canvas.Shadow(area, radius, 6, 140, 5);
        // Focus glows only while UiInput.ShowsFocus holds; selection glows regardless and also
        // brightens the rim below.
        if (_selected || (IsFocused && UiInput.ShowsFocus))
        {
            using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 5);
            using var glow = new SKPaint { Color = Theme.Rgb(0xFFF2A0), MaskFilter = blur, IsAntialias = true };
            canvas.DrawRoundRect(area.Grow(6), radius + 6, radius + 6, glow);
        }
        canvas.Fill(area.Grow(3), radius + 3, _selected ? Theme.Rgb(0xFFF6C8) : Theme.Shade);
        canvas.Fill(area, radius, _color.Lighter(0.55f), _color, _color.Darker(0.6f));
        // At 100 by 127 the window runs from 5.5 to 94.5 across and from 5.5 to 102.45 down; the
        // strip left below is for the name.
        var window = area.Grow(-Size.Width * 0.055f);
        window.Bottom -= Size.Height * 0.15f;
        var corner = radius * 0.62f;
        if (IsRound)
        {
            // A square as wide as the window, about the same middle; a corner of half its width
            // then makes it a circle.
            window = SKRect.Create(window.MidX - window.Width / 2, window.MidY - window.Width / 2, window.Width, window.Width);
            corner = window.Width / 2;
        }
        canvas.Fill(window.Grow(1.5f), corner + 1.5f, _color.Darker(0.45f));
        canvas.FillRound(window, corner, _color.Lighter(0.82f), _color.Lighter(0.3f), _color.Darker(0.72f));
        PaintRays(canvas, window, corner);
    }

    protected override void PaintOver(SKCanvas canvas)
    {
        var width = Size.Width;
        if (_cover > 0)
        {
            // All of a card that has to wait is in the shade; the deeper part shrinks.
            canvas.Fill(SKRect.Create(Size), width * 0.12f, Theme.Night.WithAlpha(70));
            // Hangs from the top edge, so it draws upwards as the cover falls. The radius is at
            // most half the strip's height: at 100 by 127 and a cover of 0.1 the strip is 12.7
            // high and its radius 6.35, not 12.
            canvas.Fill(new SKRect(0, 0, width, Size.Height * _cover), MathF.Min(width * 0.12f, Size.Height * _cover / 2), Theme.Night.WithAlpha(70));
        }
        if (_level > 0 && width >= LeastForLevel)
        {
            // Above the name, which may need two lines.
            float height = Size.Height * 0.14f, top = MathF.Min(Size.Height * 0.67f, Size.Height - _name.Size.Height - height);
            // Mirrored, the plate takes 7% to 45% of the width instead of 55% to 93%, keeping away
            // from the gem, which changes sides too.
            canvas.LevelPlate(SKRect.Create(IsMirrored ? width * 0.07f : width * 0.55f, top, width * 0.38f, height), _level);
        }
        if (_cost > 0)
        {
            var radius = width * 0.165f;
            // The middle lies only 0.55 of the radius inside the corner, so the gem juts out: at
            // width 100 by about 7.4 of its 16.5.
            canvas.EnergyGem(IsMirrored ? width - radius * 0.55f : radius * 0.55f, radius * 0.55f, radius, _cost);
        }
    }

    private static void PaintRays(SKCanvas canvas, SKRect window, float radius)
    {
        // Paired with Restore below; otherwise the clip would stay in force for what is painted
        // next.
        canvas.Save();
        using var clip = new SKRoundRect(window, radius);
        canvas.ClipRoundRect(clip, SKClipOperation.Intersect, true);
        using var ray = new SKPaint { Color = Theme.White.WithAlpha(34), IsAntialias = true };
        for (var i = 0; i < 10; i++)
        {
            // Ten wedges start 0.63 radians apart and are 0.27 wide, so the gaps are wider than
            // the rays. Their length of 200 goes well past the window of a card 100 wide, whose
            // corners are some 66 from the middle; the clip trims them.
            var (a, b) = (i * MathF.Tau / 10, i * MathF.Tau / 10 + 0.27f);
            using var path = Art.Shape(
                (window.MidX, window.MidY),
                (window.MidX + MathF.Cos(a) * 200, window.MidY + MathF.Sin(a) * 200),
                (window.MidX + MathF.Cos(b) * 200, window.MidY + MathF.Sin(b) * 200));
            canvas.DrawPath(path, ray);
        }
        canvas.Restore();
    }
}
