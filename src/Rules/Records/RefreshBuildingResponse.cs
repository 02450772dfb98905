namespace Velmor.Rules.Records;

/// <summary>A building after something was done with it.</summary>
public sealed class RefreshBuildingResponse : BulkBuilding
{
    public BagageResponse baggage { get; set; } = new();
}

/// <summary>What was collected on the way.</summary>
public sealed class BagageResponse
{
    public StorageResponse[] storage { get; set; } = [];
}
