using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;

namespace Velmor.Engine;

/// <summary>What the player does outside the interface: taps on buildings, drags of the map, keys that no widget wants.</summary>
public static class WorldInput
{
    static WorldInput() => GameLoop.OnReset(() => Received = null);

    public static event Action<InputEvent>? Received;

    public static void Send(in InputEvent input) => Received?.Invoke(input);
}
