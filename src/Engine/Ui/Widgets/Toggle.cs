/*
 * A toggle keeps its state in _on, while _knob runs after it from 0 to 1 for the painting.
 * Switching one on tells its group, which switches the others off through the same setter; since
 * only switching on is reported, this does not go round in circles. Choice shares all of that and
 * paints a sheet instead of the switch.
 */
using SkiaSharp;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Ui;

/// <summary>Toggles of which at most one is on.</summary>
public sealed class ToggleGroup
{
    private List<Toggle> _members = [];

    /// <summary>Whether a click may switch off the one that is on.</summary>
    public bool AllowsNone { get; init; }

    public Toggle? Selected => _members.FirstOrDefault(t => t.IsOn && t.Exists());

    internal void Join(Toggle toggle)
    {
        _members.Add(toggle);
        // One that joins while on wins over the one that was on before.
        if (toggle.IsOn)
            TurnedOn(toggle);
    }

    internal void Leave(Toggle toggle) => _members.Remove(toggle);

    internal void TurnedOn(Toggle toggle)
    {
        // Destroyed toggles are sorted out here, so they are not switched any more.
        _members = [.. _members.Where(t => t.Exists())];
        foreach (var other in _members.Where(t => t != toggle))
            other.IsOn = false;
    }
}

/// <summary>Something that is on or off: a switch with a text.</summary>
public class Toggle : Widget
{
    private const float SwitchWidth = 52;

    private ToggleGroup? _group;
    private bool _on;
    private float _knob;

    public Toggle(string text = "", bool isOn = false)
    {
        // Sets the fields directly, so the first state neither moves the knob nor calls Changed.
        _on = isOn;
        _knob = isOn ? 1 : 0;
        Solid = true;
        MinHeight = 32;
        if (text.Length == 0)
            return;
        Padding = (SwitchWidth + 10, 0, 0, 0);
        Add(new Label(text, Theme.Heading with { Size = 16 }) { AlignY = Align.Center });
    }

    public bool IsOn
    {
        get => _on;
        set
        {
            if (_on == value)
                return;
            _on = value;
            // Comes before this toggle's own Changed, so the others have reported off by then and
            // Selected already gives this one.
            if (value)
                _group?.TurnedOn(this);
            // Starts from where the knob is now, so switching back halfway does not jump: from 0.4
            // to off, it is at 0.2 after half the way.
            var from = _knob;
            Motion.Run(this, 0.16f, t =>
            {
                _knob = from + ((value ? 1 : 0) - from) * t;
                Invalidate();
            }, name: "switch");
            Changed?.Invoke(value);
        }
    }

    public Action<bool>? Changed { get; set; }

    public ToggleGroup? Group
    {
        get => _group;
        set
        {
            // The old group must let go first, or it would go on switching this toggle.
            _group?.Leave(this);
            _group = value;
            value?.Join(this);
        }
    }

    protected internal override bool TakesPress => true;

    protected internal override bool TakesFocus => true;

    protected override bool IsPainted => true;

    protected override float Bleed => 8;

    public override void Click()
    {
        // The one that is on stays on, without sound or click, unless the group allows none.
        if (IsOn && _group is { AllowsNone: false })
            return;
        UiRoot.Sound?.Invoke("defaultclick");
        IsOn = !IsOn;
        base.Click();
    }

    protected override SKSize MeasureContent(SKSize available)
    {
        var content = base.MeasureContent(available);
        // Without a text there is no padding to hold the switch, so its width is the least here.
        // Choice has padding and goes by its content.
        return Padding.Start > 0 ? content : new SKSize(MathF.Max(SwitchWidth, content.Width), content.Height);
    }

    protected override void StateChanged() => Invalidate();

    protected override void Paint(SKCanvas canvas)
    {
        var track = SKRect.Create(IsMirrored ? Size.Width - SwitchWidth : 0, Size.Height / 2 - 14, SwitchWidth, 26);
        if (IsFocused && UiInput.ShowsFocus)
            canvas.Fill(track.Grow(6), 19, Theme.Rgb(0xFFF6A8));
        var color = Theme.Rgb(0x9A8A8C).Mix(Theme.Green, _knob);
        canvas.Fill(track.Grow(2.4f), 15.4f, Theme.Ink);
        canvas.Fill(track, 13, color.Darker(0.7f), color);
        var share = IsMirrored ? 1 - _knob : _knob;
        // The knob is 26 wide and travels 52 - 28 = 24, which leaves 1 unit free at either end.
        canvas.Raised(SKRect.Create(track.Left + 1 + share * (SwitchWidth - 28), track.Top - 1, 26, 28), 13, Theme.Rgb(0xFFF1D8), IsPressed);
    }
}

/// <summary>A toggle that looks like a sheet with any content, for choices with pictures.</summary>
public sealed class Choice : Toggle
{
    public Choice()
    {
        Padding = 10;
        IsFlat = true;
    }

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        // Being chosen outranks focus, so a choice that is on shows no focus ring.
        if (IsOn)
            canvas.Chosen(area, 13);
        else if (IsFocused && UiInput.ShowsFocus)
            canvas.Fill(area.Grow(5), 17, Theme.Rgb(0xFFF6A8));
        canvas.Sheet(area);
        if (IsOn)
            canvas.Fill(area, 13, Theme.Rgb(0xFFF3B8), Theme.Rgb(0xFFDB7E));
        else if (IsHovered)
            canvas.Fill(area, 13, Theme.White.WithAlpha(120));
    }
}
