using Velmor.Engine.Platform;
using Velmor.Model;

namespace Velmor.Startup;

/// <summary>The pages that the game has to name, once whoever publishes it has set where they are.</summary>
public static class OpenUrl
{
    internal const string PrivacyKey = "privacy_link";
    internal const string TermsKey = "terms_link";

    public static string privacyUrl => Vars.PageOf(PrivacyKey);

    public static string termsUrl => Vars.PageOf(TermsKey);

    /// <param name="id">0 for the privacy policy, anything else for the terms of service.</param>
    public static void Open(int id) => WebBrowser.Open(id == 0 ? privacyUrl : termsUrl);
}
