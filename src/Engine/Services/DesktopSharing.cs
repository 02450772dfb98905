/*
 * Puts shared text on the clipboard of whatever window the delegate returns, failing without one.
 */
using Velmor.Engine.Platform;

namespace Velmor.Engine.Services;

public sealed class DesktopSharing(Func<IWindow?> window) : ISharing
{
    public bool Share(string text)
    {
        if (window() is not { } open)
            return false;
        open.Clipboard = text;
        return true;
    }
}
