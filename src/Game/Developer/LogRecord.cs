using System.Globalization;
using System.Text;
using Velmor.Engine;
using Velmor.Engine.Scenes;

namespace Velmor.Developer;

/// <summary>Writes down what the log says from now on, but for warnings and what others' services say, with the time of each entry.</summary>
internal static class LogRecord
{
    private static readonly string[] s_exclude = ["google", "facebook", "Serialization depth limit", "Facebook", "Google"];
    private static readonly Lock s_lock = new();
    private static readonly StringBuilder s_text = new();

    private static bool s_isRunning;

    static LogRecord() => GameLoop.OnReset(static () =>
    {
        Log.Written -= CatchLog;
        s_isRunning = false;
        lock (s_lock)
            s_text.Clear();
    });

    /// <summary>Begins, or shows what was written down so far.</summary>
    public static void BeginOrShow()
    {
        if (!s_isRunning)
        {
            s_isRunning = true;
            Log.Written += CatchLog;
            Engine.Ui.Notices.Show("The log is written down. Press again to see it.");
            return;
        }
        string text;
        lock (s_lock)
            text = s_text.ToString();
        Findings.Show("Record", text);
    }

    internal static bool IsWanted(LogLevel level, string text) => level != LogLevel.Warning && !s_exclude.Any(text.Contains);

    /// <summary>Anybody may write to the log, on any thread.</summary>
    private static void CatchLog(LogLevel level, string text)
    {
        if (!IsWanted(level, text))
            return;
        lock (s_lock)
            s_text.Append(CultureInfo.InvariantCulture, $"{text} {level}\n{Environment.TickCount64 / 1000f:F3}\n");
    }
}
