using Velmor.Rules.Records;

namespace Zurazar;

/// <summary>Calls that only the developer screen makes.</summary>
public static partial class HttpClient
{
    public static Task<string?> UserDeleteFriendId(string pFriendId)
        => Post("api/user/friend_delete", new { action = "delete", value = pFriendId });

    public static Task<string?> CheckFacebookFriends(string[]? pSubs)
        => Post("api/user/facebook_friends", new { action = "search", subs = pSubs ?? [] });
}
