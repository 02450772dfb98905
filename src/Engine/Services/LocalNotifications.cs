using System.Text.Json;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Services;

public enum NotificationStatus
{
    Unknown,
    Scheduled,
    Delivered,
}

public sealed record LocalNotification(int Id, string Title, string Text, DateTimeOffset Due, string? Icon = null);

/// <summary>
/// Notices for a later moment. They are told while the game runs; what fell due in the meantime counts as
/// delivered. They survive a restart.
/// </summary>
public static class LocalNotifications
{
    private const string Key = "local_notifications";
    private const string LastIdKey = "local_notifications_last";
    private static List<LocalNotification>? s_scheduled;
    private static int s_lastId;
    private static Action<LocalNotification>? s_due;

    static LocalNotifications() => GameLoop.OnReset(() =>
    {
        s_scheduled = null;
        s_due = null;
    });

    /// <summary>On the main thread, at the time the notice was scheduled for.</summary>
    public static event Action<LocalNotification>? Due
    {
        add
        {
            s_due += value;
            // There may be notices of an earlier run to tell.
            _ = Scheduled;
        }
        remove => s_due -= value;
    }

    private static List<LocalNotification> Scheduled => s_scheduled ?? Load();

    /// <summary>Gives the id by which the notice can be cancelled.</summary>
    public static int Schedule(string title, string text, TimeSpan delay, string? icon = null)
    {
        var notice = new LocalNotification(NextId(), title, text, Time.Clock.GetUtcNow() + delay, icon);
        Scheduled.Add(notice);
        Store();
        return notice.Id;
    }

    public static NotificationStatus Status(int id)
        => Scheduled.Exists(notice => notice.Id == id) ? NotificationStatus.Scheduled
        : id > 0 && id <= s_lastId ? NotificationStatus.Delivered
        : NotificationStatus.Unknown;

    public static void Cancel(int id)
    {
        if (Scheduled.RemoveAll(notice => notice.Id == id) > 0)
            Store();
    }

    private static int NextId()
    {
        _ = Scheduled;
        StoredSettings.Set(LastIdKey, ++s_lastId);
        return s_lastId;
    }

    private static void Tell()
    {
        var now = Time.Clock.GetUtcNow();
        if (!Scheduled.Exists(notice => notice.Due <= now))
            return;
        var due = Scheduled.Where(notice => notice.Due <= now).OrderBy(notice => notice.Due).ToList();
        Scheduled.RemoveAll(due.Contains);
        Store();
        foreach (var notice in due)
            s_due?.Invoke(notice);
    }

    private static void Store() => StoredSettings.Set(Key, JsonSerializer.Serialize(s_scheduled));

    private static List<LocalNotification> Load()
    {
        s_lastId = StoredSettings.GetInt(LastIdKey);
        try
        {
            s_scheduled = JsonSerializer.Deserialize<List<LocalNotification>>(StoredSettings.GetText(Key, "[]")) ?? [];
        }
        catch (JsonException e)
        {
            Log.Warning($"Scheduled notices were unreadable and are forgotten: {e.Message}");
            s_scheduled = [];
        }
        s_scheduled.RemoveAll(notice => notice.Due <= Time.Clock.GetUtcNow());
        GameLoop.FrameStarting -= Tell;
        GameLoop.FrameStarting += Tell;
        return s_scheduled;
    }
}
