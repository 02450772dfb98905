using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Daily;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Events;

/// <summary>
/// Has the server begin a new event of each kind that the player may have, and end those that are collected. The
/// server's record alone says which ones run, so none can be lost or paid twice.
/// </summary>
public sealed class DailyEventController : Component
{
    private const int DaySeconds = 86400;

    /// <summary>Seconds until the server is asked again after a refusal.</summary>
    private const double Patience = 30;

    private static readonly RecordWatch s_records = new();

    private static readonly string[] s_keyNames =
        ["", "DailyProduceKey", "DailyMarketKey", "DailyFightKey", "DailyIslandKey", "DailyShipKey", "DailyUndergroundKey"];

    // A pass may outlive the island on which it began.
    private static bool s_isPassing;

    // Each kind waits for itself: one that cannot begin yet holds up no other.
    private readonly Dictionary<EventType, double> _restsUntil = [];

    private int _day = Today;

    static DailyEventController() => GameLoop.OnReset(() =>
    {
        (instance, updateStatesFlag, Reached, s_isPassing) = (null, false, null, false);
        DailyEventsD.Clear();
    });

    public static DailyEventController? instance { get => field.IfExists(); private set; }

    /// <summary>The running event of each kind. It outlives the island, so that fights know what counts.</summary>
    public static Dictionary<EventType, DailyEvent> DailyEventsD { get; } = [];

    /// <summary>The player's state has changed: events may have moved on.</summary>
    public static bool updateStatesFlag { get => s_records.HasNews; set => s_records.HasNews = value; }

    /// <summary>An event has reached its goal.</summary>
    public static event Action<DailyEvent>? Reached;

    /// <summary>Until the next day brings new events.</summary>
    public static int SecondsLeft => DaySeconds - GameTime.GetEpochSeconds() % DaySeconds;

    internal static int Today => GameTime.GetEpochSeconds() / DaySeconds;

    private static BulkDailyEvents? Record => LoadBulkUserDataNew.bulkData?.user_events;

    /// <summary>Whether the player has come far enough for a kind, and its place exists.</summary>
    public static bool CanCheckEvents(EventType type) =>
        DailyChoice.IsOpen(type, PlayerQuests.HeldNow) && Keys(type).Length > 0
        // Whoever only asked for a ship's price has done that quest, too, but does not get to the market.
        && (type != EventType.MARKET || LoadBulkUserDataNew.bulkData?.Village.ships.Count > 0);

    /// <summary>Events of a kind that the player was given today.</summary>
    public static int GivenToday(EventType type) => Record is { } record ? Entry(record, type).Count : 0;

    public static bool NotReachedEventLimitForId(EventType type) => DailyChoice.Kinds.Contains(type) && GivenToday(type) < DailyChoice.MostADay;

    /// <summary>Draws an event for the player's level; -1 while the kind is locked.</summary>
    public static int GenerateEventKey(EventType type)
    {
        if (!CanCheckEvents(type))
            return -1;
        int[] keys = Keys(type);
        int key = keys[Random.Shared.Next(keys.Length)];
        // Whoever helps a player sees there what was drawn last.
        StoredSettings.Set(s_keyNames[(int)type], key);
        return key;
    }

    /// <summary>Has the server pay for an event and end it.</summary>
    /// <returns>False when it has not, and the event stays as it was.</returns>
    public async Task<bool> EndEvent(DailyEvent daily)
    {
        if (!daily.IsReached || daily.Status == DailyEventStatus.AWAITINGSTOP)
            return false;
        daily.Status = DailyEventStatus.AWAITINGSTOP;
        if ((await HttpClient.DailyEventEnd(daily.Id)).IsRefusal())
        {
            Log.Error($"Can't finish daily event: {daily.Id}");
            daily.Status = DailyEventStatus.AWAITINGCOLLECT;
            return false;
        }
        daily.Status = DailyEventStatus.FINISHED;
        await PlayerData.SyncEntitesWithServerData("daily event ended");
        return true;
    }

    /// <summary>One look at all events, if anything has changed since the last one.</summary>
    public async Task CheckAndUpdateStates()
    {
        if (s_isPassing || !updateStatesFlag || Record is not { } record)
            return;
        s_isPassing = true;
        try
        {
            updateStatesFlag = false;
            LoadEvents(record);
            bool hasStarted = false;
            foreach (var type in DailyChoice.Kinds)
            {
                if (Time.RealNow >= _restsUntil.GetValueOrDefault(type) && !DailyEventsD.ContainsKey(type)
                    && NotReachedEventLimitForId(type) && GenerateEventKey(type) is > 0 and var key)
                    hasStarted |= await StartEvent(type, key);
            }
            // Another record may have been under way, which does not know of them yet.
            if (hasStarted)
                await PlayerData.SyncEntitesWithServerData("daily events started");
        }
        finally
        {
            s_isPassing = false;
        }
    }

    protected override void OnCreated()
    {
        instance = this;
        updateStatesFlag = true;
    }

    protected override void OnFrame()
    {
        // There is no village to wait for out at sea.
        if (BuildingsController.bcc is not null && !BuildingsController.BuildingControlerLoadedVillage || PlayerData.bulkSyncing)
            return;
        if (_day != Today)
        {
            _day = Today;
            PlayerData.SyncEntitiesWithServerDataShort();
        }
        CheckAndUpdateStates().LogFailure();
    }

    private async Task<bool> StartEvent(EventType type, int key)
    {
        Log.Info($"START EVENT {key}");
        if (!(await HttpClient.DailyEventStart(key)).IsRefusal())
            return true;
        Log.Warning($"The server does not start daily event {key}");
        _restsUntil[type] = Time.RealNow + Patience;
        if (this.Exists())
            InvokeLater(nameof(StartEvent), static () => updateStatesFlag = true, Patience);
        return false;
    }

    /// <summary>Brings the events in line with the server's. One that goes on keeps its status.</summary>
    private static void LoadEvents(BulkDailyEvents record)
    {
        foreach (var type in DailyChoice.Kinds)
        {
            var (entry, count) = Entry(record, type);
            if (entry is null || DailyEvent.DailyEventFromBulk(entry, count) is not { } daily)
            {
                DailyEventsD.Remove(type);
                continue;
            }
            if (DailyEventsD.TryGetValue(type, out var known) && (known.Id, known.GoalId, known.goalAmount) == (daily.Id, daily.GoalId, daily.goalAmount))
                daily = known;
            DailyEventsD[type] = daily;
            daily.UpdateState();
            if (daily.Status != DailyEventStatus.AWAITINGSHOWCOLLECT)
                continue;
            daily.Status = DailyEventStatus.AWAITINGCOLLECT;
            Reached?.Invoke(daily);
        }
    }

    private static int[] Keys(EventType type) => DailyChoice.KeysOf(type, PlayerData.PlayerLevel, Vars.MetaDailyEventD);

    private static (BulkDailyEvent? Running, int Count) Entry(BulkDailyEvents record, EventType type) => type switch
    {
        EventType.ITEM => (record.item, record.item_event_count),
        EventType.MARKET => (record.market, record.market_event_count),
        EventType.FIGHT => (record.fight, record.fight_event_count),
        EventType.ISLAND => (record.island, record.island_event_count),
        EventType.SHIP => (record.ship, record.ship_event_count),
        EventType.UNDERGROUND => (record.underground, record.underground_event_count),
        _ => (null, 0),
    };
}
