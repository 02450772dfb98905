/*
 * Drives the island's camera and tap handling with made-up pointer, wheel and pinch events, then
 * checks which places opened and where the view ended up. The constructor loads a scene with two
 * tagged spheres under fixed pixels and gives each tag a callback that writes the node's name to a
 * shared list. The helpers at the end turn a pixel into an event, offer it to the interface first
 * and step the game loop once. Loop, screen and scene manager are static, so they are set up
 * afresh before each test and reset after it.
 */
using System.Numerics;
using Velmor.Engine;
using Velmor.Engine.Picking;
using Velmor.Engine.Platform;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Ui;

namespace Velmor.Tests.Island;

public sealed class IslandInputTests : IDisposable
{
    /// <summary>
    /// The constructor puts its nodes under the first two pixels. It places nothing under the
    /// third, so a press there has neither of them to hit.
    /// </summary>
    private static readonly Vector2 s_left = new(500, 360), s_right = new(800, 360), s_sea = new(640, 640);

    /// <summary>
    /// Names in the order of opening. Comparing the whole list also catches a place that opens
    /// twice.
    /// </summary>
    private readonly List<string> _opened = [];
    private readonly CameraClickOnObject _island;

    /// <summary>
    /// The screen size comes first because pixels are later turned into ground points. The scene is
    /// loaded and stepped before the island is read, since the builder that assigns it is called by
    /// the scene manager, not here.
    /// </summary>
    public IslandInputTests()
    {
        GameLoop.Reset();
        Screen.Size = new(1280, 720);
        CameraClickOnObject? island = null;
        SceneManager.Register("Taps", scene => island = IslandControls.AddTo(scene));
        SceneManager.Load("Taps");
        GameLoop.Step();
        _island = island!;
        // Node name, tag and entry key are the same string, so what lands in the list tells which
        // tag was looked up.
        foreach (var (name, pixel) in new[] { ("Left", s_left), ("Right", s_right) })
        {
            SceneManager.Current!.Add(new Node(name)
            {
                Tag = name,
                Position = Camera.Main!.ScreenToGround(pixel),
                Components = { new SphereCollider { Radius = 1 } },
            });
            _island.Entries.Add(name, place => _opened.Add(place.Name));
        }
        GameLoop.Step();
    }

    public void Dispose()
    {
        GameLoop.Reset();
        // One test sets other screen sizes, so the size is put back for whatever runs next.
        Screen.Size = new(1280, 720);
    }

    /// <summary>
    /// The press is held from one frame of 0.01 s up to 20 frames of 0.1 s, which is 2 s, besides
    /// the frame that the press itself steps. Neither length nor frame rate may turn it into
    /// something other than a tap.
    /// </summary>
    [Theory]
    [InlineData(1, 0.01)]
    [InlineData(25, 0.01)]
    [InlineData(1, 0.3)] // A slow machine sees press and release late, and apart.
    [InlineData(20, 0.1)]
    public void A_press_without_movement_reaches_the_thing_under_it_however_calm_it_is(int frames, double seconds)
    {
        Press(s_left);
        for (int i = 0; i < frames; i++)
            GameLoop.Step(seconds);
        Release(s_left);
        Assert.Equal(["Left"], _opened);
    }

    [Fact]
    public void A_press_counts_for_what_it_began_on_wherever_the_view_has_gone()
    {
        Press(s_left);
        CameraMover.CM!.canLerp = true;
        // The goal is the ground 300 pixels left of the press, so the view slides away from the
        // node while the finger stays where it is.
        CameraMover.CM.GoToDestination(Camera.Main!.ScreenToGround(s_left - new Vector2(300, 0)));
        for (int i = 0; i < 30; i++)
            GameLoop.Step();
        // Guards the test itself: had the view hardly moved, the result below would not tell where
        // a press began from where it ended.
        Assert.True(Vector2.Distance(s_left, Camera.Main.WorldToScreen(SceneManager.Find("Left")!.WorldPosition)) > 100);
        Release(s_left);
        Assert.Equal(["Left"], _opened);
    }

    [Fact]
    public void A_place_clicks_once_whether_it_is_tapped_or_a_button_leads_there()
    {
        // A tap opens its place through the island, the button through its own Clicked callback.
        // Two sounds for two openings show that neither way is silent and that the button does not
        // click a second time for the place it opens.
        var sounds = new List<string>();
        UiRoot.Sound = sounds.Add;
        Tap(s_left);
        new Face("Airship") { Clicked = () => _island.Entries.Open(SceneManager.Find("Right")!) }.Click();
        // The hook is static, so it is unhooked before the assertions, which may throw.
        UiRoot.Sound = null;
        Assert.Equal(["Left", "Right"], _opened);
        Assert.Equal(["defaultclick", "defaultclick"], sounds);
    }

