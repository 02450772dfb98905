using SkiaSharp;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Engine.Tests.Ui;

public sealed class InputTests : IDisposable
{
    private readonly List<string> _log = [];

    public InputTests() => GameLoop.Reset();

    public void Dispose() => GameLoop.Reset();

    private Button Make(string text, float x = 400) => new(text)
    {
        Pin = new SKPoint(x, 300),
        Clicked = () => _log.Add(text),
    };

    [Fact]
    public void A_press_belongs_to_the_interface_only_where_there_is_something()
    {
        UiTest.Show(new Row { Make("Build") }, new Label("only text"));

        Assert.True(UiTest.ClickAt(new SKPoint(400, 300)));
        Assert.False(UiTest.ClickAt(new SKPoint(900, 600)));
        Assert.Equal(["Build"], _log);
    }

    [Fact]
    public void A_press_that_began_in_the_world_stays_there()
    {
        UiTest.Show(Make("Build"));
        Assert.False(UiTest.Send(InputKind.PointerDown, new SKPoint(900, 600)));
        Assert.False(UiTest.Send(InputKind.PointerMove, new SKPoint(400, 300)));
        Assert.False(UiTest.Send(InputKind.PointerUp, new SKPoint(400, 300)));

        Assert.Empty(_log);
    }

    [Fact]
    public void No_click_comes_from_a_disabled_button_or_a_release_elsewhere()
    {
        var off = Make("Off", 700);
        off.Enabled = false;
        UiTest.Show(Make("On"), off);
        Assert.True(UiTest.Click(off));
        UiTest.Drag(new SKPoint(400, 300), new SKPoint(400, 500));

        Assert.Empty(_log);
    }

    [Fact]
    public void Holding_calls_again_and_again_and_is_no_click()
    {
        var button = Make("Plus");
        button.Held = () => _log.Add("held");
        button.HoldRepeat = 0.1f;
        UiTest.Show(button);
        UiTest.Send(InputKind.PointerDown, new SKPoint(400, 300));
        UiTest.Wait(0.40);
        Assert.Empty(_log);
        UiTest.Wait(0.40);
        UiTest.Send(InputKind.PointerUp, new SKPoint(400, 300));

        Assert.InRange(_log.Count, 3, 5);
        Assert.DoesNotContain("Plus", _log);
    }

    [Fact]
    public void What_is_pulled_away_is_not_held()
    {
        var button = Make("Card");
        button.Held = () => _log.Add("held");
        UiTest.Show(button);
        UiTest.Send(InputKind.PointerDown, new SKPoint(400, 300));
        UiTest.Send(InputKind.PointerMove, new SKPoint(400, 100));
        UiTest.Wait(1);
        UiTest.Send(InputKind.PointerUp, new SKPoint(400, 100));

        Assert.Empty(_log);
    }

    [Fact]
    public void Escape_held_down_neither_closes_a_second_window_nor_reaches_the_world()
    {
        UiTest.Show();
        var window = new Panel("Question");
        window.Open();
        Assert.True(UiRoot.Handle(new InputEvent(InputKind.KeyDown, Key: Key.Escape, Repeat: true)));
        Assert.Same(window, Modals.Top);
        UiTest.Press(Key.Escape);
        Assert.True(UiRoot.Handle(new InputEvent(InputKind.KeyDown, Key: Key.Escape, Repeat: true)));
    }

    [Fact]
    public void An_open_window_keeps_everything_below_from_reacting_until_it_closes()
    {
        UiTest.Show(Make("Below"));
        var first = new Panel("First") { new Button("Yes") { Clicked = () => _log.Add("Yes") } };
        var second = new Panel("Second") { CanClose = false };
        first.Open();
        second.Open();
        UiTest.Wait(0.3);
        UiTest.ClickAt(new SKPoint(5, 5));
        UiTest.Press(Key.Escape);
        UiTest.Wait(0.3);
        Assert.True(second.Exists() && first.Exists());

        second.Close();
        UiTest.Wait(0.3);
        UiTest.Click("Yes");
        UiTest.Press(Key.Escape);
        UiTest.Wait(0.3);
        Assert.False(first.Exists());
        UiTest.ClickAt(new SKPoint(400, 300));

        Assert.Equal(["Yes", "Below"], _log);
        Assert.False(UiTest.Press(Key.Escape));
    }

    [Fact]
    public void A_panel_of_a_screen_closes_once_and_can_be_shown_again()
    {
        var panel = new Panel("Bank") { Closed = () => _log.Add("closed") };
        UiTest.Show(panel);
        panel.Close();
        panel.Close();
        UiTest.Wait(0.3);
        Assert.False(panel.Active);

        panel.Active = true;
        UiTest.Wait(0.4);
        Assert.Equal((1, 1), (panel.Opacity, panel.Zoom));
        Assert.Equal(["closed"], _log);
    }

