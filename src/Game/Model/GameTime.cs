using System.Globalization;
using Velmor.Engine.Scenes;

namespace Zurazar;

/// <summary>The game's "now", in whole seconds since 1970-01-01 UTC as the server counts them, and its timer texts.</summary>
public static class GameTime
{
    /// <summary>How far the server's clock is ahead of this computer's, in milliseconds.</summary>
    private static long s_ahead;

    static GameTime() => GameLoop.OnReset(() => s_ahead = 0);

    public static int GetEpochSeconds() => (int)((Now + Volatile.Read(ref s_ahead)) / 1000);

    /// <summary>This computer's own clock, in milliseconds.</summary>
    internal static long Now => Time.Clock.GetUtcNow().ToUnixTimeMilliseconds();

    /// <summary>
    /// Takes the server's time from an answer. It was written somewhere between question and arrival: a difference that
    /// allows for that stays, so that clocks which agree never jitter, and "now" is not ahead of the server.
    /// </summary>
    internal static void Follow(long server, long asked, long answered)
    {
        long ahead = Volatile.Read(ref s_ahead);
        if (ahead < server - answered || ahead > server - asked)
            Volatile.Write(ref s_ahead, server - answered);
    }

    /// <summary>A moment of the server's as this computer's clock will show it, for what goes by that.</summary>
    public static DateTimeOffset OnThisClock(int seconds) => DateTimeOffset.FromUnixTimeMilliseconds(seconds * 1000L - Volatile.Read(ref s_ahead));

    public static DateTime FromEpochSeconds(long seconds) => DateTime.UnixEpoch.AddSeconds(seconds);

    public static string GetTimeBetweenStartEnd(long start, long end) => GetTimeFromSeconds(end - start);

    /// <summary>"59m:59s" or "25h:0m:0s": hours are not wrapped into days.</summary>
    public static string GetTimeFromSeconds(long seconds)
    {
        long hours = seconds / 3600;
        string rest = string.Create(CultureInfo.InvariantCulture, $"{seconds / 60 % 60}m:{seconds % 60}s");
        return hours < 1 ? rest : string.Create(CultureInfo.InvariantCulture, $"{hours}h:{rest}");
    }
}
