using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Ui;

/// <summary>A notice before the dimmed scene that has to be answered. It belongs to its screen and is hidden until then.</summary>
public class Curtain : Overlay
{
    public Curtain(string titleKey, params Widget[] content)
    {
        (Solid, Active) = (true, false);
        Panel = new Panel(Vars.read_lok(titleKey)) { Width = 470, CanClose = false };
        Add(Panel);
        foreach (var widget in content)
            Panel.Add(widget);
    }

    protected Panel Panel { get; }

    protected override bool IsPainted => true;

    public static RichLabel Text(string? key = null) =>
        new(key is null ? "" : Vars.read_lok(key), Theme.Body with { Size = 17 }) { TextAlign = Align.Center };

    public static Button Answer(string key, Action clicked, ButtonKind kind = ButtonKind.Act) => new(Vars.read_lok(key), kind)
    {
        AlignX = Align.Center,
        MinWidth = 190,
        Clicked = clicked,
    };

    protected override void Paint(SKCanvas canvas) => canvas.Fill(SKRect.Create(Size), 0, Theme.Night.WithAlpha(150));
}
