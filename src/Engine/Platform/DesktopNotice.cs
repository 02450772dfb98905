using System.ComponentModel;
using System.Diagnostics;
using System.Net;

namespace Velmor.Engine.Platform;

/// <summary>A notice of the desktop itself, for a player who looks elsewhere. Where the system has none, nothing happens.</summary>
public static class DesktopNotice
{
    private static bool s_isMissing;

    public static void Show(string title, string text)
    {
        if (s_isMissing || CommandFor(title, text) is not { } command)
            return;
        try
        {
            using var notice = Process.Start(command);
        }
        catch (Win32Exception)
        {
            // Not installed; it won't be a minute later either.
            s_isMissing = true;
        }
    }

    /// <summary>Title and text are arguments of their own: whatever they contain is only shown.</summary>
    internal static ProcessStartInfo? CommandFor(string title, string text) =>
        OperatingSystem.IsLinux() ? new("notify-send", ["--app-name=Velmor", "--", title, WebUtility.HtmlEncode(text)])
        : OperatingSystem.IsMacOS() ? new("osascript",
            ["-e", "on run {title, body}", "-e", "display notification body with title title", "-e", "end run", title, text])
        : null;
}
