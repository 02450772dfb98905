using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>A raised button with text, picture and price, each of which may be missing.</summary>
public class Button : Widget
{
    private readonly Row _row = new() { Gap = 5, Pack = Align.Center, AlignY = Align.Center };
    private readonly Column _texts = new() { Gap = -1, AlignY = Align.Center };
    private readonly Label _label;
    private readonly Row _priceRow = new() { Gap = 3, Pack = Align.Center, Active = false };
    private readonly Icon _priceIcon = new("gold", 27) { Margin = (-2, -4) };
    private readonly Label _priceLabel;
    private readonly CheckMark _missing = new(false, 19) { Active = false };
    private readonly Icon _icon = new("", 30) { Active = false };
    private readonly Badge _badge = new();
    private ButtonKind _kind;
    private long? _price;
    private bool _affordable = true;
    private float _rested = 1;

    public Button(string text = "", ButtonKind kind = ButtonKind.Act)
    {
        _kind = kind;
        _label = new Label(text) { TextAlign = Align.Center, Active = text.Length > 0 };
        _priceLabel = new Label { TextAlign = Align.Center };
        IsFlat = Solid = AwaitsAnswers = true;
        (MinHeight, MaxHeight, MinWidth) = (42, 76, 42);
        Padding = (14, 2, 14, 6);
        _priceRow.Add(_priceIcon);
        _priceRow.Add(_priceLabel);
        _priceRow.Add(_missing);
        _texts.Add(_label);
        _texts.Add(_priceRow);
        _row.Add(_icon);
        _row.Add(_texts);
        Add(_row);
        Add(_badge);
        ApplyLook();
    }

    public string Text
    {
        get => _label.Text;
        set
        {
            _label.Text = value;
            _label.Active = value.Length > 0;
        }
    }

    public float FontSize
    {
        get;
        set
        {
            field = value;
            ApplyLook();
        }
    } = 17;

    public ButtonKind Kind
    {
        get => _kind;
        set
        {
            _kind = value;
            Invalidate();
            ApplyLook();
        }
    }

    /// <summary>Key of the picture beside the text.</summary>
    public string Icon
    {
        get => _icon.Key;
        set
        {
            _icon.Key = value;
            _icon.Active = value.Length > 0;
        }
    }

    public float IconSize { get => _icon.Width; set => _icon.Width = _icon.Height = value; }

    public long? Price
    {
        get => _price;
        set
        {
            _price = value;
            _priceRow.Active = value is not null;
            _priceLabel.Text = value == 0 && FreeText is { } free ? free : value?.Grouped() ?? "";
            ApplyLook();
        }
    }

    public string PriceIcon { get => _priceIcon.Key; set => _priceIcon.Key = value; }

    /// <summary>Stands in place of a price of 0.</summary>
    public string? FreeText { get; set; }

    /// <summary>False crosses the price; the button still works, as there may be another way to pay.</summary>
    public bool IsAffordable
    {
        get => _affordable;
        set
        {
            _missing.Active = !value;
            _affordable = value;
            ApplyLook();
        }
    }

    /// <summary>Names what a click buys if the price stands beside the button instead of on it.</summary>
    public string? Buys { get; set; }

    internal Offer? Offer => _price is null && Buys is null ? null : new(Buys ?? Text, PriceIcon, _price ?? 0);

    /// <summary>Takes no clicks until the player has had a look at the new offer; what is left of that wait lies over it as a shade.</summary>
    internal override bool IsResting => _rested < 1;

    /// <summary>Number on the corner, 0: none.</summary>
    public int Badge { get => _badge.Count; set => _badge.Count = value; }

    /// <summary>Name of the sound that a click makes; null where what it starts is heard by itself.</summary>
    public string? Sound { get; set; } = "defaultclick";

    protected internal override bool TakesPress => true;

    protected internal override bool TakesFocus => true;

    protected override bool IsPainted => true;

    protected override float Bleed => 12;

    protected virtual float Radius => MathF.Min(14, Size.Height * 0.32f);

    public override void Click()
    {
        // A grey button at most explains itself, which is nothing to celebrate.
        if (Sound is not null)
            UiRoot.Sound?.Invoke(Grey ? "defaultclick" : Sound);
        base.Click();
    }

    internal void Rest(float seconds) => Motion.Run(this, seconds, t =>
    {
        _rested = t;
        Invalidate();
    }, ease: Eases.Linear, name: "rest");

    protected override void StateChanged()
    {
        _row.Offset = new SKPoint(0, IsPressed ? 2 : 0);
        var (from, to) = (Zoom, IsPressed ? 0.95f : 1);
        Motion.Run(this, IsPressed ? 0.05f : 0.22f, t => Zoom = from + (to - from) * t, ease: IsPressed ? Eases.Out : Eases.Back, name: "press");
        Invalidate();
    }

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        if (IsFocused && UiInput.ShowsFocus)
            canvas.Fill(area.Grow(6), Radius + 6, Theme.Rgb(0xFFF6A8));
        var color = Theme.Of(_kind);
        canvas.Raised(area, Radius, IsHovered && !IsPressed ? color.Lighter(0.12f) : color, IsPressed);
        if (!IsResting)
            return;
        canvas.Save();
        canvas.ClipRect(new SKRect(area.Left + area.Width * _rested, area.Top, area.Right, area.Bottom));
        canvas.Fill(area, Radius, Theme.Night.WithAlpha(110));
        canvas.Restore();
    }

    private void ApplyLook()
    {
        // White cannot be read on gold.
        bool isDark = _kind == ButtonKind.Chosen;
        var edge = isDark ? default : Theme.Of(_kind).Darker(0.4f);
        // Above a price the text has less room.
        var size = _price is not null && Text.Length > 0 ? FontSize * 0.88f : FontSize;
        _label.Look = _label.Look with { Size = size, Color = isDark ? Theme.Brown : Theme.White, Outline = edge, Font = Fonts.Title };
        _priceLabel.Look = _label.Look with
        {
            Size = FontSize * 0.94f,
            Color = isDark ? Theme.Brown : _affordable ? Theme.Rgb(0xFFF6CC) : Theme.Rgb(0xFFD8CC),
        };
        _icon.Edge = edge;
        _icon.Invalidate();
    }
}
