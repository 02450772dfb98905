namespace Velmor.Rules.Records;

/// <summary>A friend, by the name and the code that others know.</summary>
public sealed class FriendsData
{
    public string username { get; set; } = "";
    public string friend_id { get; set; } = "";

    /// <summary>0 for whoever has none.</summary>
    public int avatar { get; set; }
    public int match_points { get; set; }
}
