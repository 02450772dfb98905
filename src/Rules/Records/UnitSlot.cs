using System.Text.Json.Serialization;

namespace Velmor.Rules.Records;

/// <summary>A numbered place that holds a unit, a spell or the avatar.</summary>
public sealed class UnitSlot
{
    public int id { get; set; }
    public int type_id { get; set; }

    /// <summary>1 for a unit, 2 for a spell.</summary>
    public int container_id { get; set; }

    /// <summary>The place in the village.</summary>
    public int slot_id { get; set; }

    /// <summary>The place on a ship.</summary>
    public int sslot_id { get; set; }
    public int sum { get; set; }
    public int capacity { get; set; }

    /// <summary>What it holds: one kind at most.</summary>
    [JsonConverter(typeof(GoodsConverter))]
    public Dictionary<int, BulkStorageData> data { get; set; } = [];

    /// <summary>Who or what stands there; 0 for nobody.</summary>
    [JsonIgnore]
    public int Holds => data.Values.FirstOrDefault()?.id ?? 0;
}
