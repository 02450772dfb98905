namespace Velmor.Rules.Records;

/// <summary>A friend, by the name and the code that others know.</summary>
public sealed class FriendsData
{
    public string username { get; set; } = "";
    public string friend_id { get; set; } = "";
}
