using SkiaSharp;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Ui;

namespace Velmor.Game.Tests.Ui;

public sealed class GuideTests : IDisposable
{
    private readonly List<string> _pressed = [];
    private readonly Guide _guide = new();
    private readonly Row _row;
    private bool? _hasArrived;

    public GuideTests()
    {
        GameLoop.Reset();
        _row = new Row { Gap = 300, AlignX = Align.Center, AlignY = Align.Center, Components = { _guide }, Children = { Button("One"), Button("Two") } };
        UiTest.Show(_row);
    }

    public void Dispose() => GameLoop.Reset();

    [Fact]
    public void It_leads_from_press_to_press_and_passes_over_what_is_there_already()
    {
        _guide.Lead([Step("One"), new() { Target = new WidgetTarget("Nowhere"), Until = () => true }, Step("Two")], ended: Note);
        Assert.Equal("One", $"{_guide.Target}");
        UiTest.Click("One");
        GameLoop.Step();
        Assert.Equal("Two", $"{_guide.Target}");
        UiTest.Click("Two");
        GameLoop.Step();
        Assert.Equal((true, false), (_hasArrived, _guide.IsGuiding));
    }

    [Fact]
    public void Whoever_does_something_else_is_let_go()
    {
        _guide.Lead([Step("One"), Step("Two")], ended: Note);
        UiTest.Click("Two");
        GameLoop.Step();
        Assert.Equal((false, false), (_hasArrived, _guide.IsGuiding));
        Assert.Equal(["Two"], _pressed);
    }

    [Theory]
    [InlineData("Inside", false)]
    [InlineData("Nowhere", true)]
    public void A_way_that_is_left_by_closing_its_window_has_not_come_to_nothing(string target, bool cameToNothing)
    {
        var window = new Panel("Farm") { Button("Inside") };
        window.Open();
        _guide.Lead([Step(target)], ended: Note);
        UiTest.Wait(1);
        Modals.Close(window);
        UiTest.Wait(5);
        Assert.Equal((false, cameToNothing), (_hasArrived, _guide.CameToNothing));
    }

    [Fact]
    public void A_guide_that_insists_lets_only_its_target_react()
    {
        _guide.Lead([Step("One"), Step("Two")], isForced: true, Note);
        GameLoop.Step();
        UiTest.Click("Two");
        Assert.Empty(_pressed);
        UiTest.Click("One");
        UiTest.Wait(0.1);
        UiTest.Click("Two");
        UiTest.Wait(0.1);
        Assert.Equal(["One", "Two"], _pressed);
        Assert.Equal((true, false), (_hasArrived, UiRoot.IsLocked));
    }

    [Fact]
    public void What_comes_over_the_target_can_be_closed()
    {
        _guide.Lead([Step("One")], isForced: true);
        UiTest.Wait(0.1);
        new Panel("A new level") { Width = 900, Height = 600 }.Open();
        UiTest.Wait(5);
        UiTest.Click("Close");
        Assert.Equal(0, Modals.Count);
        UiTest.Wait(0.5);
        UiTest.Click("Two");
        UiTest.Click("One");
        Assert.Equal(["One"], _pressed);
    }

    [Fact]
    public void A_target_that_moves_with_the_window_can_still_be_pressed()
    {
        _guide.Lead([Step("One")], isForced: true, Note);
        UiTest.Wait(0.1);
        UiTest.Resize(900, 600);
        UiTest.Wait(0.1);
        UiTest.Click("One");
        UiTest.Wait(0.1);
        UiTest.Resize(1280, 720);
        Assert.Equal((true, false), (_hasArrived, UiRoot.IsLocked));
    }

