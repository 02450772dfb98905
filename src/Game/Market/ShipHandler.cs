using Velmor.Engine.Scenes;
using Velmor.Model;

namespace Velmor.Market;

/// <summary>Keeps the player's ships.</summary>
public partial class ShipHandler : Component
{
    private static readonly RecordWatch s_records = new();

    static ShipHandler() => GameLoop.OnReset(() => shouldRefresh = false);

    /// <summary>The ships of the last record are to be read.</summary>
    public static bool shouldRefresh { get => s_records.HasNews; set => s_records.HasNews = value; }
}
