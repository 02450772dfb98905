using System.Text.Json;
using Velmor.Rules;
using Velmor.Server.Domain;

namespace Velmor.Server.Rest;

/// <summary>The JSON object that a client sent. What is missing or malformed is refused as any other wrong request.</summary>
public readonly struct Body(JsonElement json)
{
    private const int MostEntries = 500;

    public int Int(string name) =>
        Member(name) is { ValueKind: JsonValueKind.Number } value && value.TryGetInt32(out int number) ? number : throw Wrong(name);

    public bool Flag(string name) => Member(name).ValueKind switch
    {
        JsonValueKind.True => true,
        JsonValueKind.False => false,
        _ => throw Wrong(name),
    };

    public string Text(string name) =>
        Member(name) is { ValueKind: JsonValueKind.String } value ? TextOf(value) ?? throw Wrong(name) : throw Wrong(name);

    public bool Has(string name) => json.TryFind(name, out _);

    /// <summary>A record. Some travel as text inside the JSON.</summary>
    public T Read<T>(string name)
    {
        var value = Member(name);
        try
        {
            return value.ValueKind == JsonValueKind.String ? GameJson.Read<T>(TextOf(value) ?? "") : GameJson.Read<T>(value);
        }
        catch (JsonException)
        {
            throw Wrong(name);
        }
    }

    public Dictionary<int, T> Map<T>(string name) where T : class
    {
        var entries = Read<Dictionary<int, T>>(name);
        return entries.Count <= MostEntries && !entries.ContainsValue(null!) ? entries : throw Wrong(name);
    }

    public T[] List<T>(string name) where T : class
    {
        var entries = Read<T[]>(name);
        return entries.Length <= MostEntries && !entries.AsSpan().Contains(null!) ? entries : throw Wrong(name);
    }

    /// <summary>Null for half a character, which JSON can spell but no text can hold.</summary>
    private static string? TextOf(JsonElement value)
    {
        try
        {
            return value.GetString();
        }
        catch (InvalidOperationException)
        {
            return null;
        }
    }

    private JsonElement Member(string name) =>
        json.TryFind(name, out var value) ? value : throw Wrong(name);

    private static Refusal Wrong(string name) => new($"\"{name}\" is missing or wrong");
}
