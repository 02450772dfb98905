using SkiaSharp;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Players;

namespace Velmor.Game.Tests.Fight;

/// <summary>A fight drawn without a display: what a player must see is on the picture.</summary>
public sealed class FightPictureTests : IDisposable
{
    private readonly App _app;

    public FightPictureTests()
    {
        _ = ContentFolder.Game;
        GameLoop.Reset();
        _app = new App(new WindowOptions("Test", 640, 360) { Offscreen = true });
        GameScenes.Register();
    }

    public void Dispose()
    {
        _app.Dispose();
        GameLoop.Reset();
    }

    [Fact]
    public void Two_armies_in_their_colours_meet_on_a_meadow_above_the_hand()
    {
        SceneManager.Load("FightDemoMarks");
        GameLoop.Step();
        using var empty = Picture(0.5);
        SceneManager.Load("FightDemo");
        GameLoop.Step();
        using var full = Picture(3);
        var field = new SKRectI(200, 60, 440, 250);
        Assert.True(Share(empty, field, c => c.Green > c.Red && c.Green > c.Blue * 1.3f) > 0.3f, "no meadow");
        Assert.True(Share(full, field, IsBlue) > Share(empty, field, IsBlue) + 0.01f, "no blue army");
        Assert.True(Share(full, field, IsRed) > Share(empty, field, IsRed) + 0.02f, "no red army");
        Assert.True(Share(full, new(205, 272, 435, 288), c => c.Blue > c.Green * 1.6f && c.Red > c.Green * 1.3f) > 0.15f, "no energy");
    }

    private static bool IsBlue(SKColor c) => c.Blue > 150 && c.Blue > c.Red * 2.2f && c.Blue > c.Green * 1.25f;

    private static bool IsRed(SKColor c) => c.Red > 140 && c.Red > c.Green * 2 && c.Red > c.Blue * 2;

    private SKBitmap Picture(double after)
    {
        using var image = _app.Picture(after);
        return SKBitmap.FromImage(image);
    }

    private static float Share(SKBitmap picture, SKRectI part, Func<SKColor, bool> matches)
    {
        int found = 0;
        for (int y = part.Top; y < part.Bottom; y++)
        {
            for (int x = part.Left; x < part.Right; x++)
                found += matches(picture.GetPixel(x, y)) ? 1 : 0;
        }
        return found / (float)(part.Width * part.Height);
    }
}
