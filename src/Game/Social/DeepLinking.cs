using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Services;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Records;
using Velmor.Rules.Village;

namespace Velmor.Social;

/// <summary>Links that invite others. A link only ever opens a question: whatever it says, nothing happens without a yes.</summary>
public static class DeepLinking
{
    /// <summary>What every invitation begins with.</summary>
    public const string appLink = "velmor://invite?id=velmor";

    /// <summary>How an invitation has come that was made as a link.</summary>
    public const string Source = "link";

    internal const int LongestLink = 1000;

    static DeepLinking() => GameLoop.OnReset(() => StartLink = "");

    /// <summary>A link that was followed outside the game, to start it or while it ran. It leads somewhere once, on the island.</summary>
    public static string StartLink { get; set; } = "";

    public static ISharing Sharing { get; } = new DesktopSharing(static () => UiRoot.Window);

    public static string CreateDynamicLink(InvitesData invitation) => appLink + InviteLinks.Write(invitation.ToDictionary());

    /// <summary>Hands over a link to be friends.</summary>
    public static async Task<bool> CreateFriendLink() => await FriendRequestControll.ReadOwnCode() is { } code
        && Share(FriendRequestControll.Introduce(InvitesData.Friend, code, "true", Source));

    /// <summary>Hands over a link to a fight. It names the player's code, or nobody could answer.</summary>
    public static async Task<bool> CreateFightLink() => await FriendRequestControll.ReadOwnCode() is { } code
        && Share(FriendRequestControll.Introduce(InvitesData.Fight, code, "true", Source) with { room = Guid.NewGuid().ToString() });

    public static bool IsLink(string text) => text.StartsWith("velmor://", StringComparison.OrdinalIgnoreCase);

    /// <summary>Takes an invitation from outside.</summary>
    /// <returns>Whether it is one.</returns>
    public static bool OnDynamicLink(string link)
    {
        if (link.Length > LongestLink || !link.StartsWith(appLink, StringComparison.OrdinalIgnoreCase))
            return false;
        var invitation = InvitePanelLogic.FillData(link);
        // A link can ask; that somebody has agreed to anything, only the server may say.
        bool isWhole = invitation.type == InvitesData.Friend || invitation.type == InvitesData.Fight && Guid.TryParseExact(invitation.room, "D", out _);
        if (!isWhole || invitation.UserId == 0 || invitation.UserId == PlayerData.PlayerID)
        {
            Log.Warning("A link that invites to nothing was ignored");
            return false;
        }
        string name = PlayerNames.Told(invitation.UserId, invitation.user_name);
        return InvitePanelLogic.Take(invitation with { user_name = name, first = "true", accepted = "", source = Source });
    }

    private static bool Share(InvitesData invitation) => Sharing.Share(CreateDynamicLink(invitation with { avatar = $"{PlayerData.AvatarId}" }));
}
