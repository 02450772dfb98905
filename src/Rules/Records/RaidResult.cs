namespace Velmor.Rules.Records;

/// <summary>What the last raid took from the village.</summary>
public sealed class RaidResult
{
    /// <summary>Two raids may well take the same.</summary>
    public int timestamp { get; set; }
    public BulkStorageData[] loot { get; set; } = [];
}
