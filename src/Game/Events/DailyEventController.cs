using Velmor.Engine.Scenes;

namespace Velmor.Events;

/// <summary>Keeps the daily events.</summary>
public partial class DailyEventController : Component
{
    static DailyEventController() => GameLoop.OnReset(() => updateStatesFlag = false);

    /// <summary>The events' progress is to be read.</summary>
    public static bool updateStatesFlag { get; set; }
}