    [Fact]
    public void A_guide_locks_all_but_its_target_and_never_for_good()
    {
        var target = Make("Target");
        UiTest.Show(target, Make("Other", 700));
        UiRoot.LockAllBut(target);
        UiTest.ClickAt(new SKPoint(700, 300));
        Assert.True(UiTest.ClickAt(new SKPoint(900, 600)), "the world is locked as well");
        UiTest.ClickAt(new SKPoint(400, 300));
        Assert.Equal(["Target"], _log);

        target.Destroy();
        GameLoop.Step();

        Assert.False(UiRoot.IsLocked);
        UiTest.ClickAt(new SKPoint(700, 300));
        Assert.Equal(["Target", "Other"], _log);
    }

    [Fact]
    public void A_dragged_card_is_offered_to_what_lies_below_the_pointer()
    {
        var card = new Card("", "Archer") { Pin = new SKPoint(300, 300), Clicked = () => _log.Add("click") };
        card.Drag = new DragSource { Payload = "archer", Ended = (at, on) => _log.Add(on is null ? $"world {at.X}" : "on widget") };
        var hand = new Box { Pin = new SKPoint(900, 300), Width = 200, Height = 200 };
        hand.Drop = new DropTarget { Accepts = what => what is string, Dropped = what => _log.Add($"got {what}") };
        UiTest.Show(card, hand);

        UiTest.Drag(new SKPoint(300, 300), new SKPoint(900, 300));
        UiTest.Drag(new SKPoint(300, 300), new SKPoint(600, 600));
        UiTest.ClickAt(new SKPoint(300, 300));

        Assert.Equal(["got archer", "on widget", "world 600", "click"], _log);
    }

    [Theory]
    [InlineData(false, "on the field")]
    [InlineData(true, "back")]
    public void A_card_ends_with_the_button_that_took_it_and_not_under_a_window_that_opens(bool windowOpens, string expected)
    {
        var card = new Card("", "Archer") { Pin = new SKPoint(300, 300) };
        card.Drag = new DragSource { Ended = (_, on) => _log.Add(on is null ? "on the field" : on == card ? "back" : "on widget") };
        UiTest.Show(card);
        UiTest.Send(InputKind.PointerDown, new SKPoint(300, 300));
        UiTest.Send(InputKind.PointerMove, new SKPoint(600, 600));

        UiRoot.Handle(new InputEvent(InputKind.PointerDown, X: 600, Y: 600, Button: PointerButton.Right));
        if (windowOpens)
            new Panel("Question").Open();
        UiTest.Send(InputKind.PointerUp, new SKPoint(600, 600));

        Assert.Equal([expected], _log);
    }

    /// <summary>Alone, other buttons are for the world: they lead troops and turn the view. The first to go down keeps it until it is let go.</summary>
    [Theory]
    [InlineData(PointerButton.Right, PointerButton.Left)]
    [InlineData(PointerButton.Left, PointerButton.Middle)]
    public void The_world_hears_one_button_at_a_time(PointerButton first, PointerButton second)
    {
        UiTest.Show();
        Assert.Equal((true, false, false, true, true, true), (
            Hears(InputKind.PointerDown, first), Hears(InputKind.PointerDown, second), Hears(InputKind.PointerUp, second),
            Hears(InputKind.PointerUp, first), Hears(InputKind.PointerDown, second), Hears(InputKind.PointerUp, second)));
    }

    /// <summary>Whoever talks with his team holds one all the time.</summary>
    [Fact]
    public void A_button_at_the_side_keeps_no_other_from_being_heard()
    {
        UiTest.Show();
        Assert.Equal((false, true, false, true), (
            Hears(InputKind.PointerDown, PointerButton.Back), Hears(InputKind.PointerDown, PointerButton.Left),
            Hears(InputKind.PointerUp, PointerButton.Back), Hears(InputKind.PointerUp, PointerButton.Left)));
    }

    [Fact]
    public void Dragging_a_list_scrolls_it_and_clicks_none_of_its_buttons()
    {
        var list = new ScrollView { Width = 300, Height = 200, AlignX = Align.Start, AlignY = Align.Start };
        for (var i = 0; i < 20; i++)
            list.Add(new Button($"{i}") { Clicked = () => _log.Add("click") });
        UiTest.Show(list);
        UiTest.Drag(new SKPoint(100, 150), new SKPoint(100, 50));
        var released = list.ScrollOffset;
        Assert.InRange(released, 90, 120);
        UiTest.Wait(2);
        Assert.True(list.ScrollOffset > released + 20, "it glides on");

        // Whoever holds it still before letting go has found what he was looking for.
        UiTest.Send(InputKind.PointerDown, new SKPoint(100, 150));
        for (int y = 145; y >= 100; y -= 5)
        {
            UiTest.Send(InputKind.PointerMove, new SKPoint(100, y));
            GameLoop.Step();
        }
        UiTest.Wait(0.2);
        UiTest.Send(InputKind.PointerUp, new SKPoint(100, 100));
        released = list.ScrollOffset;
        UiTest.Wait(1);
        Assert.Equal(released, list.ScrollOffset);

        UiTest.Send(InputKind.Wheel, new SKPoint(100, 100), wheel: 100);
        Assert.Equal(0, list.ScrollOffset);
        Assert.Empty(_log);
    }

