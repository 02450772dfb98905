using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Velmor.Rules.Definitions;

namespace Velmor.Rules;

/// <summary>One file of the authored game.</summary>
public static class ContentFile
{
    /// <summary>Records as <see cref="GameJson"/> reads them, but a member that says nothing to the game is a mistake.</summary>
    public static JsonSerializerOptions Authored { get; } = new(GameJson.Options)
    {
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        TypeInfoResolver = GameJson.Options.TypeInfoResolver!.WithAddedModifier(KeepToTheAuthored),
    };

    /// <exception cref="InvalidDataException">The file is missing or broken; the message names it with the line.</exception>
    public static T Read<T>(string path) => Read(path, static text => JsonSerializer.Deserialize<T>(text, Authored)
        ?? throw new JsonException($"There is no {typeof(T).Name} in a null."));

    /// <exception cref="InvalidDataException">The file is missing or broken; the message names it with the line.</exception>
    public static T Read<T>(string path, Func<string, T> parse)
    {
        try
        {
            return parse(File.ReadAllText(path));
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"{path}({error.LineNumber + 1}): {error.Message}", error);
        }
        catch (IOException error)
        {
            throw new InvalidDataException($"{path}: {error.Message}", error);
        }
    }

    private static void KeepToTheAuthored(JsonTypeInfo type)
    {
        for (int i = type.Properties.Count - 1; i >= 0; i--)
        {
            if (type.Properties[i].AttributeProvider?.IsDefined(typeof(NotAuthoredAttribute), inherit: false) == true)
                type.Properties.RemoveAt(i);
        }
    }
}
