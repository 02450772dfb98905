using System.Text.Json.Serialization;
using Velmor.Rules.Fight;

namespace Velmor.Rules.Definitions;

/// <summary>A fight against the computer.</summary>
public sealed class Fight_Conf
{
    public int id { get; set; }
    [NotAuthored] public int spell_id { get; set; }

    /// <summary>The unit whose face the opponent has; 0 where the strongest stands for all.</summary>
    public int leader { get; set; }

    /// <summary>"deck": the units form its deck; "sequence": it plays them in order.</summary>
    public string ai_type { get; set; } = "deck";
    public int duration { get; set; } = 240;
    [NotAuthored] public float energy_time { get; set; } = 2;
    public int starting_energy { get; set; } = 3;
    public ConfigUnit[] units { get; set; } = [];

    /// <summary>The units that the player will meet.</summary>
    [JsonIgnore]
    public IEnumerable<ConfigUnit> ComingUnits => OpponentPlan.Coming(ai_type == "deck" ? AiType.Deck : AiType.CyclicSequence, units);
    public Item[] spells { get; set; } = [];
    public FightRequirements fight_requirements { get; set; } = new();

    /// <summary>Hit points of the opponent's gate.</summary>
    public float enemyHp { get; set; }
    [NotAuthored] public int cycles { get; set; }
}

public sealed class ConfigUnit
{
    public string name { get; set; } = "";
    public int id { get; set; }
    public int amount { get; set; }
    [NotAuthored] public int position { get; set; }
    public float x { get; set; }
    public float z { get; set; }
    public float time { get; set; }
    public int level { get; set; }
}

/// <summary>What unlocks a fight.</summary>
public sealed class FightRequirements
{
    public FightRequirementFight[] fights { get; set; } = [];
    public FightRequirementBuilding[] buildings { get; set; } = [];
    public int island_key { get; set; }
}

public sealed class FightRequirementFight
{
    public int id { get; set; }
    public int level { get; set; }
}

public sealed class FightRequirementBuilding
{
    public int id { get; set; }
    public int level { get; set; }
}
