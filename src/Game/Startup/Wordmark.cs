using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Startup;

/// <summary>The game's name in the sky.</summary>
internal sealed class Wordmark : Row
{
    private static readonly TextLook s_look = new(150, Theme.Rgb(0xFFE9A8), Theme.Rgb(0x6A2A1C)) { OutlineWidth = 0.16f };

    /// <param name="arrives">The letters come one by one.</param>
    public Wordmark(bool arrives)
    {
        (AlignX, AlignY, KeepsDirection) = (Align.Center, Align.Start, true);
        Margin = (0, 54, 0, 0);
        Gap = -14;
        float delay = 0.5f;
        foreach (char letter in "Velmor")
        {
            var label = new Label(letter.ToString(), s_look);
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
}
