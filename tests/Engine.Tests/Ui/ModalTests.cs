using SkiaSharp;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Engine.Tests.Ui;

public sealed class ModalTests : IDisposable
{
    public ModalTests() => GameLoop.Reset();

    public void Dispose() => GameLoop.Reset();

    [Fact]
    public void A_press_beside_a_window_closes_it_and_one_on_its_bare_wood_does_not()
    {
        UiTest.Show(new Label("behind"));
        var window = new Panel("Window") { Width = 400, Height = 300, Children = { new Box(BoxLook.Inset) { new Label("nothing to press") } } };
        window.Open();
        UiTest.Wait(0.5);
        UiTest.ClickAt(UiTest.Middle(window));
        UiTest.Click(UiTest.Find<Box>("nothing to press"));
        Assert.Equal(1, Modals.Count);
        UiTest.ClickAt(new SKPoint(30, 30));
        Assert.Equal(0, Modals.Count);
    }

    [Fact]
    public void The_second_half_of_a_double_click_leaves_the_new_window_open()
    {
        UiTest.Show(new Button("Battle") { Pin = new SKPoint(90, 600), Clicked = () => new Panel("Window") { Width = 400 }.Open() });
        var button = UiTest.Middle(UiTest.Find<Button>("Battle"));
        UiTest.ClickAt(button);
        UiTest.Wait(0.2);
        UiTest.ClickAt(button);
        Assert.Equal(1, Modals.Count);
        UiTest.Wait(0.4);
        UiTest.ClickAt(button);
        Assert.Equal(0, Modals.Count);
    }

    [Fact]
    public void A_double_click_on_a_button_that_goes_does_not_reach_the_world()
    {
        var button = new Button("Collect") { Pin = new SKPoint(90, 600) };
        button.Clicked = () => button.Active = false;
        UiTest.Show(button);
        var place = UiTest.Middle(button);
        UiTest.ClickAt(place);
        Assert.True(UiTest.Send(InputKind.PointerDown, place));
        UiTest.Send(InputKind.PointerUp, place);
        UiTest.Wait(0.4);
        Assert.False(UiTest.Send(InputKind.PointerDown, place));
    }

