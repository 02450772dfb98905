/*
 * Renders scenes offscreen at 640 by 360 and judges the pixels: single points, the share of a
 * colour, or the difference between two pictures. Each test starts from a reset game loop and an
 * App that keeps its scenery, and Dispose resets the loop again. Show loads a scene and draws it
 * through App.Picture, while Shown runs a whole frame and captures the screen. Fixed pixel
 * positions depend on the window size, and the tolerances leave room for things that move with
 * time.
 */
using System.Numerics;
using SkiaSharp;
using Velmor.Art;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;

namespace Velmor.Tests;

/// <summary>Draws without a display and checks that on the picture is what must be there.</summary>
public sealed class PictureTests : IDisposable
{
    private readonly App _app;

    public PictureTests()
    {
        GameLoop.Reset();
        _app = new App(new WindowOptions("Test", 640, 360) { Offscreen = true });
        _app.Renderer.KeepsScenery = true;
        GameScenes.Register();
    }

    public void Dispose()
    {
        _app.Dispose();
        GameLoop.Reset();
    }

    [Fact]
    public void The_island_lies_green_in_a_blue_sea_with_the_town_hall_in_its_middle()
    {
        using var picture = Show("Island");
        var camera = Camera.Main!;
        Assert.True(IsBlue(picture.GetPixel(20, 350)) && IsBlue(picture.GetPixel(320, 355)), "no sea around the island");
        Assert.True(Share(picture, c => c.Green > c.Red && c.Green > c.Blue * 1.3f) > 0.06f, "no meadow");
        // The offset leads from the hall's origin to a point on its roof in world units; the
        // camera turns that into a pixel, so the check follows the hall if the view changes.
        var roof = camera.WorldToScreen(SceneManager.Find("Building 1001")!.WorldPosition + new Vector3(-1.2f, 3.4f, 1));
        Assert.True(IsBlue(picture.GetPixel((int)roof.X, (int)roof.Y)), "no blue roof");
    }

    [Fact]
    public void Scenery_that_is_kept_looks_as_if_it_were_drawn_anew()
    {
        using var start = Show("Island");
        var camera = Camera.Main!;
        camera.Node.Position += new Vector3(5, 0, 3);
        using var moved = Bitmap(_app.Picture(0));
        // Loads the island again and moves the camera before the first picture is drawn, so
        // nothing kept from the old view can enter. The camera is looked up anew because the scene
        // has been loaded afresh.
        using var fresh = Show("Island", () => Camera.Main!.Node.Position += new Vector3(5, 0, 3));
        // Makes sure that the move changed the view; otherwise the comparison below would pass
        // without testing the kept scenery.
        Assert.True(Difference(start, moved) > 0.3f, "the camera did not move");
        // What lives by time, such as people and waves, differs a little.
        Assert.True(Difference(fresh, moved) < 0.08f, $"{Difference(fresh, moved):P1} of the picture differs");
    }

    [Fact]
    public void Machines_with_and_without_a_graphics_card_show_the_same_island()
    {
        using var kept = Show("Island");
        _app.Renderer.KeepsScenery = false;
        using var live = Bitmap(_app.Picture(0));
        Assert.True(Difference(kept, live) < 0.08f, $"{Difference(kept, live):P1} of the picture differs");
    }

    [Fact]
    public void While_the_camera_moves_no_frame_has_a_hole()
    {
        _ = SceneManager.Load("IslandGrown");
        _app.Frame(1 / 60.0);
        var camera = Camera.Main!;
        for (int frame = 0; frame < 60; frame++)
        {
            _app.Frame(1 / 60.0);
            camera.Node.Position += new Vector3(MathF.Sin(frame * 0.2f), 0, MathF.Cos(frame * 0.13f)) * 0.5f;
            camera.Height *= 1 + MathF.Sin(frame * 0.15f) * 0.02f;
            using var picture = Shown();
            // A hole is a nearly black pixel: 6, 6, 6 adds up to 18 and counts, 7, 7, 7 does not.
            // Not a single one is allowed in any of the 60 frames.
            Assert.Equal(0, Share(picture, c => c.Red + c.Green + c.Blue < 20));
        }
    }

