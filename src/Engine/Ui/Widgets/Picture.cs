using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>An image, as large as it fits; one that is still being made appears when it is ready.</summary>
public class Picture : Widget
{
    private SKImage? _source;
    private Func<SKImage?>? _later;

    public Picture(SKImage? source = null) => _source = source;

    public SKImage? Source
    {
        get => _source;
        set
        {
            if (_source == value)
                return;
            _source = value;
            Invalidate();
            if (float.IsNaN(Width) || float.IsNaN(Height))
                InvalidateLayout();
        }
    }

    /// <summary>Asked each frame while the picture shows, until it has an image.</summary>
    public Func<SKImage?>? Later
    {
        set
        {
            _later = value;
            Source = value?.Invoke();
            Await();
        }
    }

    protected override bool IsPainted => _source is not null;

    protected internal override void ActiveInTreeChanged()
    {
        base.ActiveInTreeChanged();
        Await();
    }

    protected override SKSize MeasureContent(SKSize available)
        => _source is null ? default : new SKSize(MathF.Min(_source.Width, available.Width), MathF.Min(_source.Height, available.Height));

    protected override void Paint(SKCanvas canvas)
    {
        var source = new SKSize(_source!.Width, _source.Height);
        var area = SKRect.Create(Size);
        canvas.DrawImage(_source, area.AspectFit(source), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }

    private void Await()
    {
        if (ActiveInTree && _source is null && _later is not null)
            Motion.Run(this, _ => ActiveInTree && _later is not null && (Source = _later()) is null, "later");
    }
}
