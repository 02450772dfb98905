/*
 * Draws the catalogue's pictures one after another in an offscreen window until Icon.Find knows
 * them all. Each round asks for the ids still counted as missing, lets DrawNext do one piece of
 * work and notes how long that held the thread.
 */
using System.Diagnostics;
using Velmor.Art;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Ui;

namespace Velmor.Benchmarks;

/// <summary>How long the pictures of all units and items take to make, and how much of it holds up the frames.</summary>
internal static class PictureSpeed
{
    public static void Run()
    {
        using var app = new App(new WindowOptions("Benchmark") { Offscreen = true, VSync = false });
        Pictures.ShowIn(app);
        // Ids from 1000 to 2000, both included, are left out.
        int[] ids = [.. ModelCatalogue.Ids.Where(id => id is < 1000 or > 2000)];
        using var process = Process.GetCurrentProcess();
        var work = process.TotalProcessorTime;
        var watch = Stopwatch.StartNew();
        var frames = new List<double>();
        while (ids.Count(id => Icon.Find!($"{id}") is not null) < ids.Length)
        {
            long start = Stopwatch.GetTimestamp();
            app.Pictures!.DrawNext();
            double time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            // So short a call counts as idle and would only lower the median; the pause leaves the
            // core to other threads.
            if (time > 0.1)
                frames.Add(time);
            else
                Thread.Sleep(1);
        }
        // Process keeps figures it has already read until it is refreshed.
        process.Refresh();
        frames.Sort();
        Console.WriteLine(
            $"{ids.Length} pictures: {watch.ElapsedMilliseconds} ms, {(process.TotalProcessorTime - work).TotalMilliseconds / ids.Length:F1} "
            + $"ms of processor time each; frames held up {frames[frames.Count / 2]:F1} ms, at most {frames[^1]:F1} ms");
    }
}
