/*
 * Carries the profile within Bulk, with one small class for the entries of each dictionary. The
 * five required dictionaries must be present in the JSON, or System.Text.Json refuses the whole
 * record; the other members keep their initial values when left out.
 */
using Velmor.Rules.Definitions;

namespace Velmor.Rules.Records;

/// <summary>The player's profile.</summary>
public sealed class BulkUser
{
    public int id { get; set; }
    public string uuid { get; set; } = "";
    public string username { get; set; } = "";
    public string friend_id { get; set; } = "";
    public int level { get; set; }
    public int xp { get; set; }
    public int rubies { get; set; }
    public int skill_points { get; set; }
    public required Dictionary<int, BulkUserSkills> skills { get; set; }
    public required Dictionary<int, BulkUserTech> tech { get; set; }
    public required Dictionary<int, BulkUserRecipe> recipes { get; set; }
    public required Dictionary<int, BulkUserQuests> quest { get; set; }
    public required Dictionary<int, BulkUserFights> fight { get; set; }
    public BulkUnitsStats unit_stats { get; set; } = new();
}

public sealed class BulkUserSkills
{
    public int id { get; set; }
    public string name { get; set; } = "";
    public int level { get; set; }
    public int points { get; set; }
}

public sealed class BulkUserTech
{
    public int id { get; set; }
    public string name { get; set; } = "";
    public int level { get; set; }
}

/// <summary>
/// Has no level or amount: QuestGoals.Read gives a recipe need the amount 0, which is met by
/// holding 0 or more, but not by null.
/// </summary>
public sealed class BulkUserRecipe
{
    public int id { get; set; }
    public string name { get; set; } = "";
}

/// <summary>
/// QuestRecords.AmountOf turns the status into an amount: "collected" gives 4, "started" 2 and any
/// other word 0.
/// </summary>
public sealed class BulkUserQuests
{
    public int id { get; set; }

    /// <summary>"none", "started" or "collected".</summary>
    public string status { get; set; } = "";
    public int progress { get; set; }

    /// <summary>What the player had when the quest started.</summary>
    public GeneralMeta? start_state { get; set; }
}

public sealed class BulkUserFights
{
    public int id { get; set; }

    /// <summary>The fight's status.</summary>
    public int amount { get; set; }
    public int fightType { get; set; }
}
