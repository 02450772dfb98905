using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Rules.World;

namespace Velmor.Social;

/// <summary>How other people are called and look here. The simulated neighbours have texts and faces of their own.</summary>
internal static class People
{
    public static string NameOf(InvitesData invitation) =>
        Neighbours.Of(invitation.UserId) is { } neighbour ? string.Format(Vars.read_lok("friends_computer"), NameOf(neighbour)) : invitation.user_name;

    public static string NameOf(FriendsData friend) =>
        Neighbours.Of(friend.friend_id) is { } neighbour ? NameOf(neighbour) : friend.username;

    public static string NameOf(Neighbour neighbour) => Vars.read_lok($"neighbour_{neighbour.Number}");

    /// <summary>Whoever has no face that is known here lends one of the free ones.</summary>
    public static int FaceOf(InvitesData invitation) => Neighbours.Of(invitation.UserId)?.Avatar
        ?? (int.TryParse(invitation.avatar, out int face) && face is >= AvatarIds.First and <= AvatarIds.Last ? face : AvatarIds.First);

    /// <summary>What somebody wrote; neighbours write keys of texts.</summary>
    public static string Words(EmailContentData letter, string text) =>
        Neighbours.Of(InvitesData.Of(letter.data).UserId) is not null && Vars.wordDict.TryGetValue(text, out string? known) ? known : text;
}
