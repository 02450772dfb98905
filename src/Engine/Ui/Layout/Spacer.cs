namespace Velmor.Engine.Ui;

/// <summary>Empty room: of a given size, or all that is left.</summary>
public sealed class Spacer : Widget
{
    public Spacer() => Grow = 1;

    public Spacer(float size) => Width = Height = size;
}