    [Fact]
    public void A_release_that_another_window_got_costs_no_later_tap()
    {
        // This press gets no release. Losing the focus has to end it, or the tap on the right
        // would be mixed up with a press that began on the left.
        Press(s_left);
        GameLoop.SetFocus(false);
        GameLoop.SetFocus(true);
        Tap(s_right);
        Assert.Equal(["Right"], _opened);
    }

    [Fact]
    public void A_drag_between_two_slow_frames_moves_the_island_and_taps_nothing()
    {
        var grip = Camera.Main!.ScreenToGround(s_left);
        // All four events go out without a step between them, so they meet in one frame. The
        // finger goes 40 pixels out and comes back to 12, and the ground must follow to 12, the
        // last position, while the 40 still rule out a tap.
        foreach (var (kind, x) in new[] { (InputKind.PointerDown, 0), (InputKind.PointerMove, 40), (InputKind.PointerMove, 12), (InputKind.PointerUp, 12) })
            WorldInput.Send(new(kind, X: s_left.X + x, Y: s_left.Y, Button: PointerButton.Left));
        // Gives the view time to come to rest before the ground point is measured, to within 2
        // pixels.
        for (int i = 0; i < 90; i++)
            GameLoop.Step();
        Assert.Empty(_opened);
        Assert.Equal(s_left.X + 12, Camera.Main.WorldToScreen(grip).X, 2f);
    }

    [Fact]
    public void Nothing_opens_by_a_drag_or_a_slip_or_under_a_window()
    {
        // First a drag from one place to the other, then a slip of 30 pixels that returns to its
        // start. The second ends on the very pixel it began on, so comparing only the two ends
        // would wrongly call it a tap.
        Press(s_left);
        Release(s_right);
        Press(s_left);
        Move(s_left + new Vector2(30, 0));
        Move(s_left);
        Release(s_left);
        var window = new Panel("In the way") { LeavesView = true };
        window.Open();
        Press(s_left);
        Release(s_left);
        Assert.Empty(_opened);

        window.Close();
        for (int i = 0; i < 20; i++)
            GameLoop.Step();
        // The drags above may have shifted the view, so the pixel is worked out anew from the
        // node's position.
        Tap(Camera.Main!.WorldToScreen(SceneManager.Find("Right")!.WorldPosition));
        Assert.Equal(["Right"], _opened);
    }

    [Fact]
    public void A_guide_that_insists_lets_only_its_place_be_tapped()
    {
        var guide = new Guide();
        SceneManager.Current!.Add(new Node("Guide") { Components = { guide } });
        GameLoop.Step();
        var right = SceneManager.Find("Right")!;
        // While this forced step waits for the right place, the tap on the left must open nothing.
        guide.Lead([new() { Target = new PlaceTarget(right, 0, () => _island.HitSorter(right), () => { }) }], isForced: true);
        GameLoop.Step();
        Tap(s_left);
        Assert.Empty(_opened);
        Tap(s_right);
        // Two more frames let the guide see that its only step is done, after which the left place
        // answers again.
        GameLoop.Step();
        GameLoop.Step();
        Tap(s_left);
        Assert.Equal(["Right", "Left"], _opened);
    }

    [Fact]
    public void Goods_taken_from_the_house_instead_of_the_sign_over_it_lead_on()
    {
        var guide = new Guide();
        SceneManager.Current!.Add(new Node("Guide") { Components = { guide } });
        UiRoot.OfOrder(0).Add(new Overlay { Name = "Ready", Width = 20, Height = 20, Solid = true });
        var (house, left) = (SceneManager.Find("Right")!, SceneManager.Find("Left")!);
        // The first step points at a small widget but names the house as what lies under it, and
        // it ends once Right has opened. Tapping the house must therefore lead on to the second
        // step just as the widget would.
        guide.Lead([
            new() { Target = new WidgetTarget("Ready", static () => { }, over: house), Until = () => _opened.Contains("Right") },
            new() { Target = new PlaceTarget(left, 0, () => { }, () => { }) },
        ]);
        GameLoop.Step();
        Tap(s_right);
        GameLoop.Step();
        GameLoop.Step();
        Assert.Equal("Left", $"{guide.Target}");
    }

    [Fact]
    public void The_island_stays_under_the_finger_and_glides_on_when_it_lets_go()
    {
        // The ground point first touched is the measure: after each move it must lie within 2
        // pixels of the finger.
        var grip = Camera.Main!.ScreenToGround(s_sea);
        Press(s_sea);
        for (int i = 1; i <= 6; i++)
        {
            var finger = s_sea + new Vector2(-15 * i, -5 * i);
            Move(finger);
            Assert.True(Vector2.Distance(finger, Camera.Main.WorldToScreen(grip)) < 2, $"the ground slips at {finger}");
        }
        // Releases on the pixel of the sixth move, 6 times (-15, -5), so the release itself adds
        // no movement.
        Release(s_sea + new Vector2(-90, -30));
        GameLoop.Step();
        // Taken one frame after the release, so the further 5 units in X can come only from
        // gliding. A finger going left drives the view towards greater X.
        var released = CameraMover.CM!.View;
        for (int i = 0; i < 60; i++)
            GameLoop.Step();
        Assert.True(CameraMover.CM.View.X > released.X + 5, "it stops dead");
    }

