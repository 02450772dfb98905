/*
 * Times single frames around the change from a fight back to the island. Run first lets the island
 * settle, then repeats the trip; Show draws the frames, returns their durations and names the slow
 * ones as they occur.
 */
using System.Diagnostics;
using Velmor.Engine.Scenes;
using Velmor.Fight;

namespace Velmor.Benchmarks;

/// <summary>How long the picture stands still when a player comes home from a fight to the island he left.</summary>
internal static class HomeFromFight
{
    private const int Rounds = 5, Frames = 60;
    private const double NamedFrom = 50;

    public static void Run()
    {
        using var game = new PlayedGame();
        game.EnterIsland();
        Show(game, Frames);
        for (int round = 0; round < Rounds; round++)
        {
            Ph_SinglePlayerMainController.Instance.SetupSinglePlayerFight(0);
            game.Await(SceneManager.LoadAsync(FightScene.Name));
            Show(game, Frames);
            var home = SceneManager.LoadAsync("Base");
            double change = 0;
            // Loading advances while frames are drawn, so one is drawn at a time; what remains in
            // change is the frame during which loading finished.
            while (!home.IsDone)
                change = Show(game, 1)[0];
            double[] after = Show(game, Frames);
            Console.WriteLine($"changing {change,4:F0} ms, first frame {after[0],4:F0} ms, slowest of the next {Frames - 1} {after.Skip(1).Max(),4:F0} ms");
        }
    }

    /// <summary>
    /// The spread runs the query at once and in order, so index 0 is the first frame drawn.
    /// </summary>
    private static double[] Show(PlayedGame game, int frames) => [.. Enumerable.Range(0, frames).Select(_ =>
    {
        long start = Stopwatch.GetTimestamp();
        game.App.Frame(1 / 60.0);
        double took = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        if (took > NamedFrom)
            Console.WriteLine($"  {SceneManager.Current?.Name}, {took:F0} ms: {game.App.Times}");
        return took;
    })];
}
