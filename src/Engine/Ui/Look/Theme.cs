using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>The one look of the interface: colours and texts. <see cref="Art"/> draws with them.</summary>
public static class Theme
{
    public static readonly SKColor Ink = Rgb(0x3B1E14);
    public static readonly SKColor Night = Rgb(0x1C1230);
    public static readonly SKColor Shade = Rgb(0x2A1626);
    public static readonly SKColor Brown = Rgb(0x5A2E1C);
    public static readonly SKColor SoftBrown = Rgb(0x75503A);
    public static readonly SKColor Cream = Rgb(0xFFF6E0);
    public static readonly SKColor Sand = Rgb(0xF3D7A6);
    public static readonly SKColor Wood = Rgb(0xB66C34);
    public static readonly SKColor White = Rgb(0xFFFFFF);

    public static readonly SKColor Green = Rgb(0x58C23C);
    public static readonly SKColor Blue = Rgb(0x4A90E8);
    public static readonly SKColor Red = Rgb(0xE8443A);
    public static readonly SKColor Orange = Rgb(0xF0852C);
    public static readonly SKColor Gold = Rgb(0xFFBC33);
    public static readonly SKColor Purple = Rgb(0xB060D8);
    public static readonly SKColor Teal = Rgb(0x35B098);
    public static readonly SKColor Slate = Rgb(0x5E7FA8);

    /// <summary>Wine red of what a player lacks.</summary>
    public static readonly SKColor Missing = Rgb(0xAE2E20);

    /// <summary>For good news in words: the buttons' green is too bright to be read on cream and sand.</summary>
    public static readonly SKColor Gained = Rgb(0x2C6420);

    /// <summary>For words that ask for patience or attention, as dark.</summary>
    public static readonly SKColor Noted = Rgb(0x8C4510);

    /// <summary>On light backgrounds.</summary>
    public static readonly TextLook Heading = new(18, Brown);

    public static readonly TextLook Body = new(14, Rgb(0x4A3040), Font: Fonts.Text);
    public static readonly TextLook Small = new(12.5f, SoftBrown, Font: Fonts.Text);

    /// <summary>On the world and on colours.</summary>
    public static readonly TextLook Bright = new(17, White, Shade);

    public static readonly TextLook Large = new(27, White, Shade);

    /// <summary>The colour of everything that one can press, and of what speaks of the same thing.</summary>
    public static SKColor Of(ButtonKind kind) => kind switch
    {
        ButtonKind.Act => Green,
        ButtonKind.Fight => Orange,
        ButtonKind.Lead => Blue,
        ButtonKind.Precious => Purple,
        ButtonKind.Quiet => Slate,
        ButtonKind.Destroy => Red,
        ButtonKind.Chosen => Gold,
        ButtonKind.Trade => Teal,
        _ => throw new ArgumentOutOfRangeException(nameof(kind)),
    };

    public static SKColor Rgb(uint rgb) => new(0xFF000000 | rgb);

    public static SKColor Mix(this SKColor color, SKColor other, float share) => new(
        (byte)(color.Red + (other.Red - color.Red) * share),
        (byte)(color.Green + (other.Green - color.Green) * share),
        (byte)(color.Blue + (other.Blue - color.Blue) * share),
        color.Alpha);

    public static SKColor Lighter(this SKColor color, float share) => color.Mix(White, share);

    public static SKColor Darker(this SKColor color, float keep) => new(
        (byte)(color.Red * keep), (byte)(color.Green * keep), (byte)(color.Blue * keep), color.Alpha);
}
