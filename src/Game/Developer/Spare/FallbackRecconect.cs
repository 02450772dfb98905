using Velmor.Engine.Scenes;

namespace Velmor.Developer;

/// <summary>Shows a panel once the home island has run for a set time.</summary>
public sealed class FallbackRecconect : Component
{
    private float _active;

    public Node? badNetworkPanel { get; set; }

    public float timeoutTimeT { get; set; } = 30;

    protected override void OnFrame()
    {
        if (SceneManager.Current?.Name == "Base")
            _active += Time.Delta;
        if (_active >= timeoutTimeT && badNetworkPanel.Exists())
            badNetworkPanel.Active = true;
    }
}
