using SkiaSharp;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Engine.Tests.Ui;

public sealed class AmountPickerTests : IDisposable
{
    private readonly AmountPicker _picker;

    public AmountPickerTests()
    {
        GameLoop.Reset();
        _picker = new AmountPicker(5, 500, 20) { Pin = new SKPoint(400, 300), Width = 260 };
        UiTest.Show(_picker);
    }

    public void Dispose() => GameLoop.Reset();

    [Fact]
    public void Buttons_wheel_and_keys_count_and_stop_at_the_limits()
    {
        UiTest.Click("Plus");
        UiTest.Send(InputKind.Wheel, UiTest.Middle(_picker), wheel: 1);
        Assert.Equal(22, _picker.Value);
        UiTest.Click(UiTest.Find<Widget>("Amount"));
        UiTest.Press(Key.Down);
        Assert.Equal(21, _picker.Value);
        UiTest.Press(Key.End);
        UiTest.Press(Key.Up);
        Assert.Equal(500, _picker.Value);
    }

    [Fact]
    public void After_a_press_a_digit_begins_a_new_number()
    {
        UiTest.Click(UiTest.Find<Widget>("Amount"));
        UiTest.Press(Key.D3);
        UiTest.Press(Key.D0);
        UiTest.Wait(1);
        UiTest.Click(UiTest.Find<Widget>("Amount"));
        UiTest.Press(Key.D1);
        UiTest.Press(Key.D2);
        Assert.Equal(12, _picker.Value);
    }

    [Fact]
    public void A_held_button_crosses_the_whole_range_in_seconds()
    {
        UiTest.Send(InputKind.PointerDown, UiTest.Middle(UiTest.Find<Button>("Plus")));
        UiTest.Wait(4);
        Assert.Equal(500, _picker.Value);
    }

    [Theory]
    [InlineData("25", 25)]
    [InlineData("250", 250)]
    [InlineData("99999", 500)]
    [InlineData("1", 5)]
    public void A_number_is_typed_even_where_its_first_digit_is_too_small(string digits, int expected)
    {
        UiTest.Click(UiTest.Find<Widget>("Amount"));
        foreach (char digit in digits)
            UiTest.Press((Key)digit);
        Assert.Equal(expected, _picker.Value);
    }

    [Fact]
    public void Enter_after_the_number_presses_its_button_and_twice_means_once()
    {
        int presses = 0;
        var buy = new Button("Buy") { Price = 8, Pin = new SKPoint(700, 300), Clicked = () => presses++ };
        _picker.Confirm = buy;
        UiRoot.OfOrder(0).Add(buy);
        GameLoop.Step();
        UiTest.Click(UiTest.Find<Widget>("Amount"));
        UiTest.Press(Key.Enter);
        UiTest.Wait(0.2);
        UiTest.Press(Key.Enter);
        Assert.Equal(1, presses);
        UiTest.Wait(0.7);
        UiTest.Press(Key.Enter);
        Assert.Equal(2, presses);
    }

    [Fact]
    public void After_Enter_the_first_digit_begins_a_new_number()
    {
        _picker.Confirm = new Button("Buy");
        UiTest.Click(UiTest.Find<Widget>("Amount"));
        foreach (var key in (Key[])[Key.D1, Key.D2, Key.Enter, Key.D3, Key.D0])
            UiTest.Press(key);
        Assert.Equal(30, _picker.Value);
    }

    [Fact]
    public void New_limits_move_the_number_only_as_far_as_they_must()
    {
        var reports = new List<int>();
        _picker.Changed = reports.Add;
        _picker.SetLimits(1, 100);
        Assert.Equal(20, _picker.Value);
        _picker.SetLimits(1, 12);
        Assert.Equal(12, _picker.Value);
        Assert.Equal([12], reports);
    }
}
