using Velmor.Engine.Scenes;

namespace Velmor.Market;

/// <summary>Keeps the player's ships.</summary>
public partial class ShipHandler : Component
{
    static ShipHandler() => GameLoop.OnReset(() => shouldRefresh = false);

    /// <summary>The ships of the last record are to be read.</summary>
    public static bool shouldRefresh { get; set; }
}
