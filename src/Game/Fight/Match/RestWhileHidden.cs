using Velmor.Engine.Scenes;

namespace Velmor.Fight;

/// <summary>For a fight against the computer: it waits for a player who has minimised the window.</summary>
public sealed class RestWhileHidden : Component
{
    protected override void OnFrame() => Time.Rests = GameLoop.IsPaused;

    protected override void OnDestroyed() => Time.Rests = false;
}
