using SkiaSharp;

namespace Velmor.Engine.Rendering.Gpu;

/// <summary>
/// A picture as the graphics card wants it, with its smaller copies. Unlike the card's driver, this works beside the game,
/// and without a card it is several times as fast.
/// </summary>
internal sealed class MipPicture : IDisposable
{
    private readonly List<SKBitmap> _levels = [];

    public MipPicture(SKImage image)
    {
        var level = Bitmap(image.Width, image.Height);
        image.ReadPixels(level.Info, level.GetPixels(), level.RowBytes, 0, 0);
        while (level.Width > 1 || level.Height > 1)
        {
            var smaller = Bitmap(Math.Max(1, level.Width / 2), Math.Max(1, level.Height / 2));
            level.ScalePixels(smaller, new SKSamplingOptions(SKFilterMode.Linear));
            level = smaller;
        }
    }

    /// <summary>Each half the size of the one before.</summary>
    public IReadOnlyList<SKBitmap> Levels => _levels;

    public void Dispose() => _levels.ForEach(level => level.Dispose());

    private SKBitmap Bitmap(int width, int height)
    {
        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        _levels.Add(bitmap);
        return bitmap;
    }
}
