using SkiaSharp;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Ui;

/// <summary>
/// A whole number between two limits, set without hunting for the pixel: by two buttons that run while they are held,
/// by the wheel, by typing it, or roughly by the slider below.
/// </summary>
public sealed class AmountPicker : Column
{
    private const float ButtonSize = 44;

    private readonly IconButton _minus = new("minus", ButtonSize) { Name = "Minus", Sound = null };
    private readonly IconButton _plus = new("plus", ButtonSize, ButtonKind.Act) { Name = "Plus", Sound = null };
    private readonly Field _field;
    private readonly Slider _slider;
    private int _min, _max, _value;

    public AmountPicker(int min = 1, int max = 1, int value = 1)
    {
        Gap = 2;
        (_min, _max) = (min, Math.Max(min, max));
        _value = Limit(value);
        _field = new Field(this) { Grow = 1 };
        _slider = new Slider(_min, _max, _value) { Whole = true, Changed = moved => Value = (int)moved };
        Add(new Row { Gap = 8, Children = { _minus, _field, _plus } });
        Add(_slider);
        Prepare(_minus, -1);
        Prepare(_plus, 1);
        Show();
    }

    public int Value
    {
        get => _value;
        set
        {
            value = Limit(value);
            if (value == _value)
                return;
            _value = value;
            Show();
            Changed?.Invoke(value);
        }
    }

    public int Min => _min;

    public int Max => _max;

    public Action<int>? Changed { get; set; }

    /// <summary>What Enter presses after the number.</summary>
    public Button? Confirm { get; set; }

    /// <summary>Picture beside the number, such as the currency's.</summary>
    public string Icon { set => _field.Icon = value; }

    /// <summary>Changes the limits; the number moves only as far as it has to.</summary>
    public void SetLimits(int min, int max)
    {
        (_min, _max) = (min, Math.Max(min, max));
        // The slider follows in silence: what it would report in between is no choice of the player's.
        (var changed, _slider.Changed) = (_slider.Changed, null);
        (_slider.Min, _slider.Max) = (_min, _max);
        _slider.Changed = changed;
        Value = _value;
        Show();
    }

    protected internal override bool Wheel(float x, float y)
    {
        if (y == 0)
            return false;
        Step(Math.Sign(y));
        return true;
    }

    private int Limit(int value) => Math.Clamp(value, _min, _max);

    /// <summary>Held for longer, a button runs faster.</summary>
    private void Prepare(IconButton button, int direction)
    {
        int repeats = 0;
        double last = 0;
        button.HoldRepeat = 0.06f;
        button.Clicked = () => Step(direction);
        button.Held = () =>
        {
            repeats = Time.RealNow - last > 0.3 ? 0 : repeats + 1;
            last = Time.RealNow;
            Step(direction * (repeats < 10 ? 1 : repeats < 22 ? 5 : Math.Max(5, (_max - _min) / 20)));
        };
    }

    private void Step(int by)
    {
        int before = _value;
        Value = (int)Math.Clamp((long)_value + by, _min, _max);
        UiRoot.Sound?.Invoke(_value == before ? "failclick" : by > 0 ? "PlusAudio" : "MinusAudio");
    }

    private void Show()
    {
        _field.Text = _value.Grouped();
        _slider.Value = _value;
        _slider.Active = _max > _min;
        _minus.Grey = _value <= _min;
        _plus.Grey = _value >= _max;
    }

    /// <summary>Shows the number and takes a new one from the keyboard.</summary>
    private sealed class Field : Widget
    {
        private readonly AmountPicker _picker;
        private readonly Label _label = new("", Theme.Heading with { Size = 25 }) { AlignY = Align.Center };
        private readonly Icon _icon = new("", 32) { Active = false };
        /// <summary>What was typed so far; it may still lie below the least amount.</summary>
        private long? _typed;

        public Field(AmountPicker picker)
        {
            _picker = picker;
            Name = "Amount";
            IsFlat = Solid = true;
            Height = ButtonSize;
            Add(new Row { Gap = 3, Pack = Align.Center, AlignY = Align.Center, Children = { _icon, _label } });
        }

        /// <summary>Set by other means, the number is no longer the one that was being typed.</summary>
        public string Text
        {
            set
            {
                if (value != _label.Text)
                    (_label.Text, _typed) = (value, null);
            }
        }

        public string Icon
        {
            set
            {
                _icon.Key = value;
                _icon.Active = value.Length > 0;
            }
        }

        protected internal override bool TakesPress => true;

        protected internal override bool TakesFocus => true;

        protected override bool IsPainted => true;

        protected override float Bleed => 6;

        protected override void StateChanged() => Invalidate();

        protected internal override void FocusChanged()
        {
            _typed = null;
            Invalidate();
        }

        protected internal override void PressedAt(SKPoint point) => _typed = null;

        protected internal override bool KeyPressed(in InputEvent input)
        {
            switch (input.Key)
            {
                case Key.Up or Key.Plus or Key.Equals:
                    _picker.Step(1);
                    break;
                case Key.Down or Key.Minus:
                    _picker.Step(-1);
                    break;
                case Key.PageUp:
                    _picker.Step(10);
                    break;
                case Key.PageDown:
                    _picker.Step(-10);
                    break;
                case Key.Home:
                    _picker.Value = _picker.Min;
                    break;
                case Key.End:
                    _picker.Value = _picker.Max;
                    break;
                // Whoever selects it all wants to type a new one.
                case Key.A:
                    break;
                case Key.Backspace or Key.Delete:
                    Take((_typed ?? _picker.Value) / 10);
                    return true;
                case Key.Enter or Key.KeypadEnter when _picker.Confirm is { } confirm:
                    if (!input.Repeat)
                        UiInput.PressByKey(confirm);
                    break;
                default:
                    return Type(input.Key);
            }
            _typed = null;
            return true;
        }

        protected override void Paint(SKCanvas canvas)
        {
            var area = SKRect.Create(Size);
            canvas.Fill(area.Grow(IsFocused ? 3.5f : 2), 13, IsFocused ? Theme.Orange : Theme.Rgb(0xA8733E));
            canvas.Fill(area, 11, Theme.Rgb(0xFFFAEC), Theme.White);
        }

        /// <summary>The first digit begins a new number, further ones lengthen it.</summary>
        private bool Type(Key key)
        {
            int digit = key is >= Key.D0 and <= Key.D9 ? key - Key.D0 : key is >= Key.Keypad1 and <= Key.Keypad0 ? (key - Key.Keypad1 + 1) % 10 : -1;
            if (digit < 0)
                return false;
            Take((_typed ?? 0) * 10 + digit);
            return true;
        }

        private void Take(long typed)
        {
            int number = (int)Math.Min(typed, _picker.Max);
            _picker.Value = number;
            _typed = number;
        }
    }
}
