using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>A small red number on the corner of something; 0 hides it.</summary>
public sealed class Badge : Widget
{
    private readonly Label _label = new("", new TextLook(14, Theme.White, Theme.Rgb(0x8A1418)) { OutlineWidth = 0.12f }) { TextAlign = Align.Center };
    private int _count;

    public Badge(int count = 0)
    {
        IsFlat = Floats = true;
        (AlignX, AlignY) = (Align.End, Align.Start);
        (Height, MinWidth) = (24, 24);
        Padding = (6, 0);
        Margin = (0, -9, -9, 0);
        Add(_label);
        Active = false;
        Count = count;
    }

    public int Count
    {
        get => _count;
        set
        {
            if (value > _count && ActiveInTree)
                this.Bounce(0.3f);
            _count = value;
            _label.Text = value > 99 ? "99+" : value.Grouped();
            Active = value > 0;
        }
    }

    protected override bool IsPainted => true;

    protected override float Bleed => 4;

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        canvas.Shadow(area, 12, 3, 90, 2);
        canvas.Fill(area, 12, Theme.White);
        canvas.Fill(area.Grow(-2.2f), 10, Theme.Rgb(0xF2584E), Theme.Rgb(0xD92A26));
    }
}
