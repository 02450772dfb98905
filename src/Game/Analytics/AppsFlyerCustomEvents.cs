using Velmor.Engine;
using Zurazar;

namespace Velmor.Analytics;

/// <summary>Tells which moments of the game a player reaches.</summary>
public sealed class AppsFlyerCustomEvents
{
    private AppsFlyerCustomEvents() { }

    public static AppsFlyerCustomEvents instance { get; } = new();

    /// <param name="step">Counted from 1 within a lesson.</param>
    public void TutorialEvent(int step, string name)
    {
        Log.Info($"tutorial {step}: {name}");
        UnifiedAnalyticsHelper.TrySendEvent("tutorial", new Dictionary<string, object> { ["step"] = $"{step}", ["step_name"] = name });
    }
}
