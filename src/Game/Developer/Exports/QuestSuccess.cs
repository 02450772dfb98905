using System.Globalization;
using System.Text;
using Velmor.Rules;

namespace Velmor.Developer;

/// <summary>How many players began and finished each quest, from an export of their quests' states.</summary>
internal static class QuestSuccess
{
    private const string Collected = "collected";

    public static string Report(string players, string definitions, List<int> order)
    {
        var all = GameJson.Read<QuestList>(players).QuestListOfPlayers;
        var names = GameJson.Read<Metas>(definitions).All.DistinctBy(static quest => quest.Id).ToDictionary(static quest => quest.Id);
        var text = new StringBuilder("ID | carry% | fin | start | order | name | type | total%\n");
        foreach (var quest in all.SelectMany(static player => player.Values).GroupBy(static quest => quest.Id))
        {
            int begun = quest.Count(), finished = quest.Count(static each => each.Status == Collected);
            float carry = finished * 100f / begun, total = finished * 100f / all.Length;
            if (order.IndexOf(quest.Key) is >= 0 and var place && names.TryGetValue(quest.Key, out var meta))
                text.Append(CultureInfo.InvariantCulture,
                    $"{quest.Key} | {carry:000.0} | {finished} | {begun} | {place} | {meta.Name} | {meta.Type} | {total:000.0}\n");
        }
        return text.Append(CultureInfo.InvariantCulture, $"total = {all.Length}").ToString();
    }

    public static string Defined(string definitions) =>
        string.Concat(GameJson.Read<Metas>(definitions).All.Select(static quest => $"{quest.Id}, {quest.Name}, {quest.Type}\n"));

    /// <summary>The share of all players who came as far as to have something to show for a quest.</summary>
    public static string Shares(string players, string definitions)
    {
        var all = GameJson.Read<QuestList>(players).QuestListOfPlayers;
        var names = GameJson.Read<Metas>(definitions).All.DistinctBy(static quest => quest.Id)
            .ToDictionary(static quest => quest.Id, static quest => quest.Name);
        var text = new StringBuilder("id, total, name ,percentage\n");
        foreach (var quest in all.SelectMany(static player => player.Values)
            .Where(static quest => quest.Status == Collected || quest.Progress is not null).GroupBy(static quest => quest.Id))
            text.Append(CultureInfo.InvariantCulture,
                $"{quest.Key},{quest.Count()}, {names.GetValueOrDefault(quest.Key)}, {quest.Count() * 100f / all.Length:0.0}\n");
        return text.ToString();
    }

    private sealed record QuestList([property: System.Text.Json.Serialization.JsonPropertyName("questList")] Dictionary<int, State>[] QuestListOfPlayers);

    private sealed record Metas([property: System.Text.Json.Serialization.JsonPropertyName("metas")] Definition[] All);

    private sealed record State(int Id, string Status, string? Progress = null);

    private sealed record Definition(int Id, string Name, string Type = "");
}
