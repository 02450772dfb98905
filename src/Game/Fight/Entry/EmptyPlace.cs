using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Fight;

/// <summary>Where a card is still missing.</summary>
internal sealed class EmptyPlace : Widget
{
    public EmptyPlace(float width, string sign = "plus")
    {
        (Width, Height) = (width, width * 1.27f);
        Add(new Icon(sign, width * 0.4f) { AlignX = Align.Center, AlignY = Align.Center, Opacity = 0.5f });
    }

    protected override bool IsPainted => true;

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        canvas.Fill(area, Size.Width * 0.12f, Theme.Brown.WithAlpha(60));
        canvas.Outline(area.Grow(-2), Size.Width * 0.1f, Theme.Brown.WithAlpha(110), 2.5f);
    }
}
