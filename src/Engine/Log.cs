using System.Text.RegularExpressions;
using Velmor.Engine.Storage;

namespace Velmor.Engine;

public enum LogLevel { Info, Warning, Error }

/// <summary>
/// The game's log. All of it goes to a file in the data folder, to a terminal only what somebody should look at.
/// Safe from any thread; a failing listener is ignored.
/// </summary>
public static partial class Log
{
    private static LogFile? s_file;

    public static event Action<LogLevel, string>? Written;

    /// <summary>A terminal shows everything.</summary>
    public static bool IsVerbose { get; set; }

    public static void Info(string text) => Write(LogLevel.Info, text);

    public static void Warning(string text) => Write(LogLevel.Warning, text);

    public static void Error(string text) => Write(LogLevel.Error, text);

    public static void Error(Exception error, string? where = null)
        => Write(LogLevel.Error, where is null ? error.ToString() : $"{where}: {error}");

    /// <summary>Writes to a file from now on; null ends that.</summary>
    internal static void KeepIn(string? path)
    {
        s_file?.Dispose();
        s_file = path is null ? null : new LogFile(path);
    }

    public static void Write(LogLevel level, string text)
    {
        string plain = Markup().Replace(text, "");
        s_file?.Write(level, plain);
        Show(level, plain);
        if (Written is not { } written)
            return;
        foreach (var listener in Delegate.EnumerateInvocationList(written))
        {
            try
            {
                listener(level, text);
            }
            catch (Exception)
            {
                // Telling about it would come back here.
            }
        }
    }

    private static void Show(LogLevel level, string text)
    {
        try
        {
            if (IsVerbose)
                Console.WriteLine(text);
            else if (level != LogLevel.Info)
                Console.Error.WriteLine(text.Split('\n')[0].TrimEnd()); // Where it happened stands in the file.
        }
        catch (IOException)
        {
            // Started by its icon, the game writes into a file of the desktop's. A full disk is no reason to end it.
        }
    }

    /// <summary>Colours and the like, as the game's own screens show them.</summary>
    [GeneratedRegex("</?(color|size|b|i)(=[^>]*)?>")]
    private static partial Regex Markup();
}
