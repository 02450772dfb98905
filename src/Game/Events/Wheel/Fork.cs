/*
 * Paints a fork with its tines down, which swings when Pizza calls Tick for an olive that passes.
 */
using SkiaSharp;
using Velmor.Engine.Ui;
using static Velmor.Engine.Ui.Art;

namespace Velmor.Events;

/// <summary>Points down at the slice that wins, and jumps at each olive.</summary>
internal sealed class Fork : Widget
{
    public Fork()
    {
        (Width, Height) = (46, 84);
        Pivot = new(0.5f, 0.1f);
    }

    /// <summary>
    /// Jumps to 16 degrees and swings back to 0 within 0.16 seconds.
    /// </summary>
    public void Tick() => Motion.Run(this, 0.16f, t => Turn = 16 * (1 - t), name: "tick");

    protected override bool IsPainted => true;

    /// <summary>
    /// The outline reaches 3 beyond the upper and lower edge.
    /// </summary>
    protected override float Bleed => 8;

    protected override void Paint(SKCanvas canvas)
    {
        using var shape = new SKPath();
        shape.AddRoundRect(new SKRect(17, 0, 29, 42), 6, 6);
        shape.AddRoundRect(new SKRect(6, 32, 40, 54), 10, 10);
        foreach (float tine in new[] { 6f, 19, 32 })
            shape.AddRoundRect(new SKRect(tine, 42, tine + 8, 84), 4, 4);
        // Drawn before the steel, which covers its inner half and the seams where the parts
        // overlap; a rim of 3 stays visible.
        using var edge = Pen(Theme.Ink, 6);
        canvas.DrawPath(shape, edge);
        using var shader = SKShader.CreateLinearGradient(default, new(Size.Width, 0), [Theme.Rgb(0xF6FAFF), Theme.Rgb(0xAEBBD0)], SKShaderTileMode.Clamp);
        using var steel = new SKPaint { Shader = shader, IsAntialias = true };
        canvas.DrawPath(shape, steel);
    }
}
