namespace Velmor.Engine.Ui;

/// <summary>Space on the four sides. Start is left, or right where the text runs from right to left.</summary>
public readonly record struct Edges(float Start, float Top, float End, float Bottom)
{
    public Edges(float all) : this(all, all, all, all) { }

    public Edges(float sides, float topAndBottom) : this(sides, topAndBottom, sides, topAndBottom) { }

    public float Horizontal => Start + End;
    public float Vertical => Top + Bottom;

    public static implicit operator Edges(float all) => new(all);

    public static implicit operator Edges((float Sides, float TopAndBottom) e) => new(e.Sides, e.TopAndBottom);

    public static implicit operator Edges((float Start, float Top, float End, float Bottom) e) => new(e.Start, e.Top, e.End, e.Bottom);
}
