using Velmor.Engine;

namespace Velmor.Social;

public static partial class ReportBug
{
    /// <summary>Marks a milestone.</summary>
    public static void SendLogManual(string msg, string msg2) => Log.Info($"{msg}: {msg2}");

    /// <summary>Marks a step of the first tutorial, or where the player left it.</summary>
    public static void SendTutorialManual(string key) => Log.Info($"tutorial: {key}");
}
