using SkiaSharp;
using Velmor.Engine;
using Velmor.Engine.Platform;

namespace Velmor;

/// <summary>The window opens as the player left it.</summary>
internal static class GameWindow
{
    private const string Title = "Velmor", WidthKey = "window_width", HeightKey = "window_height", FullScreenKey = "window_full";

    public static App Open(CommandLine options)
    {
        var plain = new WindowOptions(Title) { Offscreen = options.Picture is not null };
        if (options.Size is var (width, height))
            return new(plain with { Width = width, Height = height });
        return new(plain.Offscreen ? plain : plain with
        {
            Icon = ReadIcon(),
            FollowsScale = !StoredSettings.Has(WidthKey),
            Width = StoredSettings.GetInt(WidthKey, plain.Width),
            Height = StoredSettings.GetInt(HeightKey, plain.Height),
            FullScreen = StoredSettings.GetInt(FullScreenKey) > 0,
        });
    }

    public static void Remember(App app)
    {
        var left = app.Window;
        StoredSettings.Set(WidthKey, left.Width);
        StoredSettings.Set(HeightKey, left.Height);
        StoredSettings.Set(FullScreenKey, left.FullScreen ? 1 : 0);
        StoredSettings.Flush();
    }

    /// <summary>All pictures of the program's icon: after six bytes, sixteen for each tell where it lies.</summary>
    private static SKBitmap[] ReadIcon()
    {
        using var resource = typeof(GameWindow).Assembly.GetManifestResourceStream("velmor.ico")!;
        using var reader = new BinaryReader(resource);
        byte[] icon = reader.ReadBytes((int)resource.Length);
        return [.. Enumerable.Range(0, BitConverter.ToUInt16(icon, 4)).Select(number =>
        {
            int entry = 6 + 16 * number, length = BitConverter.ToInt32(icon, entry + 8), place = BitConverter.ToInt32(icon, entry + 12);
            using var data = new MemoryStream(icon, place, length);
            using var codec = SKCodec.Create(data);
            return SKBitmap.Decode(codec, codec.Info with { ColorType = SKColorType.Rgba8888, AlphaType = SKAlphaType.Unpremul });
        })];
    }
}
