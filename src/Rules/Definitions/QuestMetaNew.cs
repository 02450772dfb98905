namespace Velmor.Rules.Definitions;

/// <summary>A quest, or an order of the order board.</summary>
public sealed class QuestMetaNew
{
    public int id { get; set; }

    /// <summary>Level of the headquarters from which the quest may start by itself.</summary>
    public int hq_requirement { get; set; }

    /// <summary>Its place in <see cref="GameSettings.OrderIndex"/>, from 1.</summary>
    [NotAuthored] public int order_index { get; set; }
    public int npc_id { get; set; }
    public string name { get; set; } = "";

    /// <summary>The kind, by its name.</summary>
    public string type { get; set; } = "";

    public bool silent { get; set; }
    public bool is_order { get; set; }
    public bool forced { get; set; }
    public bool show_npc { get; set; }
    public bool auto_activate { get; set; }
    public bool auto_complete { get; set; }
    public bool hide_reward_panel { get; set; }
    public int[] blocking_quests { get; set; } = [];
    public GeneralMeta output { get; set; } = new();
    public StopRequirements stop_requirements { get; set; } = new();
    public GeneralMeta start_requirements { get; set; } = new();
}

/// <summary>A quest's goal: amounts to reach, and amounts to gain on top of those at the start.</summary>
public sealed class StopRequirements
{
    public GeneralMeta? state { get; set; }
    public GeneralMeta? state_change { get; set; }
}
