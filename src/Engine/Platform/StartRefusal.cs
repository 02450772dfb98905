using SDL;
using static SDL.SDL3;

namespace Velmor.Engine.Platform;

/// <summary>Tells in a window of the system why the game has none of its own.</summary>
public static class StartRefusal
{
    private const int LineLength = 90;

    /// <summary>Whoever started the game by its icon sees no terminal.</summary>
    public static bool IsNeeded => Console.IsErrorRedirected;

    /// <summary>Returns once the player has read it, or at once where there is no display.</summary>
    public static unsafe void Show(string title, string text) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, InLines(text), null);

    /// <summary>Some systems would make the window as wide as the text is long.</summary>
    internal static string InLines(string text)
    {
        var lines = new List<string> { "" };
        foreach (string word in text.Split(' '))
        {
            if (lines[^1].Length > 0 && lines[^1].Length + word.Length >= LineLength)
                lines.Add("");
            lines[^1] += lines[^1].Length > 0 ? " " + word : word;
        }
        return string.Join('\n', lines);
    }
}
