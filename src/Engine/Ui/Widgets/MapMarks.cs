using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>Name and level over a thing in the world; pin it there.</summary>
public sealed class NameTag : Widget
{
    /// <summary>In the smallest window this is twelve pixels.</summary>
    internal const float SmallestText = 16;

    private const float Coin = 27;

    private readonly Label _label;
    private int _level;

    public NameTag(string text, int level = 0)
    {
        IsFlat = true;
        Height = Coin;
        _label = new Label(text, new TextLook(SmallestText, Theme.White, Theme.Night) { OutlineWidth = 0.16f }) { AlignY = Align.Center };
        _level = level;
        Add(_label);
        Fit();
    }

    /// <summary>Without a name, only the coin with the level is there.</summary>
    public string Text
    {
        get => _label.Text;
        set
        {
            if (_label.Text == value)
                return;
            _label.Text = value;
            Fit();
        }
    }

    public int Level
    {
        get => _level;
        set
        {
            Set(ref _level, value);
            Fit();
        }
    }

    private bool IsCoin => _level > 0 && _label.Text.Length == 0;

    protected override bool IsPainted => true;

    protected override float Bleed => 8;

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        canvas.Shadow(area, Coin / 2, 3, 80, 2);
        if (!IsCoin)
        {
            canvas.Fill(area.Grow(1.6f), Coin / 2 + 1, Theme.Night.WithAlpha(230));
            canvas.Fill(area, Coin / 2, Theme.Rgb(0x2B2148).WithAlpha(235));
        }
        if (_level <= 0)
            return;
        var coin = SKRect.Create(IsMirrored ? Size.Width - Coin : 0, 0, Coin, Coin).Grow(-0.5f);
        canvas.Fill(coin, Coin / 2, Theme.Rgb(0xFFD864), Theme.Rgb(0xF6AC24));
        canvas.Outline(coin, Coin / 2, Theme.Rgb(0x7A4A10), 2);
        canvas.Text($"{_level}", coin.MidX, coin.MidY, new TextLook(SmallestText, Theme.White, Theme.Rgb(0x7A4A10)));
    }

    private void Fit()
    {
        _label.Active = !IsCoin;
        Width = IsCoin ? Coin : float.NaN;
        Padding = IsCoin ? 0 : (_level > 0 ? Coin + 4 : 12, 0, 12, 0);
        Invalidate();
    }
}

/// <summary>A bubble over a thing in the world: something waits there to be taken.</summary>
public sealed class MapBubble : Widget
{
    /// <summary>How far the text may stand out beside the ball.</summary>
    private const float Overhang = 12;

    private readonly Icon _icon;
    private readonly Label _count;
    private readonly float _size;
    private float _direction;

    public MapBubble(string icon, float size = 46)
    {
        IsFlat = Solid = AwaitsAnswers = true;
        _size = size;
        (Width, Height) = (size, size * 1.22f);
        Pivot = new SKPoint(0.5f, 1);
        _icon = new Icon(icon, size * 0.94f) { AlignX = Align.Center, AlignY = Align.Start, Margin = (0, size * 0.03f, 0, 0) };
        _count = new Label("", Theme.Bright with { Size = MathF.Max(NameTag.SmallestText, size * 0.32f) })
        {
            AlignX = Align.Center,
            AlignY = Align.Start,
            Margin = (-Overhang, size * 0.66f, -Overhang, 0),
        };
        Add(_icon);
        Add(_count);
    }

    public string Icon { get => _icon.Key; set => _icon.Key = value; }

    /// <summary>Of the letters below the picture, for whoever has much to say and close neighbours.</summary>
    public float CountSize { init => _count.FontSize = value; }

    /// <summary>The text hangs below the ball, over a longer tip: a face is seen down to its moustache.</summary>
    public bool ShowsFace
    {
        init
        {
            Height = _size * (value ? 1.45f : 1.22f);
            _count.Margin = (-Overhang, _size * (value ? 0.92f : 0.66f), -Overhang, 0);
        }
    }

    /// <summary>Text below the picture, such as "3/5".</summary>
    public string Count
    {
        get => _count.Text;
        set
        {
            if (_count.Text == value)
                return;
            _count.Text = value;
            // A long figure takes the room that it needs, so that its neighbours leave it alone.
            Width = MathF.Max(_size, MathF.Ceiling(new TextLayout(value, _count.Look).Size.Width) - 2 * Overhang);
        }
    }

    /// <summary>Where its tip points: 0 is down, 90 to the left.</summary>
    public float Direction { get => _direction; set => Set(ref _direction, MathF.Round(value)); }

    protected override bool IsPainted => true;

    protected override float Bleed => 18;

    protected override void StateChanged() => Zoom = IsPressed ? 0.92f : 1;

    protected override void Paint(SKCanvas canvas)
    {
        var size = _size;
        var ball = SKRect.Create((Size.Width - size) / 2, 0, size, size);
        using var tip = Art.Shape((ball.MidX - 9, size * 0.92f), (ball.MidX, Size.Height), (ball.MidX + 9, size * 0.92f));
        using var line = Art.Pen(Theme.Rgb(0x4A2818), 5);
        using var light = new SKPaint { Color = Theme.Rgb(0xFFEBC4), IsAntialias = true };
        canvas.Shadow(ball, size / 2, 5, 110, 5);
        canvas.Save();
        canvas.RotateDegrees(_direction, ball.MidX, ball.MidY);
        canvas.DrawPath(tip, line);
        canvas.Restore();
        canvas.Fill(ball.Grow(2.5f), size / 2 + 2.5f, Theme.Rgb(0x4A2818));
        canvas.Save();
        canvas.RotateDegrees(_direction, ball.MidX, ball.MidY);
        canvas.DrawPath(tip, light);
        canvas.Restore();
        canvas.Fill(ball, size / 2, Theme.White, Theme.Rgb(0xFFE9BE));
    }
}
