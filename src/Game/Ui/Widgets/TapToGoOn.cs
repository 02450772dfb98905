using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Ui;

/// <summary>Breathes at the lower edge of what any press takes away.</summary>
internal sealed class TapToGoOn : Label
{
    public TapToGoOn() : base(Vars.read_lok("txtTapToGoOn"), Theme.Bright with { Size = 18 })
    {
        (AlignX, AlignY, Margin) = (Align.Center, Align.End, (0, 0, 0, 34));
        Motion.Run(this, _ =>
        {
            Opacity = 0.82f + 0.18f * MathF.Sin((float)Time.RealNow * 4);
            return true;
        });
    }
}
