using Velmor.Analytics;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Social;

namespace Velmor.Developer;

/// <summary>What the game would have a social network do. There is none on a computer: the log tells what it would have heard.</summary>
internal static class SocialNetworkTools
{
    private const string Group = "Social network", Permissions = "public_profile, email";

    /// <summary>Who is signed in; null for nobody.</summary>
    private static string? s_user;

    static SocialNetworkTools() => GameLoop.OnReset(() => s_user = null);

    public static void Offer()
    {
        DeveloperScreen.Add(Group, "Join it", static () => Findings.Show("Signed in", $"{SignIn()}\n{Permissions}"));
        DeveloperScreen.Add(Group, "Leave it", static () =>
        {
            s_user = null;
            Tell("sign out");
        });
        DeveloperScreen.Add(Group, "Ask friends to play", static () =>
        {
            SignIn();
            Tell("request to friends", "Come play with me!");
        });
        DeveloperScreen.Add(Group, "Share the game", static () =>
        {
            string link = $"Velmor. Play with us! {Vars.iosstorelink}";
            DeepLinking.Sharing.Share(link);
            Tell("share", link);
        });
        DeveloperScreen.Add(Group, "First time on the island", static () => Tell("Facebook_Event_First Time In The Base"));
    }

    private static string SignIn()
    {
        if (s_user is null)
            EventSink.Take("social network", "sign in", [new("permissions", Permissions)]);
        return s_user ??= $"player {PlayerData.PlayerID}";
    }

    private static void Tell(string what, string text = "")
    {
        EventSink.Take("social network", what, [new("user", s_user ?? "nobody"), new("text", text)]);
        Notices.Show($"It would hear: {what}");
    }
}
