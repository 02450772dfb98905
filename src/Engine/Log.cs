namespace Velmor.Engine;

public enum LogLevel { Info, Warning, Error }

/// <summary>The game's log. Safe from any thread; a failing listener is ignored.</summary>
public static class Log
{
    public static event Action<LogLevel, string>? Written;

    public static void Info(string text) => Write(LogLevel.Info, text);

    public static void Warning(string text) => Write(LogLevel.Warning, text);

    public static void Error(string text) => Write(LogLevel.Error, text);

    public static void Error(Exception error, string? where = null)
        => Write(LogLevel.Error, where is null ? error.ToString() : $"{where}: {error}");

    private static void Write(LogLevel level, string text)
    {
        var output = level == LogLevel.Info ? Console.Out : Console.Error;
        output.WriteLine(text);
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
}
