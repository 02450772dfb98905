using Velmor.Engine.Scenes;

namespace Velmor.Benchmarks;

/// <summary>What the island costs on the screen and minimised, in shares of one processor core.</summary>
internal static class MinimisedLoad
{
    private const double Seconds = 10;

    public static void Run()
    {
        using var game = new PlayedGame();
        game.EnterIsland();
        foreach (bool isMinimised in new[] { false, true })
        {
            GameLoop.SetPaused(isMinimised);
            Measure(game, 2); // What was begun before still ends.
            Console.WriteLine($"{(isMinimised ? "minimised" : "shown"),-10} {Measure(game, Seconds):P1} of a core");
        }
    }

    private static double Measure(PlayedGame game, double seconds)
    {
        var before = Environment.CpuUsage.TotalTime;
        Time.RealDelay(seconds).ContinueWith(_ => game.App.Close(), TaskContinuationOptions.ExecuteSynchronously);
        long start = System.Diagnostics.Stopwatch.GetTimestamp();
        game.App.Run();
        return (Environment.CpuUsage.TotalTime - before) / System.Diagnostics.Stopwatch.GetElapsedTime(start);
    }
}