    [Fact]
    public void The_view_moves_in_answer_to_a_press_and_an_arrow_leads_to_what_slips_out_of_it()
    {
        int shown = 0;
        var cover = new Box { Width = 1100, Height = 300, AlignX = Align.Center, AlignY = Align.Center, Solid = true };
        UiRoot.OfOrder(HomeScreen.LayerOrder).Add(cover);
        bool isReady = false;
        _guide.Lead([
            new() { Target = new WidgetTarget("One", () => shown++) },
            new() { Until = () => isReady },
            new() { Target = new WidgetTarget("Two", () => shown += 10) },
        ]);
        Assert.Equal(1, shown);
        UiTest.Wait(5);
        Assert.Equal(1, shown);
        UiTest.Click(UiTest.Shown.Single(static widget => widget.Name == "Way"));
        Assert.Equal((2, true), (shown, _guide.IsGuiding));

        // The player looks at something else while the guide waits.
        cover.Destroy();
        UiTest.Wait(0.1);
        UiTest.Click("One");
        UiTest.Wait(0.1);
        UiTest.Send(InputKind.Wheel, new(600, 700), 1);
        isReady = true;
        UiTest.Wait(0.1);
        Assert.Equal(("Two", 2), ($"{_guide.Target}", shown));

        // Nor is he torn away by a guide that begins anew unasked.
        _guide.Lead([new() { Target = new WidgetTarget("One", () => shown++) }], isReminder: true);
        UiTest.Wait(5);
        Assert.Equal(("One", 2), ($"{_guide.Target}", shown));
    }

    [Fact]
    public void Over_a_window_no_hand_points_out_to_the_island()
    {
        UiTest.Find<Button>("One").Offset = new(-5000, 0);
        _guide.Lead([new() { Target = new WidgetTarget("One", static () => { }) }]);
        UiTest.Wait(0.1);
        new Panel("A new medal") { Width = 500, Height = 400 }.Open();
        UiTest.Wait(2);
        Assert.True(_guide.IsGuiding);
        Assert.DoesNotContain(UiTest.Shown.OfType<Finger>(), static finger => finger.Opacity > 0);
    }

    public static TheoryData<string> Mishaps => ["never there", "gone", "off the screen", "guide gone", "scene left"];

    [Theory]
    [MemberData(nameof(Mishaps))]
    public void Nothing_shuts_the_player_in(string mishap)
    {
        var target = UiTest.Find<Button>("One");
        _guide.Lead([Step(mishap == "never there" ? "Nobody" : "One")], isForced: true);
        UiTest.Wait(0.1);
        switch (mishap)
        {
            case "gone": target.Destroy(); break;
            case "off the screen": target.Offset = new(-5000, 0); break;
            case "guide gone": _guide.Destroy(); break;
            case "scene left": UiTest.Show(Button("Two")); break;
        }
        UiTest.Wait(4);
        UiTest.Click("Two");
        Assert.Equal(["Two"], _pressed);
    }

    [Theory]
    [InlineData(1280, 720, false)]
    [InlineData(900, 600, false)]
    [InlineData(2560, 1080, true)]
    public void The_finger_touches_its_target_and_stays_on_the_screen(int width, int height, bool isMirrored)
    {
        UiDirection.IsRightToLeft = isMirrored;
        UiTest.Draw(width, height).Dispose();
        foreach (var (x, y) in new[]
        {
            (Align.Start, Align.Start), (Align.End, Align.Start),
            (Align.Start, Align.End), (Align.End, Align.End), (Align.Center, Align.Center),
        })
        {
            (_row.AlignX, _row.AlignY) = (x, y);
            _guide.Lead([Step("Two")]);
            UiTest.Wait(2.3);
            var hand = UiTest.Shown.OfType<Hand>().Single();
            var tip = hand.ToScreen(new(hand.Size.Width * hand.Pivot.X, hand.Size.Height * hand.Pivot.Y));
            var area = UiTest.Find<Button>("Two").ScreenBounds;
            area.Inflate(14, 14);
            Assert.True(area.Contains(tip), $"{tip} misses {area}");
            Assert.True(SKRect.Create(UiRoot.ScreenSize).Contains(hand.ToScreen(new(hand.Size.Width / 2, hand.Size.Height * 0.8f))),
                $"the hand at {tip} is cut off");
        }
        UiDirection.IsRightToLeft = false;
    }

    private GuideStep Step(string name) => new() { Target = new WidgetTarget(name) };

    private void Note(bool hasArrived) => _hasArrived = hasArrived;

    private Button Button(string name) => new(name) { Name = name, Clicked = () => _pressed.Add(name) };
}
