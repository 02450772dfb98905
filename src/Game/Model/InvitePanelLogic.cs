using Velmor.Engine.Scenes;

namespace Velmor.Model;

/// <summary>What a push message says about an invitation.</summary>
public sealed record InvitesData
{
    public string room { get; init; } = "";
    public string type { get; init; } = "";
    public string friend_id { get; init; } = "";
    public string user_id { get; init; } = "";
    public string user_name { get; init; } = "";
    public string first { get; init; } = "";
    public string source { get; init; } = "";
    public string accepted { get; init; } = "";
}

/// <summary>Keeps the invitation that came last until the island can show it.</summary>
public static class InvitePanelLogic
{
    static InvitePanelLogic() => GameLoop.OnReset(() => (data, ShouldOpen) = (new(), false));

    public static InvitesData data { get; set; } = new();

    /// <summary>There is an invitation to show.</summary>
    public static bool ShouldOpen { get; set; }

    public static InvitesData FillData(IReadOnlyDictionary<string, string> message)
    {
        string Text(string key) => message.GetValueOrDefault(key, "");
        return new()
        {
            room = Text("room"),
            type = Text("type"),
            friend_id = Text("friend_id"),
            user_id = Text("user_id"),
            user_name = Text("user_name"),
            first = Text("first"),
            source = Text("source"),
            accepted = Text("accepted"),
        };
    }
}
