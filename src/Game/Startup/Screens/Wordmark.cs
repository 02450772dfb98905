using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Startup;

/// <summary>The game's name in the sky.</summary>
internal sealed class Wordmark : Row
{
    private const string Cookie = "3504";

    private static readonly SKColor s_edge = Theme.Rgb(0x6A2A1C);
    private static readonly TextLook s_look = new(150, Theme.Rgb(0xFFE9A8), s_edge) { OutlineWidth = 0.16f };

    /// <summary>Keeps a notice in the middle of the screen off the name.</summary>
    public static Edges Below => new(0, 100, 0, 0);

    /// <param name="arrives">The letters come one by one.</param>
    public Wordmark(bool arrives)
    {
        (AlignX, AlignY, KeepsDirection) = (Align.Center, Align.Start, true);
        Margin = (0, 54, 0, 0);
        Gap = -14;
        // It stands in two scenes that follow one another, and must not blink in between.
        ComesWhole = true;
        float delay = 0.5f;
        foreach (char letter in "Velmor")
        {
            Widget label = letter == 'o' ? new CookieLetter() : new Label(letter.ToString(), s_look);
            Add(label);
            if (!arrives)
                continue;
            Motion.Run(label, 0.7f, t =>
            {
                label.Offset = new SKPoint(0, -90 * (1 - t));
                label.Opacity = Math.Clamp(t, 0, 1);
                label.Turn = 14 * (1 - t);
            }, ease: Eases.Back, delay: delay += 0.09f);
        }
    }

    /// <summary>The one letter that can grin.</summary>
    private sealed class CookieLetter : Widget
    {
        private const float Rim = 12, Across = 112;

        public CookieLetter()
        {
            (Width, Height, AlignY) = (Across, Across, Align.End);
            Margin = (8, 0, 8, 32);
            Add(new Icon(Cookie, Across * 1.3f) { Floats = true, AlignX = Align.Center, AlignY = Align.Center });
        }

        protected override bool IsPainted => true;

        protected override float Bleed => Rim + 10;

        protected override void Paint(SKCanvas canvas)
        {
            var rim = SKRect.Create(Size).Grow(Rim);
            canvas.Fill(rim with { Bottom = rim.Bottom + 8 }, rim.Width / 2, s_edge);
        }
    }
}
