using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velmor.Rules.Records;

/// <summary>Goods by their ids. Servers write them as a list, or under names that mean nothing.</summary>
internal sealed class GoodsConverter : JsonConverter<Dictionary<int, BulkStorageData>>
{
    public override Dictionary<int, BulkStorageData> Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        using var json = JsonDocument.ParseValue(ref reader);
        IEnumerable<JsonElement> children = json.RootElement.ValueKind switch
        {
            JsonValueKind.Array => json.RootElement.EnumerateArray(),
            JsonValueKind.Object => json.RootElement.EnumerateObject().Select(static member => member.Value),
            _ => throw new JsonException("Goods are neither a list nor a record."),
        };
        var goods = new Dictionary<int, BulkStorageData>();
        foreach (var child in children)
        {
            var item = GameJson.Read<BulkStorageData>(child);
            goods[item.id] = item;
        }
        return goods;
    }

    public override void Write(Utf8JsonWriter writer, Dictionary<int, BulkStorageData> value, JsonSerializerOptions options) =>
        JsonSerializer.Serialize(writer, value, options);
}
