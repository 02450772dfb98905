namespace Velmor.Rules.Records;

/// <summary>What the last raid took from the village.</summary>
public sealed class RaidResult
{
    public BulkStorageData[] loot { get; set; } = [];
}
