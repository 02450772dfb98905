using System.Numerics;
using Velmor.Engine.Models;

namespace Velmor.Engine.Rendering.Views;

/// <summary>A line through places in the world, as wide everywhere, that always shows its broad side.</summary>
public sealed class LineView : Sprites
{
    public IReadOnlyList<Vector3> Points { get; set; } = [];

    public float Width { get; set; } = 0.1f;

    public Rgb Colour { get; set; } = Rgb.White;

    public float Opacity { get; set; } = 1;

    /// <summary>Length of dashes and of the gaps between them; 0 draws without gaps.</summary>
    public float Dash { get; set; }

    internal override void Draw(SpriteBatch batch)
    {
        float walked = 0;
        for (int i = 1; i < Points.Count; i++)
        {
            var (from, to) = (Points[i - 1], Points[i]);
            float length = Vector3.Distance(from, to);
            if (Dash <= 0)
            {
                batch.Line(from, to, Width, Colour, Opacity);
                continue;
            }
            for (float at = -(walked % (Dash * 2)); at < length; at += Dash * 2)
            {
                float start = MathF.Max(0, at), end = MathF.Min(length, at + Dash);
                if (end > start)
                    batch.Line(Vector3.Lerp(from, to, start / length), Vector3.Lerp(from, to, end / length), Width, Colour, Opacity);
            }
            walked += length;
        }
    }
}
