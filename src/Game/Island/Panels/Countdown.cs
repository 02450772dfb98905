using System.Globalization;

namespace Velmor.Island;

/// <summary>How long something lasts, as screens write it.</summary>
public static class Countdown
{
    /// <summary>"00:59", "59:59" or "36:00:00": beside other figures, a time must look like one.</summary>
    public static string Long(int seconds) => seconds < 60 ? string.Create(CultureInfo.InvariantCulture, $"00:{Math.Max(0, seconds):00}") : Text(seconds);

    /// <summary>"59", "59:59" or "36:00:00": a countdown that runs before one's eyes needs no more.</summary>
    public static string Text(int seconds)
    {
        seconds = Math.Max(0, seconds);
        int minutes = seconds / 60 % 60, rest = seconds % 60;
        return seconds switch
        {
            < 60 => string.Create(CultureInfo.InvariantCulture, $"{rest:00}"),
            < 3600 => string.Create(CultureInfo.InvariantCulture, $"{minutes:00}:{rest:00}"),
            _ => string.Create(CultureInfo.InvariantCulture, $"{seconds / 3600:00}:{minutes:00}:{rest:00}"),
        };
    }
}
