using System.Text.Json;
using System.Text.Json.Serialization;
using Velmor.Rules;

namespace Zurazar;

public static partial class HttpClient
{
    /// <summary>The server's usual form: an absent text is an empty one.</summary>
    private static readonly JsonSerializerOptions s_record = new(GameJson.Options) { Converters = { new EmptyForAbsentText() } };

    /// <summary>A record as JSON in which members that hold JSON text stand as that JSON.</summary>
    public static string CustomSerializeA(object record)
        => CustomSerializeB(record).Replace("}}},", "}},").Replace("}}}}}", "}}}}");

    /// <summary>Like <see cref="CustomSerializeA"/>, without its repair of surplus braces in fight reports.</summary>
    public static string CustomSerializeB(object record)
        => Write(record).Replace("\"[", "[").Replace("]\"", "]").Replace("\\", "").Replace("\"{", "{").Replace("}\"", "}");

    public static string GameEntityesToString(IEnumerable<GameEntity> entities)
        => "[" + string.Join(',', entities.Select(e => $$"""{"id":{{e.ID}},"amount":{{e.Amount}}}""")) + "]";

    internal static string Write(object record) => JsonSerializer.Serialize(record, record.GetType(), s_record);

    private static Task<string?> Get(string route) => CallMethod(route, "", MethotType.GET);

    private static Task<string?> Post(string route, object body, string? lastingId = null) =>
        CallMethod(route, Write(body), MethotType.POST, pLastingId: lastingId);

    private static Task<string?> Delete(string route, object body) => CallMethod(route, Write(body), MethotType.DELETE);

    private sealed class EmptyForAbsentText : JsonConverter<string>
    {
        public override bool HandleNull => true;

        public override string? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.GetString();

        public override void Write(Utf8JsonWriter writer, string? value, JsonSerializerOptions options)
            => writer.WriteStringValue(value ?? "");
    }
}
