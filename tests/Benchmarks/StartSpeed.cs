/*
 * Starts the game offscreen with an empty temporary data folder, so that it finds no earlier
 * progress, and drives its frames by hand until the scene named Base is current. Both times it
 * prints count from the start of the process, so it must run in a fresh one.
 */
using System.Diagnostics;
using Velmor.Art;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;
using Velmor.Startup;

namespace Velmor.Benchmarks;

/// <summary>How long a new player waits for the first picture and for the island, when he skips the intro at once.</summary>
internal static class StartSpeed
{
    public static void Run()
    {
        ProcessMemory.ReturnFreed();
        var folder = Directory.CreateTempSubdirectory("velmor");
        DataFolder.Open(folder.FullName);
        GameStart.Warm();
        using (GameStart.FindServer(CommandLine.Parse(["--start", "settled"])))
        using (var app = new App(new WindowOptions("Benchmark") { Offscreen = true, VSync = false }))
        {
            Pictures.ShowIn(app);
            GameStart.Prepare();
            GameStart.Enter(GameScenes.First);
            var clock = Stopwatch.StartNew();
            app.Frame(1 / 60.0);
            string report = $"first frame after {SinceStart():F2} s";
            SceneManager.FindComponent<IntroVideo>()!.SkipVideo();
            // Frames get the time that really passed, but at most 0.1 s, so a long load does not
            // become one huge step. The short sleep leaves the processor to the loading.
            for (double last = clock.Elapsed.TotalSeconds; SceneManager.Current?.Name != "Base";)
            {
                Thread.Sleep(5);
                double now = clock.Elapsed.TotalSeconds;
                app.Frame(Math.Min(now - last, 0.1));
                last = now;
            }
            app.Frame(1 / 60.0);
            using var process = Process.GetCurrentProcess();
            Console.WriteLine($"{report}, island after {SinceStart():F2} s, {process.TotalProcessorTime.TotalSeconds:F1} s of processor time");
        }
        // Deleted only after the using block has disposed of the app and the server.
        folder.Delete(recursive: true);
    }

    private static double SinceStart()
    {
        // The start time comes from the system, so loading the runtime counts as well.
        using var process = Process.GetCurrentProcess();
        return (DateTime.Now - process.StartTime).TotalSeconds;
    }
}
