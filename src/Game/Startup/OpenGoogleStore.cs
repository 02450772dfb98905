using System.Globalization;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Model;

namespace Velmor.Startup;

/// <summary>Opens the page where the game is to be had.</summary>
public static class OpenGoogleStore
{
    public static void GoGoogleStore()
    {
        Log.Info("OpenStore");
        // The time keeps browsers from showing an old copy of the page.
        string page = Vars.iosstorelink + (Vars.iosstorelink.Contains('?') ? "&" : "?") + "time="
            + Time.Clock.GetLocalNow().ToString("yMMddHHmmss", CultureInfo.InvariantCulture);
        Log.Info("GooglePlay path: " + page);
        WebBrowser.Open(page);
    }
}
