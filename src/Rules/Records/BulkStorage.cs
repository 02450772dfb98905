namespace Velmor.Rules.Records;

/// <summary>A storage container; 1019 is the main storage, 1020 the garrison.</summary>
public sealed class BulkStorage
{
    public int id { get; set; }
    public int type_id { get; set; }
    public int container_id { get; set; }
    public int slot_id { get; set; }
    public int sum { get; set; }
    public int capacity { get; set; }
    public required Dictionary<int, BulkStorageData> data { get; set; }
}

/// <summary>A held or looted item.</summary>
public sealed class BulkStorageData
{
    public int id { get; set; }
    public string name { get; set; } = "";
    public int amount { get; set; }
}
