using System.Text.Json;

namespace Velmor.Rules.Definitions;

/// <summary>One group of definitions as the server sends them.</summary>
public sealed class MetaAllData
{
    public enum MetaType
    {
        fight, quest, tech, recipes, buildings, skills, achievements, daily_events, settings,
    }

    public MetaType type { get; set; }
    public JsonElement[] meta { get; set; } = [];
}
