using System.Text.Json;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Services;

public enum NotificationStatus
{
    Unknown,
    Scheduled,
    Delivered,
}

public sealed record LocalNotification(int Id, string Title, string Text, DateTimeOffset Due, string? Icon = null)
{
    /// <summary>Under which it was planned; empty for one that stands for itself.</summary>
    public string Name { get; init; } = "";
}

/// <summary>
/// Notices for a later moment. They are told while the game runs, and survive a restart. What falls due while nobody
/// listens waits in <see cref="TakeMissed"/>.
/// </summary>
public static class LocalNotifications
{
    private const string Key = "local_notifications";
    private const string LastIdKey = "local_notifications_last";
    private static readonly List<LocalNotification> s_missed = [];
    private static List<LocalNotification>? s_scheduled;
    private static int s_lastId;
    private static Action<LocalNotification>? s_due;

    static LocalNotifications() => GameLoop.OnReset(() =>
    {
        s_scheduled = null;
        s_due = null;
        s_missed.Clear();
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
        return Add(new(NextId(), title, text, Time.Clock.GetUtcNow() + delay, icon));
    }

    /// <summary>
    /// Plans notices that take the place of those planned under the same name, one for each moment to come; asking again
    /// for the same changes nothing.
    /// </summary>
    public static void Plan(string name, string title, string text, params IEnumerable<DateTimeOffset> due)
    {
        var now = Time.Clock.GetUtcNow();
        DateTimeOffset[] wanted = [.. due.Where(moment => moment > now)];
        var planned = Scheduled.Where(notice => notice.Name == name && notice.Due > now);
        if (planned.Select(static notice => (notice.Title, notice.Due)).SequenceEqual(wanted.Select(moment => (title, moment))))
            return;
        Cancel(name);
        foreach (var moment in wanted)
            Add(new(NextId(), title, text, moment) { Name = name });
    }

    /// <summary>Takes back what was planned under a name, unless it is due and about to be told.</summary>
    public static void Cancel(string name)
    {
        if (Scheduled.RemoveAll(notice => notice.Name == name && notice.Due > Time.Clock.GetUtcNow()) > 0)
            Store();
    }

    /// <summary>What fell due while nobody could be told, oldest first; gone afterwards.</summary>
    public static IReadOnlyList<LocalNotification> TakeMissed()
    {
        _ = Scheduled;
        LocalNotification[] missed = [.. s_missed];
        if (missed.Length == 0)
            return missed;
        s_missed.Clear();
        Store();
        return missed;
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

    private static int Add(LocalNotification notice)
    {
        Scheduled.Add(notice);
        Store();
        return notice.Id;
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
        if (s_due is null)
            s_missed.AddRange(due);
        Store();
        foreach (var notice in due)
            s_due?.Invoke(notice);
    }

    private static void Store() => StoredSettings.Set(Key, JsonSerializer.Serialize(s_missed.Concat(s_scheduled!)));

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
        s_missed.AddRange(s_scheduled.Where(IsDue).OrderBy(static notice => notice.Due));
        s_scheduled.RemoveAll(IsDue);
        GameLoop.FrameStarting -= Tell;
        GameLoop.FrameStarting += Tell;
        return s_scheduled;

        static bool IsDue(LocalNotification notice) => notice.Due <= Time.Clock.GetUtcNow();
    }
}
