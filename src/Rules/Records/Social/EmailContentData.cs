namespace Velmor.Rules.Records;

/// <summary>A letter in a player's mail.</summary>
public sealed class EmailContentData
{
    /// <summary>0 until it is opened.</summary>
    public int readed { get; set; }
    public EmailNotification notification { get; set; } = new();

    /// <summary>Its "type" tells what else is in it.</summary>
    public Dictionary<string, string> data { get; set; } = [];
}

public sealed class EmailNotification
{
    public string body { get; set; } = "";
    public string title { get; set; } = "";
}
