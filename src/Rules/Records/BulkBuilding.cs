namespace Velmor.Rules.Records;

/// <summary>A placed building.</summary>
public class BulkBuilding
{
    public int id { get; set; }
    public string name { get; set; } = "";

    /// <summary>When the running construction or upgrade ends; for a passive producer, since when it has produced.</summary>
    public int time { get; set; }

    /// <summary>One below the level that the player sees, except while it is "upgrading".</summary>
    public int level { get; set; }

    /// <summary>"idle", "producing", "researching", "upgrading" or "working".</summary>
    public string status { get; set; } = "";
    public int location { get; set; }

    /// <summary>The queued jobs in order; the first one runs.</summary>
    public BulkWorkItems[] work_items { get; set; } = [];
}

/// <summary>A queued job: either an item or a tech.</summary>
public sealed class BulkWorkItems
{
    public BulkWorkItem? item { get; set; }
    public BulkWorkItem? tech { get; set; }

    /// <summary>When the job ends.</summary>
    public int timestamp { get; set; }
}

public sealed class BulkWorkItem
{
    public int id { get; set; }
    public string name { get; set; } = "";
    public int build_time { get; set; }
    public int amount { get; set; }
}
