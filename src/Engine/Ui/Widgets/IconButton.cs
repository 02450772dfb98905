/*
 * Turns Button into a square that shows a picture, with a caption floating over its lower edge
 * instead of the button's own text, which stays empty.
 */
namespace Velmor.Engine.Ui;

/// <summary>A square button with a large picture; its text, if any, lies over the lower edge.</summary>
public sealed class IconButton : Button
{
    private readonly Label _caption = new("", Theme.Bright) { Floats = true, AlignX = Align.Center, AlignY = Align.End, TextAlign = Align.Center };

    public IconButton(string icon, float size = 46, ButtonKind kind = ButtonKind.Quiet) : base("", kind)
    {
        Width = Height = size;
        // Button stops at a height of 76, which would keep larger ones from being square.
        MaxHeight = float.PositiveInfinity;
        Padding = (0, 0, 0, 4);
        Icon = icon;
        IconSize = Symbols.Has(icon) ? size * 0.62f : size * 0.98f;
        Add(_caption);
    }

    public string Caption
    {
        get => _caption.Text;
        set
        {
            _caption.Text = value;
            // Reads Width, so a later change of size does not reach the caption until it is set
            // again.
            _caption.FontSize = MathF.Max(13, Width * 0.2f);
            _caption.Margin = (-6, 0, -6, -_caption.FontSize * 0.5f);
        }
    }

    protected override float Radius => MathF.Min(Size.Height * 0.28f, 28);
}
