using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>The picture of a thing, by its key; or one of the <see cref="Symbols"/>.</summary>
public sealed class Icon : Picture
{
    private string _key = "";

    public Icon(string key, float size = 32)
    {
        Width = Height = size;
        Key = key;
    }

    /// <summary>Finds the pictures of things. It may answer null as long as one is being made.</summary>
    public static Func<string, SKImage?>? Find { get; set; }

    public string Key
    {
        get => _key;
        set
        {
            if (_key == value)
                return;
            _key = value;
            Invalidate();
            Later = value.Length == 0 || Symbols.Has(value) ? null : () => Find?.Invoke(value);
        }
    }

    /// <summary>Colour of a symbol.</summary>
    public SKColor Color { get; set; } = Theme.White;

    public SKColor Edge { get; set; } = Theme.Shade;

    private string Sign => (_key, IsMirrored) switch
    {
        ("back", true) => "forward",
        ("forward", true) => "back",
        _ => _key,
    };

    protected override bool IsPainted => Source is not null || Symbols.Has(_key);

    protected override float Bleed => 3;

    protected override void Paint(SKCanvas canvas)
    {
        if (Source is not null)
            base.Paint(canvas);
        else
            canvas.Symbol(Sign, Size.Width / 2, Size.Height / 2, MathF.Min(Size.Width, Size.Height), Color, Edge);
    }
}
