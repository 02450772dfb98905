using System.Text.Json.Serialization;

namespace Velmor.Rules.Records;

/// <summary>Goods that came into a store.</summary>
public sealed class StorageResponse
{
    public int id { get; set; }
    public int type_id { get; set; }
    public int container_id { get; set; }
    public int slot_id { get; set; }
    public int sum { get; set; }
    public int capacity { get; set; }

    /// <summary>By their ids.</summary>
    [JsonConverter(typeof(GoodsConverter))]
    public Dictionary<int, BulkStorageData> data { get; set; } = [];
}
