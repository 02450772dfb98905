using Velmor.Engine.Scenes;
using Velmor.Rules.Records;

namespace Velmor.Model;

/// <summary>Keeps the invitation that came last until the island can show it.</summary>
public static class InvitePanelLogic
{
    static InvitePanelLogic() => GameLoop.OnReset(() => (data, ShouldOpen, Missed, Declined) = (new(), false, [], []));

    public static InvitesData data { get; set; } = new();

    /// <summary>There is an invitation to show.</summary>
    public static bool ShouldOpen { get; set; }

    /// <summary>Words about fights that a newer one has replaced before the player saw them: those who sent them still wait.</summary>
    public static List<InvitesData> Missed { get; private set; } = [];

    /// <summary>Rooms of fights that the player has said no to. Whoever turns back from one before he hears it tells him nothing new.</summary>
    public static HashSet<string> Declined { get; private set; } = [];

    /// <summary>Has the island show an invitation. What is none leaves the one that waits there alone.</summary>
    /// <returns>Whether it is one.</returns>
    public static bool Take(InvitesData invitation)
    {
        if (invitation.type is not (InvitesData.Friend or InvitesData.Fight))
            return false;
        if (invitation is { type: InvitesData.Fight, accepted: "false" } && Declined.Remove(invitation.room))
            return true;
        if (ShouldOpen && data is { type: InvitesData.Fight, accepted: not "false" } && data.UserId != invitation.UserId)
            Missed.Add(data);
        data = invitation;
        return ShouldOpen = true;
    }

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
