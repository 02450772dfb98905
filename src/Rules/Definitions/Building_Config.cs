namespace Velmor.Rules.Definitions;

/// <summary>A building. The per-level lists hold one entry a step; entry 0 is the construction.</summary>
public sealed class Building_Config
{
    public int id { get; set; }
    public string name { get; set; } = "";

    /// <summary>A <see cref="Entities.BuildingTypeE"/> value.</summary>
    public int type { get; set; }

    /// <summary>In offer order; ends at the first entry whose id is 0.</summary>
    public RecipeBuildingItem[] recipe { get; set; } = [];

    /// <summary>It holds goods or troops: its <see cref="type"/> says so.</summary>
    [NotAuthored] public bool storage { get; set; }
    public int max_level { get; set; }

    /// <summary>Seconds a step.</summary>
    public float[] level_time { get; set; } = [];
    [NotAuthored] public float[] level_bonus { get; set; } = [];
    public List<Level_price> level_price { get; set; } = [];
    public List<Level_output> level_output { get; set; } = [];

    /// <summary>Rubies that finish a whole step at once.</summary>
    public int[] level_price_r { get; set; } = [];
    public int[] level_capacity { get; set; } = [];
    public int[] queue_capacity { get; set; } = [];
    public Building_Forbidden_Actions forbidden_actions { get; set; } = new();
    public List<Level_requirements> level_requirements { get; set; } = [];
    public SkillMods skill_mod { get; set; } = new();
}
