using Velmor.Engine.Models;

namespace Velmor.Engine.Rendering.Views;

/// <summary>A ring on the ground, as below what is selected, with a lighter disc inside.</summary>
public sealed class CircleView : Sprites
{
    public float Radius { get; set; } = 1;

    public Rgb Colour { get; set; } = Rgb.White;

    public float Opacity { get; set; } = 1;

    /// <summary>Opacity of the disc within the ring.</summary>
    public float Fill { get; set; } = 0.2f;

    internal override void Draw(SpriteBatch batch)
    {
        batch.Flat(SpriteShape.Disc, Node.WorldPosition, Radius, Colour, Fill * Opacity);
        batch.Flat(SpriteShape.Ring, Node.WorldPosition, Radius, Colour, Opacity);
    }
}
