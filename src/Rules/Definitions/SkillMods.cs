namespace Velmor.Rules.Definitions;

/// <summary>How skills change a building's figures; the first entry of each list counts.</summary>
public sealed class SkillMods
{
    public SkillMod[] storage_capacity { get; set; } = [];
    public SkillMod[] queue_capacity { get; set; } = [];
    public SkillMod[] build_time { get; set; } = [];
}

public sealed class SkillMod
{
    public int id { get; set; }
    public string name { get; set; } = "";

    /// <summary>The modifier for each level of the skill.</summary>
    public float[] level_mod { get; set; } = [];
}
