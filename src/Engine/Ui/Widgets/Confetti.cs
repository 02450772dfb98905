/*
 * Throws a handful of small widgets from one point, each with a motion of its own that moves,
 * turns and fades it and destroys it at the end. Burst and Crumbs differ only in parent, number,
 * power and colours, and meet in the private Burst.
 */
using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>Paper in all colours that bursts from a point, turns and sinks.</summary>
public sealed class Confetti : Widget
{
    private static readonly SKColor[] s_colors = [Theme.Gold, Theme.Red, Theme.Blue, Theme.Green, Theme.Purple, Theme.Rgb(0xFFF1C8)];

    private static readonly SKColor[] s_crumbs = [Theme.Cream, Theme.Gold, Theme.Sand, Theme.Rgb(0xC98A4B)];

    private readonly SKColor _color;

    private Confetti(SKColor color) => _color = color;

    protected override bool IsPainted => true;

    /// <param name="at">In the units of the parent.</param>
    public static void Burst(Widget parent, SKPoint at, int count = 36, float power = 1) => Burst(parent, at, count, power, s_colors);

    /// <summary>What is left of a window that closes; it outlives it.</summary>
    internal static void Crumbs(SKPoint at) => Burst(UiRoot.OfOrder(Modals.LayerOrder + 1), at, 10, 0.4f, s_crumbs);

    private static void Burst(Widget parent, SKPoint at, int count, float power, SKColor[] colors)
    {
        for (var i = 0; i < count; i++)
        {
            // The remainders vary the pieces without chance: widths of 8, 11 and 14, heights of 6,
            // 8, 10 and 12.
            var piece = new Confetti(colors[i % colors.Length]) { Width = 8 + i % 3 * 3, Height = 6 + i % 4 * 2, Pin = at };
            parent.Add(piece);
            var (sin, cos) = MathF.SinCos(Random.Shared.NextSingle() * MathF.Tau);
            var speed = power * (190 + Random.Shared.NextSingle() * 430);
            // Y grows downwards, so taking off 260 * power gives the whole burst a lift.
            var (x, y, spin) = (cos * speed, sin * speed * 0.8f - 260 * power, Random.Shared.NextSingle() * 900 - 450);
            var seconds = 1.5f + Random.Shared.NextSingle() * 0.9f;
            Motion.Run(piece, seconds, t =>
            {
                // The air slows it down soon; then it sinks.
                var way = (1 - MathF.Exp(-2.6f * t * seconds)) / 2.6f;
                // Here t * seconds is the time gone by: way is the distance covered at a speed
                // that decays by exp(-2.6 * time), and the last term pulls down with its square.
                piece.Offset = new SKPoint(x * way + 12 * MathF.Sin(t * 9 + spin), y * way + 120 * t * t * seconds * seconds);
                piece.Turn = spin * t;
                // Solid for the first two thirds, then fading to nothing.
                piece.Opacity = MathF.Min(1, (1 - t) * 3);
            }, piece.Destroy, Eases.Linear);
        }
    }

    protected override void Paint(SKCanvas canvas) => canvas.Fill(SKRect.Create(Size), 2, _color.Lighter(0.25f), _color);
}
