using System.Globalization;
using System.Text.Json;

namespace Velmor.Rules.Definitions;

/// <summary>The global settings. On the wire each is an object with one member; any other object is the level table.</summary>
public sealed class GameSettings
{
    public int[] MedalPoints { get; private set; } = [];

    /// <summary>Quest ids in the game's order.</summary>
    public int[] OrderIndex { get; private set; } = [];
    public string[] TraderSamTime { get; private set; } = [];
    public string[] TraderCarlosTime { get; private set; } = [];

    /// <summary>The experience that each level takes.</summary>
    public Dictionary<int, int> LevelXp { get; private set; } = [];

    /// <exception cref="JsonException">An entry has a member of the wrong type.</exception>
    public static GameSettings From(IEnumerable<JsonElement> records)
    {
        var settings = new GameSettings();
        foreach (var record in records)
        {
            if (record.TryGetProperty("medal_points", out var medals))
                settings.MedalPoints = GameJson.Read<int[]>(medals);
            else if (record.TryGetProperty("order_index", out var order))
                settings.OrderIndex = GameJson.Read<int[]>(order);
            else if (record.TryGetProperty("trader_sam_time", out var sam))
                settings.TraderSamTime = GameJson.Read<string[]>(sam);
            else if (record.TryGetProperty("trader_carlos_time", out var carlos))
                settings.TraderCarlosTime = GameJson.Read<string[]>(carlos);
            else
                settings.LevelXp = record.EnumerateObject().ToDictionary(
                    level => int.Parse(level.Name, CultureInfo.InvariantCulture), level => level.Value.GetInt32());
        }
        return settings;
    }
}
