using Velmor.Engine.Scenes;
using Velmor.Rules.Records;

namespace Velmor.Model;

/// <summary>Keeps the invitation that came last until the island can show it.</summary>
public static class InvitePanelLogic
{
    static InvitePanelLogic() => GameLoop.OnReset(() => (data, ShouldOpen) = (new(), false));

    public static InvitesData data { get; set; } = new();

    /// <summary>There is an invitation to show.</summary>
    public static bool ShouldOpen { get; set; }

    public static InvitesData FillData(IReadOnlyDictionary<string, string> message) => InvitesData.Of(message);

    /// <summary>Reads the part of a link behind its question mark. Whatever is no pair is skipped, and a key counts once.</summary>
    public static InvitesData FillData(string link)
    {
        var values = new Dictionary<string, string>();
        foreach (string part in (link.Split('?') is [_, var query, ..] ? query : "").Split('&'))
        {
            if (part.Split('=') is [{ Length: > 0 } key, var value])
                values.TryAdd(key, InviteLinks.Unescape(value));
        }
        return InvitesData.Of(values);
    }
}
