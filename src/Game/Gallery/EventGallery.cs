using Velmor.Analytics;
using Velmor.Engine.Scenes;
using Velmor.Events;
using Velmor.Island;
using Zurazar;
using static Velmor.Gallery.VillageGallery;

namespace Velmor.Gallery;

/// <summary>What every day brings.</summary>
internal static class EventGallery
{
    public static IEnumerable<(string Name, Func<CameraClickOnObject, Task> Open)> Windows =>
    [
        ("Balloon", async _ =>
        {
            while (!RewardController.instance!.IsBalloonHere)
                await Time.RealDelay(0.05);
            RewardController.instance.Touch();
            await UntilOpen();
        }),
        ("Wheel", async _ =>
        {
            await RewardWheel.instance!.OpenWheel();
            await UntilOpen();
        }),
        ("Chests", async _ =>
        {
            await HttpClient.InsertRewards([new(3601, 3), new(3603, 1), new(3605, 2)]);
            await BuildingsController.bcc!.Synchronise("gallery");
            SceneManager.FindComponent<IslandChests>()!.Show();
        }),
        ("Advert", _ => Open(static () => GameAdverts.Service.Show("gallery"))),
        ("Daily", _ => OpenDaily()),
        ("Daily Done", _ => OpenDaily(static () => DailyEventController.DailyEventsD[EventType.ITEM].Status = DailyEventStatus.AWAITINGCOLLECT)),
        ("Daily Full", _ => OpenDaily(ServeEverything)),
    ];

    private static async Task OpenDaily(Action? first = null)
    {
        while (DailyEventController.DailyEventsD.Count < 2)
            await Time.RealDelay(0.05);
        DailyEventController.instance!.Enabled = false;
        first?.Invoke();
        DailyEventGraphicController.instance!.OpenDailyPanel();
    }

    /// <summary>The menu once every place is built, with the first kind eaten up.</summary>
    private static void ServeEverything()
    {
        var events = DailyEventController.DailyEventsD;
        foreach (var (name, goal, done, reward) in new[]
        {
            ("market", 11013, 1, 3601), ("island", 11017, 2, 405), ("ship", 11005, 0, 3605), ("underground", 612, 0, 3608),
        })
        {
            var daily = DailyEvent.DailyEventFromBulk(new()
            {
                event_type = name,
                output = new() { xp = 140, items = [new() { id = 3001, amount = 640 }, new() { id = reward, amount = 1 }] },
                stop_requirements = new() { counters = [new() { id = goal, amount = 3 - done }] },
                state = new() { counters = [new() { id = goal, amount = -done }] },
            }, counter: 2)!;
            events[daily.Type] = daily;
        }
        events.Remove(EventType.ITEM);
    }
}
