namespace Velmor.Rules.Records;

/// <summary>What both sides of a relay fight know about it.</summary>
public sealed class ControllJSON
{
    public string action { get; set; } = "";
    public int fight_id { get; set; }
    public int fight_type_id { get; set; }
    public int attacker_village_id { get; set; }
    public int target_village_id { get; set; }

    /// <summary>The server's leave to attack; "-1" where none is needed.</summary>
    public string key { get; set; } = "";
    public int ship_id { get; set; }
    public int attacker_user_id { get; set; }
    public int target_user_id { get; set; }
    public string room { get; set; } = "";
}
