/*
 * Renders one large model picture at seven sizes and packs them as PNGs into a Windows icon file.
 * Run waits for the picture, has Draw make each size, then writes header, table and image data in
 * that order. Draw crops to the visible shape that ShapeIn finds.
 */
using SkiaSharp;
using Velmor.Art;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Rendering;
using Velmor.Engine.Ui;

namespace Velmor.Benchmarks;

/// <summary>Draws the program's icon: the letter of the game's name that grins.</summary>
internal static class IconDrawing
{
    private const int Cookie = 3504, Entry = 16;

    private static readonly int[] s_sizes = [16, 24, 32, 48, 64, 128, 256];

    private static readonly SKColor s_rim = Theme.Rgb(0x6A2A1C);

    public static void Run(string file)
    {
        using var app = new App(new WindowOptions("Icon") { Offscreen = true });
        Pictures.ShowIn(app);
        // Pictures are made by DrawNext, so it is called until the wanted one can be found.
        SKImage? cookie;
        while ((cookie = app.Pictures!.Find(Pictures.KeyOfLarge(Cookie), ModelPictures.Large)) is null)
            app.Pictures.DrawNext();
        byte[][] pictures = [.. s_sizes.Select(size => Draw(cookie, size))];

        // A table of the pictures, then the pictures themselves.
        using var icon = new BinaryWriter(File.Create(file));
        // The header is three 16-bit numbers: reserved 0, type 1 for an icon, and the number of
        // pictures.
        foreach (int head in new[] { 0, 1, s_sizes.Length })
            icon.Write((ushort)head);
        // Offset of the first picture, behind the header and seven entries: 6 + 16 * 7 = 118.
        int place = 6 + Entry * s_sizes.Length;
        foreach (var (size, picture) in s_sizes.Zip(pictures))
        {
            icon.Write((byte)size); // 256 is written as 0.
            icon.Write((byte)size);
            // Two single bytes in one: no palette, and a reserved 0.
            icon.Write((ushort)0);
            // One colour plane, then 32 bits per pixel.
            icon.Write((ushort)1);
            icon.Write((ushort)32);
            icon.Write(picture.Length);
            // Offsets count from the start of the file, so the pictures must follow in the same
            // order as their entries.
            icon.Write(place);
            place += picture.Length;
        }
        foreach (byte[] picture in pictures)
            icon.Write(picture);
    }

    /// <summary>As large as the square allows, with the letters' brown rim, without which it would be lost on a bright task bar.</summary>
    private static byte[] Draw(SKImage cookie, int size)
    {
        const int RimSteps = 32;
        using var pixels = SKBitmap.FromImage(cookie);
        var shape = ShapeIn(pixels);
        // The rim is taken off both sides before scaling. Size 16 would get 0.72 and is raised to
        // 1, leaving 14 pixels for the longer side.
        float rim = MathF.Max(1, size * 0.045f), zoom = (size - 2 * rim) / MathF.Max(shape.Width, shape.Height);
        var place = SKRect.Create((size - shape.Width * zoom) / 2, (size - shape.Height * zoom) / 2, shape.Width * zoom, shape.Height * zoom);
        using var surface = PaintSurface.Create(size, size);
        using var brown = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(s_rim, SKBlendMode.SrcIn) };
        var fine = new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear);
        // The rim is the shape itself in brown, drawn 32 times around a circle; the coloured
        // picture has to come last to cover the middle.
        for (int step = 0; step < RimSteps; step++)
        {
            var (sin, cos) = MathF.SinCos(step * MathF.Tau / RimSteps);
            surface.Canvas.DrawImage(cookie, shape, SKRect.Create(place.Left + cos * rim, place.Top + sin * rim, place.Width, place.Height), fine, brown);
        }
        surface.Canvas.DrawImage(cookie, shape, place, fine);
        using var picture = surface.Snapshot();
        using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    private static SKRect ShapeIn(SKBitmap picture)
    {
        var shape = SKRectI.Empty;
        for (int y = 0; y < picture.Height; y++)
        {
            for (int x = 0; x < picture.Width; x++)
            {
                // Faint edges and shadows up to half opacity do not widen the box. The first pixel
                // replaces the empty rectangle, so that the corner at 0, 0 is not drawn into it.
                if (picture.GetPixel(x, y).Alpha > 128)
                    shape = shape.IsEmpty ? SKRectI.Create(x, y, 1, 1) : SKRectI.Union(shape, SKRectI.Create(x, y, 1, 1));
            }
        }
        return shape;
    }
}
