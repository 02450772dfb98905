using Velmor.Engine.Scenes;

namespace Velmor.Ui;

/// <summary>Has a widget look again a few times a second, for what changes with time alone.</summary>
internal sealed class Ticker(Action tick, double interval = 0.2) : Component
{
    private double _next;

    protected override void OnFrame()
    {
        if (Time.RealNow < _next)
            return;
        _next = Time.RealNow + interval;
        tick();
    }
}