    [Theory]
    [InlineData(false, 10)]
    [InlineData(true, 0)]
    public void A_slider_stops_at_its_ends_and_follows_the_reading_direction(bool mirrored, float expected)
    {
        var slider = new Slider(0, 10, 4) { Whole = true, Pin = new SKPoint(400, 300), Width = 200 };
        UiTest.Show(slider);
        UiDirection.IsRightToLeft = mirrored;
        UiTest.Drag(new SKPoint(400, 300), new SKPoint(900, 300));
        Assert.Equal(expected, slider.Value);

        slider.Max = 3;
        slider.Value = 99;
        Assert.Equal(3, slider.Value);
    }

    [Fact]
    public void One_toggle_of_a_group_is_on()
    {
        var group = new ToggleGroup();
        var a = new Toggle("Mill", true) { Group = group, Pin = new SKPoint(300, 200) };
        var b = new Toggle("Farm") { Group = group, Pin = new SKPoint(300, 300) };
        UiTest.Show(a, b);
        UiTest.Click(b);
        Assert.Equal((false, true), (a.IsOn, b.IsOn));
        UiTest.Click(b);
        Assert.Same(b, group.Selected);
    }

    [Fact]
    public void The_keyboard_reaches_every_button_of_the_topmost_window()
    {
        UiTest.Show(Make("Below"));
        var panel = new Panel("Leave?") { CanClose = false, Children = { Make("Stay"), Make("Leave", 600) } };
        panel.Open();
        UiTest.Wait(0.3);
        UiTest.Press(Key.Tab);
        UiTest.Press(Key.Tab);
        UiTest.Press(Key.Enter);
        UiTest.Press(Key.Tab);
        UiTest.Press(Key.Space);

        Assert.Equal(["Leave", "Stay"], _log);
    }

    [Fact]
    public void Escape_answers_a_window_that_only_its_answer_closes()
    {
        UiTest.Show();
        var panel = new Panel("Won!") { CanClose = false };
        panel.Add(panel.Confirm = Make("Home"));
        panel.Open();
        UiTest.Press(Key.Escape);
        Assert.Empty(_log);
        UiTest.Wait(0.6);
        UiTest.Press(Key.Escape);

        Assert.Equal(["Home"], _log);
    }

    /// <summary>Panels write their buttons anew after each purchase, here with the next price.</summary>
    [Theory]
    [InlineData(8)]
    [InlineData(24)]
    public void A_double_click_buys_once_and_a_calm_second_click_again(int nextPrice)
    {
        var shelf = new Row { Pin = new SKPoint(400, 300) };
        void Offer(int price) => shelf.Add(new Button("At once")
        {
            Price = price,
            Clicked = () =>
            {
                _log.Add($"{price}");
                shelf.DestroyChildren();
                Offer(nextPrice);
            },
        });
        Offer(8);
        UiTest.Show(shelf);

        for (var click = 0; click < 3; click++)
            UiTest.ClickAt(new SKPoint(400, 300));
        Assert.Equal(["8"], _log);
        UiTest.Wait(0.7);
        UiTest.ClickAt(new SKPoint(400, 300));
        Assert.Equal(["8", $"{nextPrice}"], _log);
    }

    [Fact]
    public void A_price_that_rises_late_is_looked_at_first_and_one_that_falls_is_not()
    {
        var button = Make("Finish");
        button.Price = 9;
        UiTest.Show(button);
        UiTest.ClickAt(new SKPoint(400, 300));
        UiTest.Wait(1);
        button.Price = 12;
        UiTest.ClickAt(new SKPoint(400, 300));
        Assert.Single(_log);
        UiTest.Wait(1);
        button.Price = 11;
        UiTest.ClickAt(new SKPoint(400, 300));
        Assert.Equal(2, _log.Count);
    }

    [Fact]
    public void What_lies_under_a_resting_mouse_lights_up_until_it_leaves()
    {
        var button = Make("Below");
        UiTest.Show(button);
        UiTest.Send(InputKind.PointerMove, new SKPoint(400, 300));
        var window = new Panel("Above") { Width = 1000, Height = 600 };
        window.Open();
        UiRoot.LayOut();
        UiTest.Wait(0.6);
        Assert.False(button.IsHovered);
        window.Close();
        UiTest.Wait(0.4);
        Assert.True(button.IsHovered);
        UiRoot.Handle(new InputEvent(InputKind.PointerLeave));
        UiTest.Wait(0.1);
        Assert.False(button.IsHovered);
    }

    private static bool Hears(InputKind kind, PointerButton button) => !UiRoot.Handle(new InputEvent(kind, X: 600, Y: 600, Button: button));
}
