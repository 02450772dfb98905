using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Fight;

/// <summary>Stands at the edge of the screen for a unit that is out of view beyond it; pressed, it takes the view there.</summary>
public sealed class phUnitIndicator : Widget
{
    private const float Face = 42;

    private readonly bool _isRight;
    private readonly SKColor _color;

    public phUnitIndicator(int unitKind, bool isRight, bool isOwn)
    {
        (_isRight, _color) = (isRight, isOwn ? Theme.Rgb(0x02D0FF) : Theme.Rgb(0xE90A44));
        (Width, Height) = (Face + 14, Face);
        Solid = true;
        Pivot = new(isRight ? 1 : 0, 0.5f);
        Add(new Icon($"{unitKind}", Face - 6) { AlignX = isRight ? Align.Start : Align.End, AlignY = Align.Center, Margin = 3 });
        Clicked = MoveCameraToUnit;
    }

    /// <summary>Where along the field its unit is.</summary>
    public float Place { get; private set; }

    public void Show(float place, SKPoint at) => (Place, Pin) = (place, at);

    public void MoveCameraToUnit()
    {
        if (PvPCameraDragControll.instance is { } view)
            view.target = Place;
    }

    protected override bool IsPainted => true;

    protected override float Bleed => 5;

    protected override void Paint(SKCanvas canvas)
    {
        float middle = Size.Height / 2, tip = _isRight ? Size.Width : 0, root = _isRight ? Face - 6 : Size.Width - Face + 6;
        using (var arrow = Engine.Ui.Art.Shape((tip, middle), (root, middle - 13), (root, middle + 13)))
        using (var line = Engine.Ui.Art.Pen(Theme.Shade, 4))
        using (var fill = new SKPaint { Color = _color, IsAntialias = true })
        {
            canvas.DrawPath(arrow, line);
            canvas.DrawPath(arrow, fill);
        }
        var face = SKRect.Create(_isRight ? 0 : Size.Width - Face, 0, Face, Face);
        canvas.Fill(face, Face / 2, Theme.Shade);
        canvas.Fill(face.Grow(-2.5f), Face / 2, _color.Lighter(0.55f), _color.Darker(0.8f));
    }
}
