namespace Velmor.Engine.Platform;

/// <summary>What a player can do when the machine lacks a display or a graphics driver.</summary>
internal static class PlatformAdvice
{
    public static string NoDisplay(string? reason) => OperatingSystem.IsLinux()
        ? $"No display was found ({reason}). Start the game from a desktop session; "
            + "on a minimal system install the packages libgl1, libegl1, libxcursor1, libxi6 and libxrandr2."
        : $"No display was found ({reason}).";

    public static string NoGraphics(string? reason) => OperatingSystem.IsLinux()
        ? $"The graphics driver offers no OpenGL 3.3 ({reason}). Install the packages libgl1 and libegl1, or update the graphics driver."
        : $"The graphics driver offers no OpenGL 3.3 ({reason}). Update the graphics driver.";
}
