using System.Collections;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Events;
using Velmor.Model;
using Velmor.Ui;
using Zurazar;

namespace Velmor.World;

/// <summary>The day's tasks that are done out here, as missions: one for ships, one for monsters.</summary>
public sealed class WorldMapEvents(UIController hub, Func<bool> hasLanded) : Component
{
    private static readonly (EventType Type, string ShownKey)[] s_missions = [(EventType.SHIP, "wm_ship_progress"), (EventType.ISLAND, "wm_monster_progress")];

    private readonly WMMissionsGraphicController _panels = new() { Active = false };
    private MissionsButton? _button;

    protected override void OnStarted()
    {
        _panels.Collected = type => CollectRewardAsync(type).LogFailure();
        hub.Screen.Add(_panels);
        _button = new MissionsButton(hub.Screen.Buttons, _panels);
        Run(LoadEvents());
    }

    /// <summary>Keeps the panels in line with the events. What a fight has brought is there when the player comes back from it.</summary>
    private IEnumerator LoadEvents()
    {
        yield return Wait.Until(hasLanded);
        yield return Wait.While(static () => PlayerData.IsSyncing);
        yield return new WaitForUIPanelDisappear();
        while (true)
        {
            foreach (var (type, _) in s_missions)
                _panels.InitiateElements(type, DailyEventController.DailyEventsD.GetValueOrDefault(type));
            _button!.Show(hasMissions: _panels.Any, hasNews: StateChanged());
            yield return Wait.RealSeconds(0.5);
        }
    }

    /// <summary>Whether a mission can be collected, or has moved on since the player last looked at the missions.</summary>
    private bool StateChanged()
    {
        bool any = false;
        foreach (var (type, key) in s_missions)
        {
            var mission = DailyEventController.DailyEventsD.GetValueOrDefault(type);
            int done = mission?.Gained ?? 0, shown = StoredSettings.GetInt(key);
            if (done != shown && (_panels.IsOut || done < shown))
                StoredSettings.Set(key, done);
            any |= mission is { IsReached: true } || done > shown;
        }
        return any;
    }

    private async Task CollectRewardAsync(EventType type)
    {
        if (DailyEventController.DailyEventsD.GetValueOrDefault(type) is { } mission)
            await DailyPrize.Collect(mission);
    }
}
