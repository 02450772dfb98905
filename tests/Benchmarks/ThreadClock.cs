using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Velmor.Benchmarks;

/// <summary>
/// Milliseconds that the processor has worked for this thread: other work on the machine does not count.
/// With LP_NUM_THREADS=0 in the environment, drawing without a graphics card counts as well.
/// </summary>
internal static unsafe partial class ThreadClock
{
    // From time.h of Linux.
    private const int ThreadTime = 3;

    public static double Now
    {
        get
        {
            long* time = stackalloc long[2]; // Seconds and billionths.
            return OperatingSystem.IsLinux() && GetTime(ThreadTime, time) == 0
                ? time[0] * 1e3 + time[1] / 1e6
                : Stopwatch.GetTimestamp() * 1e3 / Stopwatch.Frequency;
        }
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, long* time);
}
