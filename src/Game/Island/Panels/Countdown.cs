using System.Globalization;

namespace Velmor.Island;

/// <summary>How long something lasts, as screens write it: with the unit of its first figure, as "12:30" alone may be hours or minutes.</summary>
public static class Countdown
{
    /// <summary>"00:59 min", "59:59 min" or "36:00:00 h": beside other figures, a time must look like one.</summary>
    public static string Long(int seconds) => seconds < 60 ? InMinutes(seconds) : Text(seconds);

    /// <summary>"59 s", "59:59 min" or "36:00:00 h": a countdown that runs before one's eyes needs no more.</summary>
    public static string Text(int seconds)
    {
        seconds = Math.Max(0, seconds);
        return seconds switch
        {
            < 60 => string.Create(CultureInfo.InvariantCulture, $"{seconds:00} s"),
            < 3600 => InMinutes(seconds),
            _ => string.Create(CultureInfo.InvariantCulture, $"{seconds / 3600:00}:{seconds / 60 % 60:00}:{seconds % 60:00} h"),
        };
    }

    /// <summary>"125:00 min": for whoever counts in minutes, however many there are.</summary>
    public static string InMinutes(int seconds)
    {
        seconds = Math.Max(0, seconds);
        return string.Create(CultureInfo.InvariantCulture, $"{seconds / 60:00}:{seconds % 60:00} min");
    }

    /// <summary>"30 min" or "2 h", of what always lasts as long.</summary>
    public static string Minutes(int minutes) =>
        minutes % 60 == 0 ? string.Create(CultureInfo.InvariantCulture, $"{minutes / 60} h") : string.Create(CultureInfo.InvariantCulture, $"{minutes} min");
}
