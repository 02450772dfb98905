using System.Globalization;
using Velmor.Engine.Scenes;

namespace Zurazar;

/// <summary>The game's "now", in whole seconds since 1970-01-01 UTC as the server counts them, and its timer texts.</summary>
public static class GameTime
{
    public static int GetEpochSeconds() => (int)Time.Clock.GetUtcNow().ToUnixTimeSeconds();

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
