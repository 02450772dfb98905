using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules.Records;

namespace Velmor.Island;

/// <summary>Takes the taps on the island.</summary>
public partial class CameraClickOnObject : Component
{
    private readonly Dictionary<int, BulkStorageData[]> _stores = [];

    public static CameraClickOnObject? cameraClickOnObject { get; private set; }

    protected override void OnCreated() => cameraClickOnObject = this;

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
