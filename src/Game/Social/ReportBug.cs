using Velmor.Engine;

namespace Velmor.Social;

public static partial class ReportBug
{
    /// <summary>Marks a milestone.</summary>
    public static void SendLogManual(string msg, string msg2) => Log.Info($"{msg}: {msg2}");
}
