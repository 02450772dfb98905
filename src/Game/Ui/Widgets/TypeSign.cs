using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Rules.Definitions;

namespace Velmor.Ui;

/// <summary>What a unit is good at, as a sign on its card.</summary>
public sealed class TypeSign : Widget
{
    private readonly UnitTypeE _type;

    public TypeSign(UnitTypeE type, float size)
    {
        _type = type;
        Width = Height = size;
    }

    protected override bool IsPainted => _type is >= UnitTypeE.Shooter and <= UnitTypeE.Flying;

    protected override float Bleed => 3;

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        canvas.Fill(area.Grow(1.5f), Size.Width / 2 + 1.5f, Theme.Shade);
        canvas.Fill(area, Size.Width / 2, Theme.Cream, Theme.Sand);
        canvas.Translate(area.MidX, area.MidY);
        canvas.Scale(Size.Width / 24);
        using var line = Engine.Ui.Art.Pen(Theme.Brown, 2.6f);
        using var fill = new SKPaint { Color = Theme.Brown, IsAntialias = true };
        switch (_type)
        {
            case UnitTypeE.Shooter:
                canvas.DrawCircle(0, 0, 5.5f, line);
                foreach (var (x, y) in new[] { (1, 0), (-1, 0), (0, 1), (0, -1) })
                    canvas.DrawLine(x * 4, y * 4, x * 8.5f, y * 8.5f, line);
                break;
            case UnitTypeE.Bruiser:
                foreach (int side in new[] { -1, 1 })
                {
                    canvas.DrawLine(-6 * side, -6.5f, 6 * side, 6.5f, line);
                    canvas.DrawLine(1.5f * side, 6.5f, 6.5f * side, 2, line);
                }
                break;
            case UnitTypeE.Tank:
                Draw((-6.5f, -6), (0, -8), (6.5f, -6), (5.5f, 2.5f), (0, 8), (-5.5f, 2.5f));
                break;
            case UnitTypeE.Static:
                Draw((-6, -7), (-3, -7), (-3, -4), (-1.3f, -4), (-1.3f, -7), (1.3f, -7),
                    (1.3f, -4), (3, -4), (3, -7), (6, -7), (5, 0), (6, 7), (-6, 7), (-5, 0));
                break;
            case UnitTypeE.Flying:
                Draw((0, 5), (-9, -4), (-4.5f, -4.5f), (0, 0), (4.5f, -4.5f), (9, -4));
                break;
        }

        void Draw(params ReadOnlySpan<(float, float)> corners)
        {
            using var shape = Engine.Ui.Art.Shape(corners);
            canvas.DrawPath(shape, fill);
        }
    }
}
