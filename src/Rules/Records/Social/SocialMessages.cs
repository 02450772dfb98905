namespace Velmor.Rules.Records;

/// <summary>A letter to one player.</summary>
public sealed class SenderMsgData
{
    public int playerId { get; set; }
    public string title { get; set; } = "";
    public string body { get; set; } = "";
    public Dictionary<string, string> data { get; set; } = [];
}

/// <summary>What another player is told of something that was done.</summary>
public sealed class FcmMessageE
{
    public string title { get; set; } = "";
    public string body { get; set; } = "";
    public Dictionary<string, string> data { get; set; } = [];
}

/// <summary>Makes friends with somebody who has given away his friend code.</summary>
public sealed class FCMdata
{
    public string action { get; set; } = "send";
    public int user_id { get; set; }
    public int friend_user_id { get; set; }
    public string friend_id { get; set; } = "";
    public string user_friend_id { get; set; } = "";
    public string username { get; set; } = "";

    /// <summary>The sender's session; in no log.</summary>
    public string jwt { get; set; } = "";
    public string first_player { get; set; } = "";
    public FcmMessageE message { get; set; } = new();
}

/// <summary>A challenge, or the answer to one.</summary>
public sealed class FcmInviteFriendlyFight
{
    public string action { get; set; } = "send";
    public int user_id { get; set; }

    /// <summary>Friend code of whoever is called.</summary>
    public string friend_id { get; set; } = "";
    public FcmMessageE message { get; set; } = new();
}

public sealed class RemoveFriendData
{
    public string friend_id { get; set; } = "";

    /// <summary>The sender's session; in no log.</summary>
    public string jwt { get; set; } = "";
    public string user_id { get; set; } = "";
}
