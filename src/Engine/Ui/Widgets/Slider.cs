using SkiaSharp;
using Velmor.Engine.Platform;

namespace Velmor.Engine.Ui;

/// <summary>A number to be dragged; it never leaves its limits.</summary>
public sealed class Slider : Widget
{
    private const float Knob = 15;

    private float _min;
    private float _max;
    private float _value;
    private bool _whole;

    public Slider(float min = 0, float max = 1, float value = 0)
    {
        (_min, _max) = (min, MathF.Max(min, max));
        _value = Limit(value);
        Solid = true;
        Height = 34;
        MinWidth = 120;
    }

    public float Min
    {
        get => _min;
        set
        {
            Set(ref _min, value);
            Value = _value;
        }
    }

    public float Max
    {
        get => _max;
        set
        {
            Set(ref _max, value);
            Value = _value;
        }
    }

    /// <summary>Only whole numbers.</summary>
    public bool Whole
    {
        get => _whole;
        set
        {
            _whole = value;
            Value = _value;
        }
    }

    public float Value
    {
        get => _value;
        set
        {
            value = Limit(value);
            if (value == _value)
                return;
            _value = value;
            Invalidate();
            Changed?.Invoke(value);
        }
    }

    public Action<float>? Changed { get; set; }

    protected internal override bool TakesPress => true;

    protected internal override bool TakesFocus => true;

    protected override bool IsPainted => true;

    protected override float Bleed => 6;

    private float Share => _max > _min ? (_value - _min) / (_max - _min) : 0;

    protected override void StateChanged() => Invalidate();

    protected internal override void PressedAt(SKPoint point) => DragTo(point);

    protected internal override bool BeginDrag(SKPoint start, SKPoint movement) => true;

    protected internal override void DragTo(SKPoint point)
    {
        var share = (point.X - Knob) / MathF.Max(1, Size.Width - 2 * Knob);
        Value = _min + (_max - _min) * (IsMirrored ? 1 - share : share);
    }

    protected internal override bool KeyPressed(in InputEvent input)
    {
        var step = _whole ? 1 : (_max - _min) / 20;
        switch (input.Key)
        {
            case Key.Left or Key.Right:
                Value += input.Key == Key.Right != IsMirrored ? step : -step;
                return true;
            case Key.Home:
                Value = _min;
                return true;
            case Key.End:
                Value = _max;
                return true;
            default:
                return false;
        }
    }

    protected override void Paint(SKCanvas canvas)
    {
        var middle = Size.Height / 2;
        canvas.Bar(new SKRect(4, middle - 7, Size.Width - 4, middle + 7), Share * (1 - 2 * Knob / Size.Width) + Knob / Size.Width, Theme.Gold, IsMirrored);
        var x = Knob + (Size.Width - 2 * Knob) * (IsMirrored ? 1 - Share : Share);
        if (IsFocused && UiInput.ShowsFocus)
            canvas.Fill(SKRect.Create(x - 20, middle - 20, 40, 40), 20, Theme.Rgb(0xFFF6A8));
        canvas.Raised(SKRect.Create(x - Knob, middle - Knob, 2 * Knob, 2 * Knob), Knob, Theme.Orange, IsPressed);
    }

    private float Limit(float value)
    {
        if (_whole)
            value = MathF.Round(value);
        return float.IsNaN(value) ? _min : MathF.Max(_min, MathF.Min(_max, value));
    }
}
