using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Startup;

/// <summary>Makes the bar that it sits on the loading bar.</summary>
public sealed class LoginSlider : Component
{
    static LoginSlider() => GameLoop.OnReset(() => sl = null);

    public static ProgressBar? sl { get; private set; }

    /// <param name="share">From 0 to 1.</param>
    public static void SliderValue(float share)
    {
        if (sl.Exists())
            sl.Value = share;
    }

    protected override void OnCreated() => sl = (ProgressBar)Node;

    protected override void OnShown() => SliderValue(0);
}
