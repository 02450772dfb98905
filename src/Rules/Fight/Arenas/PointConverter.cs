/*
 * Reads and writes a Vector2 as a JSON array of two numbers, so that arena files can list points
 * briefly; the second number, z, is kept in Y.
 */
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velmor.Rules.Fight.Arenas;

/// <summary>Points of the ground stand as [x, z] in the files.</summary>
internal sealed class PointConverter : JsonConverter<Vector2>
{
    public override Vector2 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        var numbers = JsonSerializer.Deserialize<float[]>(ref reader);
        // The pattern also fails on null, so anything but exactly two numbers ends in the
        // exception.
        return numbers is [var x, var z] ? new(x, z) : throw new JsonException("A point has two numbers, x and z.");
    }

    public override void Write(Utf8JsonWriter writer, Vector2 value, JsonSerializerOptions options)
    {
        writer.WriteStartArray();
        writer.WriteNumberValue(value.X);
        writer.WriteNumberValue(value.Y);
        writer.WriteEndArray();
    }
}
