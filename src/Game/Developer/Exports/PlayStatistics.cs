using System.Globalization;
using System.Text;
using System.Text.Json;
using Velmor.Rules;

namespace Velmor.Developer;

/// <summary>How long players played and what they finished, from an export of everybody's quest entries.</summary>
internal static class PlayStatistics
{
    private const int Minute = 60, Hour = 60 * Minute;

    /// <summary>Shares are counted against this number of players, whatever an export holds, so that they can be compared.</summary>
    private const int SharePlayers = 135;

    private const int Order = 5;

    /// <summary>From, to and whether the players of a group count for the average.</summary>
    private static readonly (string Title, int From, int To, bool Counts)[] s_times =
    [
        ("DIDNT PLAYE AT ALL:::", 0, 0, false),
        ("PLAYED  less than 2 minutes:::", 1, 2 * Minute - 1, false),
        ("PLAYERS PALYED less than 10 MINUTES:::", 2 * Minute + 1, 10 * Minute - 1, true),
        ("PLAYERS PALYED less than 30 MINUTES:::", 10 * Minute, 30 * Minute - 1, true),
        ("PLAYERS PALYED less than 60 MINUTES:::", 30 * Minute, Hour - 1, true),
        ("PLAYERS PALYEDless than 120 MINUTES:::", Hour, 2 * Hour - 1, true),
        ("PLAYERS PALYED MORE THAN TWO HOURS:::", 2 * Hour, 11_999, true),
    ];

    private static readonly (int From, int To)[] s_amounts = [(0, 0), (1, 7), (8, 15), (16, 29), (30, 59), (60, int.MaxValue)];

    public static string Times(string players)
    {
        int[] times = [.. ReadPlayers(players).Select(LongestTime)];
        var text = new StringBuilder($"TOTAL DOWNLOADS :::{times.Length}\n");
        var counted = new List<int>();
        foreach (var (title, from, to, counts) in s_times)
        {
            int[] group = [.. times.Where(time => time >= from && time <= to)];
            text.Append(CultureInfo.InvariantCulture, $"{title}{group.Length}\n");
            if (counts)
                counted.AddRange(group);
        }
        long average = counted.Count == 0 ? 0 : counted.Sum(static time => (long)time) / counted.Count;
        text.Append(CultureInfo.InvariantCulture, $"AVRAGE PLAYING TIME * seconds :{average} * minutes: {average / 60f}\n");
        return text.AppendJoin('\n', counted.Order()).ToString();
    }

    /// <summary>How many entries all players have together.</summary>
    public static string Total(string players) => ReadPlayers(players).Sum(static entries => entries.Length).ToString(CultureInfo.InvariantCulture);

    /// <summary>Players by how many entries they have: how many, their share, their average time.</summary>
    public static string Entries(string players)
    {
        var all = ReadPlayers(players);
        var text = new StringBuilder();
        foreach (var (from, to) in s_amounts)
        {
            var group = all.Where(entries => entries.Length >= from && entries.Length <= to).ToList();
            long average = group.Count == 0 ? 0 : group.Sum(static entries => (long)LongestTime(entries)) / group.Count;
            text.Append(CultureInfo.InvariantCulture, $"{group.Count} {group.Count * 100f / SharePlayers} _ {average}\n");
        }
        return text.ToString();
    }

    public static string Finished(string players, string quests)
    {
        var all = ReadPlayers(players);
        var finished = all.SelectMany(static entries => entries).Where(static entry => entry.Amount is 4 or 9).ToLookup(static entry => entry.Id);
        var text = new StringBuilder($"{all.Length}\n");
        using var definitions = JsonDocument.Parse(quests);
        var listed = definitions.RootElement.EnumerateArray()
            .Where(static quest => !quest.TryGetProperty("questSubType", out var kinds) || kinds.GetArrayLength() == 0 || kinds[0].GetInt32() != Order)
            .Select(static quest => (
                Id: quest.GetProperty("id").GetInt32(),
                Name: quest.GetProperty("name").GetString(),
                Place: quest.GetProperty("order_index").GetInt32()));
        foreach (var (id, name, place) in listed.OrderBy(static quest => quest.Place))
        {
            int count = finished[id].Count();
            if (count == 0)
                continue;
            long time = finished[id].Sum(static entry => (long)entry.GameTimer) / count;
            text.Append(CultureInfo.InvariantCulture, $"{place} : {id}:   finished:{count * 100 / all.Length}:{time}:{name}\n");
        }
        return text.ToString();
    }

    private static Entry[][] ReadPlayers(string players) => GameJson.Read<Entry[][]>(players);

    private static int LongestTime(Entry[] entries) => entries.Select(static entry => entry.GameTimer).DefaultIfEmpty().Max();

    /// <param name="Amount">Of a quest: its status.</param>
    private sealed record Entry(int Id, int Amount, int GameTimer);
}
