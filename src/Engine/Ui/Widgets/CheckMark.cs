/*
 * Paints a disc with a white symbol on it, a check on green or a cross on red, as fixed by the
 * constructor. Width and height are equal because the radius is half the width.
 */
using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>A green tick or a red cross.</summary>
public sealed class CheckMark : Widget
{
    private readonly bool _good;

    public CheckMark(bool good, float size = 25)
    {
        _good = good;
        Width = Height = size;
    }

    protected override bool IsPainted => true;

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        var color = _good ? Theme.Rgb(0x4DB83A) : Theme.Rgb(0xE0503C);
        // Stays visible as a ring 2 wide, since the coloured disc on top is smaller by that much.
        canvas.Fill(area, area.Width / 2, Theme.Ink);
        canvas.Fill(area.Grow(-2), area.Width / 2 - 2, color.Lighter(0.2f), color);
        canvas.Symbol(_good ? "check" : "close", area.MidX, area.MidY, area.Width * 0.75f, Theme.White, default);
    }
}
