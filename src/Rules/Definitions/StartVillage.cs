using System.Text.Json.Serialization;

namespace Velmor.Rules.Definitions;

/// <summary>What a player holds on the first day: one authored file in <c>content/start</c>. Maps go from id to amount.</summary>
public sealed record StartVillage
{
    /// <summary>The shown level, from 1.</summary>
    [JsonPropertyName("level")] public int Level { get; init; } = 1;
    [JsonPropertyName("xp")] public int Xp { get; init; }
    [JsonPropertyName("gold")] public int Gold { get; init; }
    [JsonPropertyName("rubies")] public int Rubies { get; init; }
    [JsonPropertyName("skill_points")] public int SkillPoints { get; init; }
    [JsonPropertyName("avatar")] public int Avatar { get; init; } = 3501;

    /// <summary>Slots that may be built on; those of <see cref="Buildings"/> are added by themselves.</summary>
    [JsonPropertyName("slots")] public List<int> Slots { get; init; } = [];
    [JsonPropertyName("buildings")] public List<StartBuilding> Buildings { get; init; } = [];

    /// <summary>Resources, products, spells, speed-ups, icons, keys and whatever else lies in a storage.</summary>
    [JsonPropertyName("items")] public Dictionary<int, int> Items { get; init; } = [];
    [JsonPropertyName("units")] public Dictionary<int, int> Units { get; init; } = [];
    [JsonPropertyName("tokens")] public Dictionary<int, int> Tokens { get; init; } = [];
    [JsonPropertyName("counters")] public Dictionary<int, int> Counters { get; init; } = [];

    [JsonPropertyName("recipes")] public List<int> Recipes { get; init; } = [];

    /// <summary>Tech to level. A lab offers a tech only while it is held at level 0, so those belong here too.</summary>
    [JsonPropertyName("techs")] public Dictionary<int, int> Techs { get; init; } = [];
    [JsonPropertyName("skills")] public Dictionary<int, StartSkill> Skills { get; init; } = [];

    /// <summary>Quest to status: "started" or "collected".</summary>
    [JsonPropertyName("quests")] public Dictionary<int, string> Quests { get; init; } = [];
    [JsonPropertyName("fights")] public Dictionary<int, int> Fights { get; init; } = [];
    [JsonPropertyName("deck")] public StartDeck Deck { get; init; } = new();
}

/// <summary>A finished building. <see cref="Level"/> counts from 0, as the definitions' per-level lists do.</summary>
public sealed record StartBuilding
{
    [JsonPropertyName("id")] public int Id { get; init; }
    [JsonPropertyName("level")] public int Level { get; init; }
    [JsonPropertyName("location")] public int Location { get; init; }
}

public sealed record StartSkill
{
    [JsonPropertyName("level")] public int Level { get; init; }
    [JsonPropertyName("points")] public int Points { get; init; }
}

public sealed record StartDeck
{
    [JsonPropertyName("units")] public List<int> Units { get; init; } = [];
    [JsonPropertyName("spell")] public int Spell { get; init; }
}
