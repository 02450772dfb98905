namespace Velmor.Engine.Ui;

/// <summary>Something that is needed, with a mark that says whether it is there.</summary>
public sealed class Requirement : Row
{
    public Requirement(string icon, string text, bool isMet)
    {
        Gap = 6;
        Add(new CheckMark(isMet));
        Add(new Icon(icon, 32));
        Add(new Label(text, Theme.Body with { Color = isMet ? Theme.Body.Color : Theme.Missing }) { Grow = 1 });
    }
}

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

    protected override void Paint(SkiaSharp.SKCanvas canvas)
    {
        var area = SkiaSharp.SKRect.Create(Size);
        var color = _good ? Theme.Rgb(0x4DB83A) : Theme.Rgb(0xE0503C);
        canvas.Fill(area, area.Width / 2, Theme.Ink);
        canvas.Fill(area.Grow(-2), area.Width / 2 - 2, color.Lighter(0.2f), color);
        canvas.Symbol(_good ? "check" : "close", area.MidX, area.MidY, area.Width * 0.75f, Theme.White, default);
    }
}
