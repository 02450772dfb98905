namespace Velmor.Rules.Records;

/// <summary>The running daily event of each kind, and how many the player was given today.</summary>
public sealed class BulkDailyEvents
{
    public BulkDailyEvent? item { get; set; }
    public BulkDailyEvent? fight { get; set; }
    public BulkDailyEvent? market { get; set; }
    public BulkDailyEvent? island { get; set; }
    public BulkDailyEvent? ship { get; set; }
    public BulkDailyEvent? underground { get; set; }
    public int event_count { get; set; }
    public int item_event_count { get; set; }
    public int fight_event_count { get; set; }
    public int market_event_count { get; set; }
    public int island_event_count { get; set; }
    public int ship_event_count { get; set; }
    public int underground_event_count { get; set; }
}

public sealed class BulkDailyEvent
{
    /// <summary>The index of its definition.</summary>
    public int id { get; set; }
    public BulkDailyEventOutput output { get; set; } = new();

    /// <summary>"item", "fight", "market", "island", "ship" or "underground".</summary>
    public string event_type { get; set; } = "";
    public BulkDailyStopRequirementsItems stop_requirements { get; set; } = new();
    public BulkDailyEventState state { get; set; } = new();
}

public sealed class BulkDailyEventOutput
{
    public int xp { get; set; }
    public BulkDailyEventItemO[] items { get; set; } = [];
}

/// <summary>The amounts when the event started.</summary>
public sealed class BulkDailyEventState
{
    public BulkDailyEventItemO[] items { get; set; } = [];
    public BulkDailyEventCounterO[] counters { get; set; } = [];
}

/// <summary>The amounts to reach: one of the two lists, the other one being absent.</summary>
public sealed class BulkDailyStopRequirementsItems
{
    public BulkDailyEventItemO[]? items { get; set; }
    public BulkDailyEventCounterO[]? counters { get; set; }
}

public sealed class BulkDailyEventItemO
{
    public int id { get; set; }
    public int amount { get; set; }
}

public sealed class BulkDailyEventCounterO
{
    public int id { get; set; }
    public int amount { get; set; }
}
