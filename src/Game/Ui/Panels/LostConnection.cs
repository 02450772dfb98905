using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Ui;

/// <summary>The server does not answer any more: back to the sign-in, which tries again.</summary>
public sealed class LostConnection : Overlay
{
    public LostConnection(Action retry)
    {
        Solid = true;
        Active = false;
        Add(new Panel(Vars.read_lok("txtLostConnection"))
        {
            Width = 440,
            CanClose = false,
            Children =
            {
                new RichLabel(Vars.read_lok("txtLostConnectionText"), Theme.Body with { Size = 17 }) { TextAlign = Align.Center },
                new Button(Vars.read_lok("btnTryAgain")) { AlignX = Align.Center, MinWidth = 170, Clicked = retry },
            },
        });
    }

    protected override bool IsPainted => true;

    protected override void Paint(SKCanvas canvas) => canvas.Fill(SKRect.Create(Size), 0, Theme.Night.WithAlpha(150));
}