    [Fact]
    public void Whatever_moves_leaves_no_trail_while_the_camera_rests()
    {
        SceneManager.Register("A box at sea", scene =>
        {
            scene.Add(new Node("Camera") { Components = { new Camera { Height = 12 } } });
            scene.Add(new Node("Sea") { Components = { new Sea { Foam = 0 } } });
            var box = Engine.Models.Prefab.From(m => m.Box(0, 0, 0, 2, 2, 2, 0xFF0000));
            scene.Add(Engine.Rendering.Views.PrefabNodes.CreateNode(box, "Box"));
            scene.Add(new Node("Glow") { Components = { new Engine.Rendering.Views.CircleView { Colour = 0xFF0000, Fill = 1, Radius = 1 } } });
        });
        _ = SceneManager.Load("A box at sea");
        GameLoop.Step();
        var (moving, glowing) = (SceneManager.Find("Box")!, SceneManager.Find("Glow")!);
        // The box runs from x = -8 to 7.6 and the glow the other way, so both have passed over
        // much of the picture before it is taken.
        for (int frame = 0; frame < 40; frame++)
        {
            (moving.Position, glowing.Position) = (new(frame * 0.4f - 8, 0, 1), new(8 - frame * 0.4f, 0, -3));
            _app.Frame(1 / 60.0);
        }
        using var between = Shown();
        (moving.Active, glowing.Active) = (false, false);
        using var after = Shown();
        // The lower bound proves that something red was visible at all; without it, finding no red
        // afterwards would say nothing about trails.
        Assert.InRange(Share(between, IsRed), 0.005f, 0.12f);
        Assert.Equal(0, Share(after, c => c.Red > c.Blue));
        Assert.True(Share(after, c => c.Blue < 90) < 0.01f, "a shadow stays behind");
    }

    [Fact]
    public void A_building_that_is_removed_disappears_from_the_kept_scenery_and_nothing_else_does()
    {
        SceneManager.Register("One house", scene =>
        {
            scene.Add(new Node("Camera") { Components = { new Camera { Height = 12 } } });
            var house = Engine.Models.Prefab.From(m => m.Box(0, 0, 0, 3, 3, 3, 0xFF0000));
            foreach (int x in new[] { -5, 5 })
            {
                // The scenery role is what puts the house among the things that are kept between
                // pictures, which this test depends on.
                var node = Engine.Rendering.Views.PrefabNodes.CreateNode(house, $"House {x}", Engine.Rendering.Views.ModelRole.Scenery);
                node.Position = new(x, 0, 0);
                scene.Add(node);
            }
        });
        using var before = Show("One house");
        SceneManager.Find("House -5")!.Active = false;
        using var after = Bitmap(_app.Picture(0));
        Assert.True(IsRed(before.GetPixel(170, 150)) && IsRed(before.GetPixel(470, 150)));
        Assert.False(IsRed(after.GetPixel(170, 150)));
        Assert.True(IsRed(after.GetPixel(470, 150)));
        // Seen from behind, left and right change places: the remaining house at x = 5 moves from
        // pixel 470 to pixel 170. The removed one must not turn up at 470.
        Camera.Main!.Yaw = 180;
        using var fromBehind = Bitmap(_app.Picture(0));
        Assert.True(IsRed(fromBehind.GetPixel(170, 150)) && !IsRed(fromBehind.GetPixel(470, 150)));
    }

    [Fact]
    public void Pictures_of_things_fill_their_square_and_leave_its_corners_open()
    {
        Pictures.ShowIn(_app);
        // The first request finds nothing but orders the picture, and drawing the next frame makes
        // it. The frame itself is not needed and is thrown away.
        Assert.Null(_app.Pictures!.Find("3001"));
        _app.Picture(0).Dispose();
        using var coins = SKBitmap.FromImage(_app.Pictures.Find("3001"));
        Assert.Equal(0, coins.GetPixel(2, 2).Alpha);
        Assert.True(Share(coins, c => c.Alpha > 250 && c.Red > 180 && c.Blue < 120) > 0.2f, "no gold");
        Assert.InRange(Outline(coins).Left, 1, 24);
    }

    [Fact]
    public void An_island_waits_only_for_pictures_that_come()
    {
        Pictures.ShowIn(_app);
        Pictures.PrepareAll(_app);
        // Preparing only orders the pictures, so the wait is still open here and ends once a frame
        // has been drawn.
        Assert.False(Pictures.FirstSight().IsCompleted);
        _app.Picture(0).Dispose();
        Assert.True(Pictures.FirstSight().IsCompleted);
    }

