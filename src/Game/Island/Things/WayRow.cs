using Velmor.Engine.Ui;

namespace Velmor.Island;

/// <summary>A place or a step that brings something; where there is a way to it, a press leads there.</summary>
internal sealed class WayRow : Row
{
    public WayRow(string picture, string name, Action? go = null)
    {
        (Gap, Height, Name) = (8, 40, name);
        Add(new Icon(picture, 40) { Margin = (0, -3) });
        Add(new Label(name, Theme.Body with { Size = 15.5f }) { Grow = 1 });
        if (go is null)
            return;
        Add(new Icon("forward", 22) { Color = Theme.Blue, Edge = Theme.Cream });
        Solid = true;
        Clicked = go;
    }
}