    [Fact]
    public void The_wheel_zooms_around_the_pointer_and_never_beyond_its_ends()
    {
        // Off the screen's centre at (640, 360) on purpose, because zooming around the centre
        // would leave a point there in place and prove nothing.
        var corner = new Vector2(820, 300);
        var below = Camera.Main!.ScreenToGround(corner);
        Wheel(corner, 1);
        Assert.True(Vector2.Distance(corner, Camera.Main.WorldToScreen(below)) < 3);
        // Far more steps than needed, so the zoom must stop exactly at its near end. Zoom gets
        // smaller as the view comes closer.
        for (int i = 0; i < 20; i++)
            Wheel(corner, 1);
        Assert.Equal(ViewBounds.Nearest, CameraMover.CM!.Zoom);
        for (int i = 0; i < 30; i++)
            Wheel(corner, -1);
        Assert.InRange(CameraMover.CM.Zoom, 50, ViewBounds.Farthest);
    }

    [Fact]
    public void Two_fingers_zoom_and_neither_of_them_taps()
    {
        float before = CameraMover.CM!.Zoom;
        // Two pointer numbers make these two fingers. The events go straight to the island, and no
        // frame passes before the pinch.
        foreach (var (finger, pixel) in new[] { (1L, s_left), (2L, s_right) })
            WorldInput.Send(new InputEvent(InputKind.PointerDown, X: pixel.X, Y: pixel.Y, Pointer: finger));
        WorldInput.Send(new InputEvent(InputKind.Pinch, DeltaX: 1.2f));
        GameLoop.Step();
        foreach (var (finger, pixel) in new[] { (1L, s_left), (2L, s_right) })
            WorldInput.Send(new InputEvent(InputKind.PointerUp, X: pixel.X, Y: pixel.Y, Pointer: finger));
        // A pinch of 1.2 divides the zoom: 60 would become 50.
        Assert.Equal(before / 1.2f, CameraMover.CM.Zoom, 0.1f);
        Assert.Empty(_opened);
        // A plain tap afterwards must not count as a drag, which it would if a finger were still
        // thought to be down.
        Tap(s_sea);
        Assert.False(CameraHandler.wasDragging);
    }

    [Theory]
    [InlineData(1024, 768)]
    [InlineData(1280, 720)]
    [InlineData(3440, 1440)]
    [InlineData(400, 1000)]
    public void The_view_never_leaves_the_island(int width, int height)
    {
        Screen.Size = new(width, height);
        var (mover, bounds) = (CameraMover.CM!, CameraMover.CM!.Bounds);
        // Asks for a far wider view than the island offers. The checks read back the zoom that was
        // really granted.
        mover.ZoomTo(1000, default, atOnce: true);
        foreach (var corner in new Vector2[] { new(-9999, -9999), new(9999, 9999) })
        {
            mover.Goal = corner;
            for (int i = 0; i < 200; i++)
                GameLoop.Step();
            // Zoom is half the visible height in ground units, and the width follows from the
            // screen's shape: at 400 by 1000 half the width is 0.4 times the zoom, at 3440 by 1440
            // about 2.4 times.
            var half = new Vector2(mover.Zoom * width / height, mover.Zoom);
            Assert.True((mover.View - half).X >= bounds.Least.X - 0.1f && (mover.View - half).Y >= bounds.Least.Y - 0.1f, $"{mover.View} at {mover.Zoom}");
            Assert.True((mover.View + half).X <= bounds.Most.X + 0.1f && (mover.View + half).Y <= bounds.Most.Y + 0.1f, $"{mover.View} at {mover.Zoom}");
        }
    }

    private static void Tap(Vector2 pixel)
    {
        Press(pixel);
        Release(pixel);
    }

    private static void Press(Vector2 pixel) => Send(InputKind.PointerDown, pixel);

    private static void Release(Vector2 pixel) => Send(InputKind.PointerUp, pixel);

    private static void Move(Vector2 pixel) => Send(InputKind.PointerMove, pixel);

    private static void Wheel(Vector2 pixel, float steps)
    {
        Send(InputKind.Wheel, pixel, steps);
        // Lets the zoom settle, so that callers measure its end and not a point on the way.
        for (int i = 0; i < 60; i++)
            GameLoop.Step();
    }

    /// <summary>As the window does it: what the interface does not want goes to the island.</summary>
    private static void Send(InputKind kind, Vector2 pixel, float steps = 0)
    {
        var input = new InputEvent(kind, X: pixel.X, Y: pixel.Y, DeltaY: steps,
            Button: kind is InputKind.PointerDown or InputKind.PointerUp ? PointerButton.Left : PointerButton.None);
        if (!UiRoot.Handle(input))
            WorldInput.Send(input);
        // Steps whether or not the interface took the event, so each call costs exactly one frame.
        GameLoop.Step();
    }
}
