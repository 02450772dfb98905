using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>How a piece of text looks. No outline colour: plain text, for light backgrounds.</summary>
public sealed record TextLook(float Size, SKColor Color, SKColor Outline = default, string Font = Fonts.Title)
{
    /// <summary>Share of the size.</summary>
    public float OutlineWidth { get; init; } = 0.2f;

    public bool IsOutlined => Outline.Alpha > 0;
}

public readonly record struct TextSpan(string Text, TextLook Look);
