using SDL;

namespace Velmor.Engine.Platform;

/// <summary>The player's own browser.</summary>
public static class WebBrowser
{
    /// <summary>
    /// Web pages only: the system would just as readily start a program or open a file that an address names.
    /// </summary>
    public static bool Open(string address)
    {
        if (!IsWebAddress(address, out var uri))
        {
            Log.Warning("Refused to open an address that is no web page");
            return false;
        }
        if (SDL3.SDL_OpenURL(uri.AbsoluteUri))
            return true;
        Log.Warning($"No browser opened: {SDL3.SDL_GetError()}");
        return false;
    }

    internal static bool IsWebAddress(string address, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out Uri? uri)
        => Uri.TryCreate(address, UriKind.Absolute, out uri) && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps);
}
