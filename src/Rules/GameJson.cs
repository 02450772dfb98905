using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Velmor.Rules;

/// <summary>
/// How client and server write and read their records: member names as declared, read in any letter case, unknown
/// members ignored. A null where a record always has a value leaves that value as it was.
/// </summary>
public static class GameJson
{
    public static JsonSerializerOptions Options { get; } = Create();

    public static string Write<T>(T value) => JsonSerializer.Serialize(value, Options);

    /// <exception cref="JsonException">The text is no such record.</exception>
    public static T Read<T>(string text) =>
        JsonSerializer.Deserialize<T>(text, Options) ?? throw new JsonException($"There is no {typeof(T).Name} in a null.");

    public static T Read<T>(JsonElement element) =>
        element.Deserialize<T>(Options) ?? throw new JsonException($"There is no {typeof(T).Name} in a null.");

    private static JsonSerializerOptions Create()
    {
        var options = new JsonSerializerOptions
        {
            PropertyNameCaseInsensitive = true,
            Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
            TypeInfoResolver = new DefaultJsonTypeInfoResolver()
                .WithAddedModifier(KeepDefaultsOnNull),
        };
        options.MakeReadOnly();
        return options;
    }

    private static void KeepDefaultsOnNull(JsonTypeInfo type)
    {
        foreach (var property in type.Properties)
        {
            if (property.Set is not { } set || property.IsSetNullable || property.PropertyType.IsValueType)
                continue;
            var (name, required) = (property.Name, property.IsRequired);
            property.Set = (target, value) =>
            {
                if (value is not null)
                    set(target, value);
                else if (required)
                    throw new JsonException($"The member \"{name}\" of {type.Type.Name} is null.");
            };
        }
    }
}
