using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Quests;

/// <summary>Finished orders end on a spike, as in any decent kitchen.</summary>
internal sealed class BillSpike : Widget
{
    private const float Thickness = 1.35f;

    private static readonly SKColor[] s_papers = [Theme.White, Theme.Rgb(0xFFE9A6), Theme.Rgb(0xFFD2C4), Theme.Rgb(0xCDEBF6)];

    private int _bills;

    public BillSpike() => (Width, Height) = (58, 54);

    public int Bills { get => _bills; set => Set(ref _bills, value); }

    protected override bool IsPainted => true;

    protected override float Bleed => 8;

    protected override void Paint(SKCanvas canvas)
    {
        float middle = Size.Width / 2, ground = Size.Height - 8;
        using var steel = Engine.Ui.Art.Pen(Theme.Rgb(0xB8C4D4), 3);
        using var edge = Engine.Ui.Art.Pen(Theme.Ink, 6);
        canvas.DrawLine(middle, 4, middle, ground, edge);
        canvas.Fill(SKRect.Create(4, ground - 2, Size.Width - 8, 10), 5, Theme.Ink);
        canvas.Fill(SKRect.Create(6, ground, Size.Width - 12, 6), 3, Theme.Wood.Lighter(0.3f), Theme.Wood);
        for (var i = 0; i < _bills; i++)
        {
            canvas.Save();
            canvas.RotateDegrees(i * 47 % 13 - 6, middle, ground - 4 - i * Thickness);
            var paper = SKRect.Create(middle - 19, ground - 5 - i * Thickness, 38, 3.4f);
            canvas.Fill(paper.Grow(0.8f), 1, Theme.Brown.WithAlpha(150));
            canvas.Fill(paper, 1, s_papers[i % s_papers.Length]);
            canvas.Restore();
        }
        canvas.DrawLine(middle, 4, middle, ground - 4 - _bills * Thickness, steel);
    }
}