    [Fact]
    public void Speakers_do_not_jump_when_they_open_their_mouths()
    {
        Pictures.ShowIn(_app);
        string[] figures = [.. Enum.GetValues<Character>().Select(character => Pictures.KeyOf(character, isFigure: true))];
        string[] expressions = ["", "-Talking", "-Blinking"];
        // Asks for all figures and expressions first, so that the single frame below can produce
        // them together.
        foreach (string key in figures.SelectMany(figure => expressions.Select(expression => figure + expression)))
            _app.Pictures!.Find(key);
        _app.Picture(0).Dispose();
        foreach (string figure in figures)
        {
            using var resting = SKBitmap.FromImage(_app.Pictures!.Find(figure));
            foreach (string expression in expressions[1..])
            {
                using var other = SKBitmap.FromImage(_app.Pictures.Find(figure + expression));
                // Guards against an expression that is drawn just like the resting figure, for
                // which the outline check would pass trivially.
                Assert.True(Difference(resting, other) > 0.001f, $"{figure}{expression} looks like the figure at rest");
                var (before, after) = (Outline(resting), Outline(other));
                Assert.True(Math.Abs(before.Left - after.Left) <= 1 && Math.Abs(before.Top - after.Top) <= 1
                    && Math.Abs(before.Right - after.Right) <= 1 && Math.Abs(before.Bottom - after.Bottom) <= 1,
                    $"{figure}{expression} jumps from {before} to {after}");
            }
        }
    }

    /// <summary>
    /// The change runs after the scene has been loaded and stepped but before the first picture, so
    /// it can reach Camera.Main and still affects all that is drawn.
    /// </summary>
    private SKBitmap Show(string scene, Action? change = null)
    {
        _ = SceneManager.Load(scene);
        GameLoop.Step();
        change?.Invoke();
        return Bitmap(_app.Picture(0.1));
    }

    /// <summary>Draws a frame as the player sees it, and takes that.</summary>
    private SKBitmap Shown()
    {
        SKImage? shown = null;
        // The capture is asked for before the frame is run, and the callback fills the variable.
        // It must have been called by the time the method returns, since the image is used without
        // a null check.
        Screen.Capture(image => shown = image);
        _app.Frame(1 / 60.0);
        GameLoop.Step(0);
        return Bitmap(shown!);
    }

    /// <summary>
    /// Takes over the image and disposes it after copying. Images from App.Pictures are therefore
    /// converted directly instead, as the tests ask for them again later.
    /// </summary>
    private static SKBitmap Bitmap(SKImage image)
    {
        using (image)
            return SKBitmap.FromImage(image);
    }

    private static SKRectI Outline(SKBitmap picture)
    {
        // Pixels lie row by row, so with a width of 100 index 250 is x = 50, y = 2. Faint pixels
        // with an alpha of 100 or less do not count towards the outline.
        var filled = picture.Pixels.Index().Where(pixel => pixel.Item.Alpha > 100)
            .Select(pixel => (X: pixel.Index % picture.Width, Y: pixel.Index / picture.Width)).ToArray();
        // Right and bottom are the last filled pixels themselves, not one past them. A picture
        // without filled pixels makes Min throw.
        return new(filled.Min(at => at.X), filled.Min(at => at.Y), filled.Max(at => at.X), filled.Max(at => at.Y));
    }

    private static bool IsBlue(SKColor c) => c.Blue > c.Red * 1.25f;

    private static bool IsRed(SKColor c) => c.Red > c.Blue * 2 && c.Red > 90;

    private static float Share(SKBitmap picture, Func<SKColor, bool> matches) => picture.Pixels.Count(matches) / (float)(picture.Width * picture.Height);

    /// <summary>
    /// Counts a pixel as different when its three channel differences add up to more than 40: 20,
    /// 15 and 5 still pass as equal. Both pictures must have the same size, because pixels are
    /// paired by index and the count is divided by the size of the first.
    /// </summary>
    private static float Difference(SKBitmap one, SKBitmap other) => one.Pixels.Zip(other.Pixels)
        .Count(pair => Math.Abs(pair.First.Red - pair.Second.Red)
            + Math.Abs(pair.First.Green - pair.Second.Green)
            + Math.Abs(pair.First.Blue - pair.Second.Blue) > 40)
        / (float)(one.Width * one.Height);
}
