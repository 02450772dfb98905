namespace Velmor.Rules.Records;

/// <summary>The best players, those around the player, and the player.</summary>
public sealed class PvpUsersResponse
{
    public List<PvpUser> top { get; set; } = [];
    public List<PvpUser> user_h { get; set; } = [];
    public List<PvpUser> user_l { get; set; } = [];
    public PvpUser user { get; set; } = new();
}

public sealed class PvpUser
{
    public string username { get; set; } = "";
    public int rank { get; set; }
    public int match_won { get; set; }
    public int match_lost { get; set; }
    public int match_points { get; set; }
}
