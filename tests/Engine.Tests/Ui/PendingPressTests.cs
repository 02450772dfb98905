using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Engine.Tests.Ui;

public sealed class PendingPressTests : IDisposable
{
    private readonly TaskCompletionSource[] _answers = [new(), new()];
    private int _presses;

    public PendingPressTests() => GameLoop.Reset();

    public void Dispose() => GameLoop.Reset();

    [Fact]
    public void A_press_that_waits_for_answers_shows_it_and_takes_no_second_one()
    {
        var button = new Button("Buy") { Clicked = () => _ = Buy() };
        UiTest.Show(button);
        UiTest.Click(button);
        UiTest.Click(button);
        Assert.Equal(1, _presses);
        Assert.False(button.IsPending, "nobody needs to see a short wait");
        UiTest.Wait(0.3);
        Assert.True(button.IsPending);

        // The next question follows at once: it is still the same wait.
        _answers[0].SetResult();
        UiTest.Wait(0.3);
        Assert.True(button.IsPending);
        _answers[1].SetResult();
        UiTest.Wait(0.3);
        Assert.False(button.IsPending);
        UiTest.Click(button);
        Assert.Equal(2, _presses);
    }

    [Fact]
    public void Whoever_clicks_again_and_again_until_just_after_a_purchase_is_answered_buys_once()
    {
        var button = new Button("Finish") { Price = 9, Clicked = () => _ = Buy() };
        UiTest.Show(button);
        UiTest.Click(button);
        UiTest.Wait(0.8);
        UiTest.Click(button);
        foreach (var answer in _answers)
            answer.SetResult();
        UiTest.Wait(0.1);
        UiTest.Click(button);
        Assert.Equal(1, _presses);
        UiTest.Wait(0.7);
        UiTest.Click(button);
        Assert.Equal(2, _presses);
    }

    [Fact]
    public void A_button_that_stands_for_something_else_by_now_can_be_pressed()
    {
        var button = new Button("Collect") { Clicked = () => _ = Buy() };
        UiTest.Show(button);
        UiTest.Click(button);
        UiTest.Wait(0.3);
        button.ForgetPress();
        _answers[0].SetResult();
        UiTest.Wait(0.3);
        Assert.False(button.IsPending);
        UiTest.Click(button);
        Assert.Equal(2, _presses);
    }

    [Fact]
    public void A_press_that_has_opened_a_window_waits_for_nothing()
    {
        var button = new Button("Letters")
        {
            Clicked = () =>
            {
                new Panel("Letters").Open();
                _ = Buy();
            },
        };
        UiTest.Show(button);
        UiTest.Click(button);
        UiTest.Wait(0.3);
        Assert.Equal((1, false), (_presses, button.IsPending));
    }

    [Fact]
    public void Where_the_press_has_closed_its_window_the_wait_shows_in_its_place()
    {
        var panel = new Panel("Fight?");
        var yes = new Button("Yes");
        yes.Clicked = () =>
        {
            panel.Close();
            _ = Buy();
        };
        panel.Add(yes);
        UiTest.Show();
        panel.Open();
        UiTest.Wait(1);
        var place = UiTest.Middle(yes);
        UiTest.Click(yes);
        UiTest.Wait(0.5);
        var sign = UiTest.Shown.OfType<Icon>().Single(static icon => icon.Key == "refresh");
        Assert.InRange(SkiaSharp.SKPoint.Distance(place, UiTest.Middle(sign)), 0, 3);
        foreach (var answer in _answers)
            answer.SetResult();
        UiTest.Wait(0.3);
        Assert.DoesNotContain(UiTest.Shown.OfType<Icon>(), static icon => icon.Key == "refresh");
    }

    private async Task Buy()
    {
        _presses++;
        foreach (var answer in _answers)
        {
            using var question = PendingPress.Ask();
            await answer.Task;
        }
    }
}