    [Fact]
    public void A_double_click_that_closes_a_window_does_nothing_behind_it()
    {
        var clicks = 0;
        UiTest.Show(new Button("Behind") { Pin = new SKPoint(90, 600), Clicked = () => clicks++ });
        new Panel("Lower window") { Width = 400 }.Open();
        new Panel("Upper window") { Width = 400 }.Open();
        UiTest.Wait(0.6);
        for (var windows = 1; windows >= 0; windows--)
        {
            for (var click = 0; click < 2; click++)
                UiTest.ClickAt(new SKPoint(90, 600));
            Assert.Equal((windows, 0), (Modals.Count, clicks));
            UiTest.Wait(0.4);
        }
        UiTest.ClickAt(new SKPoint(90, 600));
        Assert.Equal(1, clicks);
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void A_button_that_stays_lit_beside_a_window_does_what_it_says_in_one_press(bool leavesView, int expected)
    {
        var clicks = 0;
        UiTest.Show(new Overlay
        {
            WorksBesideWindows = true,
            Children = { new Button("Collect") { Pin = new SKPoint(90, 600), Clicked = () => clicks++ } },
        });
        new Panel("Mill") { Width = 400, LeavesView = leavesView }.Open();
        UiTest.Wait(0.6);
        UiTest.ClickAt(new SKPoint(90, 600));
        Assert.Equal((0, expected), (Modals.Count, clicks));
    }

    [Fact]
    public void A_second_press_on_what_the_last_scene_had_there_does_nothing_in_the_next()
    {
        var clicks = 0;
        UiTest.Show(new Button("Skip") { Pin = new SKPoint(90, 600) });
        UiTest.ClickAt(new SKPoint(90, 600));
        UiTest.Wait(3);
        UiTest.Show(
            new Button("Battle") { Pin = new SKPoint(90, 600), Clicked = () => clicks++ },
            new Button("Market") { Pin = new SKPoint(600, 600), Clicked = () => clicks += 10 });
        UiTest.ClickAt(new SKPoint(95, 602));
        UiTest.Wait(0.5);
        UiTest.ClickAt(new SKPoint(95, 602));
        Assert.Equal(0, clicks);
        UiTest.ClickAt(new SKPoint(600, 600));
        UiTest.Wait(1);
        UiTest.ClickAt(new SKPoint(95, 602));
        Assert.Equal(11, clicks);
    }

    [Fact]
    public void Enter_gives_a_window_its_answer_once_the_player_has_seen_it()
    {
        UiTest.Show(new Label("behind"));
        var answers = 0;
        var panel = new Panel("Sure?") { Confirm = new Button("Yes") { Clicked = () => answers++ } };
        panel.Add(new Button("No"));
        panel.Add(panel.Confirm);
        panel.Open();
        UiTest.Press(Key.Enter);
        Assert.Equal(0, answers);
        UiTest.Wait(0.6);
        UiTest.Press(Key.Enter);
        Assert.Equal(1, answers);
    }

    [Fact]
    public void A_second_press_is_not_meant_for_a_window_that_has_come_late_nor_for_the_one_that_it_leaves_free()
    {
        const float Late = 0.3f;
        var place = new SKPoint(400, 300);
        int spins = 0;
        Panel wheel = Make("Wheel"), question = Make("Question");
        UiTest.Show(new Button("Build") { Pin = place, Clicked = () => Motion.Run(UiTest.Find<Button>("Build"), Late, static _ => { }, done: wheel.Open) });
        UiTest.ClickAt(place);
        UiTest.Wait(Late + 0.1);
        UiTest.ClickAt(place);
        UiTest.Press(Key.Enter);
        Assert.Equal((wheel, 0), (Modals.Top, spins));

        question.Open();
        UiTest.Wait(1);
        question.Close();
        UiTest.Press(Key.Enter);
        Assert.Equal(0, spins);
        UiTest.Wait(0.6);
        UiTest.Press(Key.Enter);
        UiTest.ClickAt(UiTest.Middle(wheel.Confirm!));
        Assert.Equal(2, spins);

        Panel Make(string title)
        {
            // Its only button lies where the first one was.
            var panel = new Panel(title) { Confirm = new Button("Spin") { Width = 800, MinHeight = 500, MaxHeight = 500, Clicked = () => spins++ } };
            panel.Add(panel.Confirm);
            return panel;
        }
    }

    [Fact]
    public void Enter_reaches_nothing_that_another_layer_covers()
    {
        int clicks = 0;
        UiTest.Show(new Button("Buy") { Pin = new SKPoint(400, 300), Clicked = () => clicks++ });
        UiTest.Press(Key.Tab);
        var cover = new Overlay { Solid = true };
        UiRoot.OfOrder(Modals.LayerOrder + 100).Add(cover);
        UiTest.Press(Key.Enter);
        Assert.Equal(0, clicks);
        cover.Active = false;
        UiTest.Press(Key.Enter);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_window_that_asks_for_text_takes_it_at_once_even_after_a_double_click()
    {
        UiTest.Show(new Label("behind"));
        var field = new TextInput();
        var window = new Panel("Your name") { Width = 400, Children = { field, new Label("of any kind") } };
        window.Open();
        UiTest.ClickAt(UiTest.Middle(UiTest.Find<Label>("of any kind")));
        UiTest.Type("Lucy");
        Assert.Equal("Lucy", field.Text);
    }

    [Fact]
    public void A_press_beside_a_question_that_only_its_answer_closes_does_not_take_the_pen_away()
    {
        UiTest.Show(new Label("behind"));
        var field = new TextInput();
        var window = new Panel("Your name") { Width = 400, CanClose = false, Children = { field } };
        window.Open();
        UiTest.Wait(0.6);
        UiTest.ClickAt(new SKPoint(5, 5));
        UiTest.Type("Lucy");
        Assert.Equal("Lucy", field.Text);
    }
}
