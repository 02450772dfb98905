using SkiaSharp;

namespace Velmor.Engine.Ui;

public enum Side
{
    Start,
    Top,
    End,
    Bottom,
    Fill,
}

/// <summary>Children take a side each, in their order; the one without a side fills what remains.</summary>
public class Dock : Widget
{
    private float _gap = 8;

    public float Gap { get => _gap; set => SetLayout(ref _gap, value); }

    protected override SKSize MeasureContent(SKSize available)
    {
        var used = new SKSize();
        var need = new SKSize();
        foreach (var child in Shown)
        {
            child.Measure(new SKSize(MathF.Max(0, available.Width - used.Width), MathF.Max(0, available.Height - used.Height)));
            var size = child.Desired;
            need.Width = MathF.Max(need.Width, used.Width + size.Width);
            need.Height = MathF.Max(need.Height, used.Height + size.Height);
            if (child.Side is Side.Start or Side.End)
                used.Width += size.Width + _gap;
            else if (child.Side is Side.Top or Side.Bottom)
                used.Height += size.Height + _gap;
        }
        return need;
    }

    protected override void ArrangeContent(SKRect area)
    {
        foreach (var child in Shown)
        {
            var size = child.Desired;
            switch (child.Side)
            {
                case Side.Start:
                    child.Arrange(new SKRect(area.Left, area.Top, area.Left + size.Width, area.Bottom));
                    area.Left += size.Width + _gap;
                    break;
                case Side.End:
                    child.Arrange(new SKRect(area.Right - size.Width, area.Top, area.Right, area.Bottom));
                    area.Right -= size.Width + _gap;
                    break;
                case Side.Top:
                    child.Arrange(new SKRect(area.Left, area.Top, area.Right, area.Top + size.Height));
                    area.Top += size.Height + _gap;
                    break;
                case Side.Bottom:
                    child.Arrange(new SKRect(area.Left, area.Bottom - size.Height, area.Right, area.Bottom));
                    area.Bottom -= size.Height + _gap;
                    break;
                default:
                    child.Arrange(area);
                    break;
            }
        }
    }
}
