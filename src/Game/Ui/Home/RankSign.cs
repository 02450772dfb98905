using SkiaSharp;
using Velmor.Engine.Ui;
using Draw = Velmor.Engine.Ui.Art;

namespace Velmor.Ui;

public enum RankKind { Medal, League }

/// <summary>A medal on its ribbon or the shield of a league, in the colours of its rank.</summary>
public sealed class RankSign : Widget
{
    private static readonly SKColor[] s_medals =
        [Theme.Rgb(0x9A8E9C), Theme.Rgb(0xF4E3C0), Theme.Rgb(0xFF9CC0), Theme.Rgb(0x8FD4F2), Theme.Rgb(0xFFB02E)];

    private static readonly SKColor[] s_leagues =
        [Theme.Rgb(0xC89A62), Theme.Rgb(0xE8B44A), Theme.Rgb(0x6FBF5A), Theme.Rgb(0x5AA4EC), Theme.Rgb(0xB868E0)];

    private readonly RankKind _kind;
    private int _rank;

    public RankSign(RankKind kind, float size = 34)
    {
        _kind = kind;
        Width = Height = size;
    }

    /// <summary>0 is the lowest; for a medal that means none yet.</summary>
    public int Rank { get => _rank; set => Set(ref _rank, value); }

    protected override bool IsPainted => true;

    protected override float Bleed => 4;

    protected override void Paint(SKCanvas canvas)
    {
        canvas.Scale(Size.Width / 40);
        if (_kind == RankKind.Medal)
            PaintMedal(canvas, s_medals[Math.Clamp(_rank, 0, s_medals.Length - 1)]);
        else
            PaintShield(canvas, s_leagues[Math.Clamp(_rank, 0, s_leagues.Length - 1)]);
    }

    private void PaintMedal(SKCanvas canvas, SKColor color)
    {
        using var edge = Draw.Pen(Theme.Ink, 3.5f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            using var band = Draw.Shape((20 + side * 3, 16), (20 + side * 14, 0), (20 + side * 5, -1), (20, 8));
            using var cloth = new SKPaint { Color = side < 0 ? Theme.Red : Theme.Red.Darker(0.78f), IsAntialias = true };
            canvas.DrawPath(band, edge);
            canvas.DrawPath(band, cloth);
        }
        var disc = SKRect.Create(7, 12, 26, 26);
        canvas.Fill(disc.Grow(2), 15, Theme.Ink);
        canvas.Fill(disc, 13, color.Lighter(0.5f), color, color.Darker(0.72f));
        canvas.Outline(disc.Grow(-3.5f), 9.5f, color.Darker(0.6f), 1.6f);
        if (_rank > 0)
            canvas.Text($"{_rank}", 20, 25, new TextLook(15, Theme.White, color.Darker(0.4f)));
    }

    private void PaintShield(SKCanvas canvas, SKColor color)
    {
        using var shape = new SKPath();
        shape.MoveTo(20, 1);
        shape.CubicTo(25, 5, 31, 6, 36, 5);
        shape.CubicTo(38, 22, 33, 33, 20, 39);
        shape.CubicTo(7, 33, 2, 22, 4, 5);
        shape.CubicTo(9, 6, 15, 5, 20, 1);
        using var edge = Draw.Pen(Theme.Ink, 4.5f);
        using var shader = SKShader.CreateLinearGradient(new(0, 0), new(0, 40), [color.Lighter(0.45f), color, color.Darker(0.66f)], SKShaderTileMode.Clamp);
        using var fill = new SKPaint { Shader = shader, IsAntialias = true };
        canvas.DrawPath(shape, edge);
        canvas.DrawPath(shape, fill);
        using var chevron = Draw.Pen(Theme.White.WithAlpha(235), 3.2f);
        for (var i = 0; i <= Math.Min(_rank, 4); i++)
        {
            var y = 19 + (i - _rank / 2f) * 4.6f;
            using var line = new SKPath();
            line.MoveTo(12, y + 3);
            line.LineTo(20, y - 3);
            line.LineTo(28, y + 3);
            canvas.DrawPath(line, chevron);
        }
    }
}
