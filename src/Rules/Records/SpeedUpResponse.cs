using Velmor.Rules.Definitions;

namespace Velmor.Rules.Records;

/// <summary>A building after its work was shortened.</summary>
public sealed class SpeedUpResponse
{
    public int id { get; set; }
    public string name { get; set; } = "";

    /// <summary>When the running construction, upgrade or research now ends.</summary>
    public int time { get; set; }
    public int level { get; set; }
    public string status { get; set; } = "";
    public int location { get; set; }
    public SpeedUpWorkItem[] work_items { get; set; } = [];

    /// <summary>When the queued units are done.</summary>
    public List<int> timestamps { get; set; } = [];
}

public sealed class SpeedUpWorkItem
{
    public Item? item { get; set; }
    public int timestamp { get; set; }
}
