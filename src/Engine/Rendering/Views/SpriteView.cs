/*
 * Draws one picture at its node's world position, without turning it in the picture plane.
 */
using System.Numerics;
using SkiaSharp;
using Velmor.Engine.Models;

namespace Velmor.Engine.Rendering.Views;

/// <summary>A picture that always faces the camera.</summary>
public sealed class SpriteView : Sprites
{
    public SKImage? Picture { get; set; }

    public Vector2 Size { get; set; } = Vector2.One;

    public Rgb Colour { get; set; } = Rgb.White;

    public float Opacity { get; set; } = 1;

    internal override void Draw(SpriteBatch batch)
    {
        // Without a picture nothing is drawn. Size is halved for the batch: 1 by 1 becomes 0.5 by
        // 0.5.
        if (Picture is { } picture)
            batch.Facing(batch.Picture(picture), Node.WorldPosition, Size / 2, 0, Colour, Opacity);
    }
}
