using System.Text;
using Velmor.Engine;
using Velmor.Engine.Scenes;

namespace Velmor.Reports;

/// <summary>Keeps the end of the log in memory, to be sent when something went wrong. It listens while its scene shows it.</summary>
public sealed class LogToFile : Component
{
    // Hours of play would otherwise fill the memory with lines that nobody sends.
    private const int Largest = 200_000;

    private static readonly Lock s_gate = new();
    private static readonly StringBuilder s_text = new();

    static LogToFile() => GameLoop.OnReset(() => Take(0));

    /// <summary>Sends everything kept so far and starts anew.</summary>
    public static void LogToServer() => ReportBug.SendLog(Take(int.MaxValue));

    /// <summary>Sends the last <paramref name="pSize"/> characters and starts anew.</summary>
    public static void LogToServerShort(int pSize) => ReportBug.SendLog(Take(pSize));

    public static void LogToClipboard()
    {
        string text;
        lock (s_gate)
            text = s_text.ToString();
        if (Engine.Ui.UiRoot.Window is { } window)
            window.Clipboard = ProtectedStorage.Mask(text);
    }

    protected override void OnShown() => Log.Written += HandleLog;

    protected override void OnHidden() => Log.Written -= HandleLog;

    private static void HandleLog(LogLevel level, string text)
    {
        var kind = level == LogLevel.Info ? "Log" : level.ToString();
        lock (s_gate)
        {
            s_text.Append(kind).Append(" |  | ").Append(text).Append('\n');
            if (s_text.Length > Largest)
                s_text.Remove(0, s_text.Length - Largest / 2);
        }
    }

    private static string Take(int size)
    {
        lock (s_gate)
        {
            var from = Math.Max(0, s_text.Length - size);
            var text = s_text.ToString(from, s_text.Length - from);
            s_text.Clear();
            return text;
        }
    }
}
