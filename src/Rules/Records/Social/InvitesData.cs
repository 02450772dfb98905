namespace Velmor.Rules.Records;

/// <summary>An invitation to be friends or to fight, as it travels in links, calls and mail.</summary>
public sealed record InvitesData
{
    public const string Friend = "friend_invite", Fight = "fight_invite";
    public const string InGame = "ingame_friend_invite", InGameConfirmation = "ingame_friend_invite_confirmation";

    /// <summary>By which the game confirms that a call has come.</summary>
    public const string CallId = "call_id";

    /// <summary>The source of a no that the game says by itself, for somebody who has not seen the question.</summary>
    public const string Unseen = "unseen";

    /// <summary>Where friends fight.</summary>
    public string room { get; init; } = "";
    public string type { get; init; } = "";

    /// <summary>Friend code of whoever invites.</summary>
    public string friend_id { get; init; } = "";

    /// <summary>Player id of whoever invites, as it was sent: it may be anything.</summary>
    public string user_id { get; init; } = "";
    public string user_name { get; init; } = "";

    /// <summary>"true" for the question, "false" for the answer.</summary>
    public string first { get; init; } = "";
    public string source { get; init; } = "";

    /// <summary>"true" or "false" in an answer.</summary>
    public string accepted { get; init; } = "";

    /// <summary>The face that whoever invites has chosen; empty where nobody knows it.</summary>
    public string avatar { get; init; } = "";

    /// <summary>0 for what names no player.</summary>
    public int UserId => int.TryParse(user_id, System.Globalization.NumberStyles.None, System.Globalization.CultureInfo.InvariantCulture, out int id) ? id : 0;

    public static InvitesData Of(IReadOnlyDictionary<string, string> message)
    {
        return new()
        {
            room = Text(nameof(room)),
            type = Text(nameof(type)),
            friend_id = Text(nameof(friend_id)),
            user_id = Text(nameof(user_id)),
            user_name = Text(nameof(user_name)),
            first = Text(nameof(first)),
            source = Text(nameof(source)),
            accepted = Text(nameof(accepted)),
            avatar = Text(nameof(avatar)),
        };

        string Text(string key) => message.GetValueOrDefault(key) ?? "";
    }

    /// <summary>What it says; what is empty is left out.</summary>
    public Dictionary<string, string> ToDictionary()
    {
        var entries = new (string Key, string Value)[]
        {
            (nameof(room), room), (nameof(type), type), (nameof(friend_id), friend_id), (nameof(user_id), user_id),
            (nameof(user_name), user_name), (nameof(first), first), (nameof(source), source), (nameof(accepted), accepted), (nameof(avatar), avatar),
        };
        return entries.Where(static entry => entry.Value.Length > 0).ToDictionary(static entry => entry.Key, static entry => entry.Value);
    }
}
