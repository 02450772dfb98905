/*
 * Builds the levels of a MipPicture from a tiny picture of odd width and checks their sizes and
 * colours. Sizes are halved and rounded down but not below 1: 5 × 2, then 2 × 1, then 1 × 1.
 */
using SkiaSharp;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Tests.Rendering;

public class MipPictureTests
{
    [Fact]
    public void Each_level_halves_the_one_before_and_keeps_its_average_colour()
    {
        using var surface = SKSurface.Create(new SKImageInfo(5, 2, SKColorType.Bgra8888, SKAlphaType.Premul));
        surface.Canvas.Clear(SKColors.Red);
        using var blue = new SKPaint { Color = SKColors.Blue };
        // The lower of the two rows turns blue, so each smaller level mixes equal parts of red and
        // blue: 255 / 2 is about 127.
        surface.Canvas.DrawRect(0, 1, 5, 1, blue);
        using var image = surface.Snapshot();

        using var picture = new MipPicture(image);
        Assert.Equal([(5, 2), (2, 1), (1, 1)], picture.Levels.Select(level => (level.Width, level.Height)));
        foreach (var level in picture.Levels.Skip(1))
        {
            var colour = level.GetPixel(0, 0);
            Assert.InRange(colour.Red, 126, 129);
            Assert.InRange(colour.Blue, 126, 129);
            Assert.Equal(255, colour.Alpha);
        }
    }
}
