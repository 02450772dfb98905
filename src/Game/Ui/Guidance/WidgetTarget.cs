using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Ui;

/// <summary>A part of the interface, by the <see cref="Node.Name"/> that its panel gave it.</summary>
/// <param name="show">Has the camera look there, for a sign that stands over something in the world.</param>
/// <param name="icon">Picture of that thing.</param>
/// <param name="over">That thing itself, if a press on it does the same.</param>
public sealed class WidgetTarget(string name, Action? show = null, string icon = "search", Node? over = null) : GuideTarget
{
    private Widget? _found;

    public override SKRect? Area => Touch?.ScreenBounds;

    public override bool IsCovered => Touch is not { } widget || UiRoot.At(Middle(widget)) is not { } hit || !hit.IsWithin(widget);

    public override Widget? Touch => _found.Exists() && _found.ActiveInTree && _found.Name == name ? _found : _found = UiRoot.Find(name);

    public override bool IsPressedBy(Widget pressed) => Touch is { } widget && pressed.IsWithin(widget);

    public override bool IsPressedBy(Node pressed) => pressed == over;

    public override bool IsWithin(Widget pressed) => Touch is { } widget && widget.IsWithin(pressed);

    public override bool MovesView => show is not null;

    public override string Icon => icon;

    public override void BringIntoView()
    {
        if (show is not null)
        {
            show();
            return;
        }
        if (Touch is { } widget)
        {
            for (var node = widget.Parent; node is not null; node = node.Parent)
                (node as ScrollView)?.BringIntoView(widget);
            return;
        }
        foreach (var list in Modals.Top?.SelfAndDescendants(false).OfType<ScrollView>().ToArray() ?? [])
        {
            if (list.BringIntoView(name))
                return;
        }
    }

    public override string ToString() => name;

    private static SKPoint Middle(Widget widget) => widget.ToScreen(new(widget.Size.Width / 2, widget.Size.Height / 2));
}
