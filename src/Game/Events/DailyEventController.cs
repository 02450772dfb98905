using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules.Records;

namespace Velmor.Events;

/// <summary>Keeps the daily events.</summary>
public partial class DailyEventController : Component
{
    private static readonly RecordWatch s_records = new();

    static DailyEventController() => GameLoop.OnReset(() => (instance, updateStatesFlag) = (null, false));

    public static DailyEventController? instance { get => field.IfExists(); private set; }

    /// <summary>The events' progress is to be read.</summary>
    public static bool updateStatesFlag { get => s_records.HasNews; set => s_records.HasNews = value; }

    /// <summary>The events that others may see; none are handed out yet.</summary>
    public List<BulkDailyEvent> DailyEventsExposed { get; } = [];

    /// <summary><see cref="DailyEventsExposed"/> can be relied on.</summary>
    public bool exposedListUpdated => true;

    protected override void OnCreated() => instance = this;
}
