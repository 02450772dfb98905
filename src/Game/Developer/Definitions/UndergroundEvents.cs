using System.Text.Json.Nodes;
using Velmor.Rules.Daily;
using Velmor.Rules.Definitions;
using Velmor.Rules.Fight;
using Zurazar;

namespace Velmor.Developer;

/// <summary>Daily events that ask for a star of each underground fight.</summary>
internal static class UndergroundEvents
{
    private const int FirstStep = -10, Steps = 90, FirstStar = 11510, Reward = 11500, Chest = 3608;

    /// <summary>Keys of events that are written by hand end far below.</summary>
    private const int FirstKey = 1001;

    /// <summary>As another server knows them, by counters of its own.</summary>
    public static IEnumerable<string> Make() => Enumerable.Range(FirstStep, Steps).Select(static step => DefinitionFile.Line(new
    {
        id = 0,
        index = 0,
        output = new { xp = new { @base = new[] { Experience(step), Experience(step) }, factor = 0 }, items = One(Reward) },
        event_type = "fight",
        stop_requirements = new { items = One(FirstStar + step) },
    }));

    /// <summary>As this game knows them: one for each of its fights underground, for which there is a chest.</summary>
    public static IEnumerable<DailyEventMetaData> Definitions(IEnumerable<int> fights) =>
        fights.Where(FightIds.IsUnderground).Order().Take(Steps).Select((fight, number) => new DailyEventMetaData
        {
            id = (int)EventType.UNDERGROUND,
            index = FirstKey + number,
            name = $"Underground{fight}",
            event_type = "underground",
            output = new() { xp = new() { @base = [Experience(FirstStep + number)] }, items = [new() { @base = [1], id_list = [Chest] }] },
            stop_requirements = new() { items = new() { @base = [1], id_list = [fight - DailyChoice.TasksToFights] } },
        });

    /// <summary>An event without what is empty in it.</summary>
    public static string Trim(string json)
    {
        var read = JsonNode.Parse(json)!.AsObject();
        foreach (string part in (string[])["output", "stop_requirements"])
        {
            if (read[part] is not JsonObject section)
                continue;
            foreach (string amount in (string[])["xp", "counters"])
            {
                if (section[amount] is not JsonObject { } entry || entry["base"] is not JsonArray { Count: > 0 })
                    section.Remove(amount);
            }
            if (section["items"] is not JsonArray { Count: > 0 })
                section.Remove("items");
        }
        return read.ToJsonString();
    }

    private static int Experience(int step) => (int)(step * 1.5f + 40);

    private static object[] One(int item) => [new { @base = new[] { 1, 1 }, factor = 0, id_list = new[] { item } }];
}
