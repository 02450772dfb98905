using System.Text.Json;
using Velmor.Engine;
using Velmor.Rules;

namespace Velmor.Developer;

/// <summary>Definitions as the game's own content files have them.</summary>
internal static class DefinitionFile
{
    private static readonly JsonSerializerOptions s_readable = new(ContentFile.Authored) { WriteIndented = true };

    /// <summary>A record in one line, every member of it.</summary>
    public static string Line(object record) => JsonSerializer.Serialize(record, GameJson.Options);

    /// <summary>
    /// The game's file with some of its entries replaced and new ones at its end, ready to take the place
    /// of the one in <c>content/definitions</c>.
    /// </summary>
    public static string With<T>(string name, IEnumerable<T> changed, Func<T, int> id)
    {
        var news = changed.ToDictionary(id);
        var all = GameJson.Read<T[]>(GameResources.Text($"definitions/{name}.json") ?? "[]");
        var merged = all.Select(old => news.GetValueOrDefault(id(old), old)).Concat(news.Values.ExceptBy(all.Select(id), id));
        return JsonSerializer.Serialize(merged, s_readable) + "\n";
    }
}
