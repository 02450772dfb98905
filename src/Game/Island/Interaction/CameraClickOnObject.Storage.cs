using Velmor.Model;
using Velmor.Rules.Records;

namespace Velmor.Island;

/// <summary>What the stores held in the last record.</summary>
public sealed partial class CameraClickOnObject
{
    private readonly Dictionary<int, BulkStorageData[]> _stores = [];

    /// <summary>What a storage building held when <see cref="GetStorageData"/> last looked.</summary>
    public IReadOnlyList<BulkStorageData> StoreOf(int building) => _stores.GetValueOrDefault(building, []);

    /// <summary>Reads a storage building's goods from the last record.</summary>
    public void GetStorageData(int building) => _stores[building] =
    [
        .. (LoadBulkUserDataNew.bulkData?.storage ?? [])
            .Where(container => container.container_id == building)
            .SelectMany(container => container.data.Values),
    ];
}
