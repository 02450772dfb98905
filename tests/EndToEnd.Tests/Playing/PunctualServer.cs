using System.Diagnostics;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>
/// Tests turn frames a hundred times faster than any screen. Each frame waits for what the server was asked in it, so that
/// a busy machine's server doesn't look slow to the game.
/// </summary>
internal static class PunctualServer
{
    /// <summary>Longer than any answer takes that comes at all.</summary>
    private static readonly TimeSpan s_patience = TimeSpan.FromSeconds(3);

    private static readonly TimeSpan s_realFrame = TimeSpan.FromSeconds(1 / 60.0);

    private static bool s_isHeldUp;

    /// <summary>What is on its way there arrives by frames, not by itself.</summary>
    public static LateAnswers? Line { get; set; }

    public static void Await()
    {
        long start = Stopwatch.GetTimestamp();
        var wait = new SpinWait();
        while (HttpClient.Unanswered > (Line?.OnTheWay ?? 0))
        {
            // Some answers are kept back by the test; then time goes on as on a screen.
            if (Stopwatch.GetElapsedTime(start) > (s_isHeldUp ? s_realFrame : s_patience))
            {
                s_isHeldUp = true;
                return;
            }
            wait.SpinOnce();
        }
        s_isHeldUp = false;
    }
}
