using System.Diagnostics;

namespace Velmor.Storage;

/// <summary>
/// Virus scanners, backups and search hold a new file for some milliseconds. On Windows, whoever moves or opens it just then
/// is refused, and may do it a moment later.
/// </summary>
internal static class HeldFile
{
    private static readonly TimeSpan s_patience = TimeSpan.FromSeconds(1);

    /// <summary>Over whatever lies there.</summary>
    public static void Move(string from, string to) => Try(() =>
    {
        File.Move(from, to, overwrite: true);
        return true;
    });

    public static T Try<T>(Func<T> work) => Try(work, OperatingSystem.IsWindows() ? s_patience : TimeSpan.Zero);

    internal static T Try<T>(Func<T> work, TimeSpan patience)
    {
        long start = Stopwatch.GetTimestamp();
        while (true)
        {
            try
            {
                return work();
            }
            catch (Exception error) when (MayPass(error) && Stopwatch.GetElapsedTime(start) < patience)
            {
                Thread.Sleep(5);
            }
        }
    }

    private static bool MayPass(Exception error) =>
        error is UnauthorizedAccessException or IOException and not (FileNotFoundException or DirectoryNotFoundException or PathTooLongException);
}
