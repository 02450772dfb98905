namespace Velmor.Social;

public static partial class LogToFile
{
    /// <summary>Reports the end of the log; there is no report service yet.</summary>
    public static void LogToServerShort(int pSize) { }
}
