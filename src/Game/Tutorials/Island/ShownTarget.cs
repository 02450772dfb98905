using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Ui;

namespace Velmor.Tutorials;

/// <summary>Something that is only pointed at: the lesson that lies over it does not cover it.</summary>
internal sealed class ShownTarget(GuideTarget target) : GuideTarget
{
    public override SKRect? Area => target.Area;

    public override bool IsCovered => false;

    public override Widget? Touch => null;

    public override bool IsPressedBy(Widget pressed) => false;

    public override void BringIntoView() => target.BringIntoView();
}
