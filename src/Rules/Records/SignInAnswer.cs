namespace Velmor.Rules.Records;

/// <summary>The account that a proof of identity led to, with its session token.</summary>
public sealed class SignInAnswer
{
    public int id { get; set; }
    public string uuid { get; set; } = "";
    public string username { get; set; } = "";
    public string jwt { get; set; } = "";
    public string friend_id { get; set; } = "";
    public SignInProvider[] providers { get; set; } = [];
}

public sealed class SignInProvider
{
    public string provider { get; set; } = "";
    public string sub { get; set; } = "";
    public string name { get; set; } = "";
    public string email { get; set; } = "";
    public string access_token { get; set; } = "";
}
