namespace Velmor.Engine.Scenes;

/// <summary>The one source of time. Game time follows <see cref="Scale"/>; real time does not; the wall clock is exchangeable.</summary>
public static class Time
{
    private static readonly List<(double Due, TaskCompletionSource Source)> s_delays = [];
    private static double s_sceneLoadedAt;

    /// <summary>Game seconds of this frame.</summary>
    public static float Delta { get; private set; }

    public static float UnscaledDelta { get; private set; }

    /// <summary><see cref="Delta"/> without its jitter.</summary>
    public static float SmoothDelta { get; private set; }

    /// <summary>Game seconds since the start.</summary>
    public static double Now { get; private set; }

    /// <summary>Real seconds since the start.</summary>
    public static double RealNow { get; private set; }

    public static double SinceSceneLoad => Now - s_sceneLoadedAt;

    /// <summary>0 stops game time, but neither input nor interface.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>Game time stands still whatever its scale, which others go on changing.</summary>
    public static bool Rests { get; set; }

    public static long FrameCount { get; private set; }

    public static TimeProvider Clock { get; set; } = TimeProvider.System;

    /// <summary>Completes on the main thread after real seconds, counted by frames, so that a test can turn them.</summary>
    public static Task RealDelay(double seconds)
    {
        var source = new TaskCompletionSource();
        lock (s_delays)
            s_delays.Add((RealNow + seconds, source));
        return source.Task;
    }

    internal static void Advance(double seconds)
    {
        FrameCount++;
        UnscaledDelta = (float)seconds;
        double passed = Rests ? 0 : seconds * Scale;
        Delta = (float)passed;
        SmoothDelta = SmoothDelta == 0 ? Delta : SmoothDelta + (Delta - SmoothDelta) * 0.2f;
        Now += passed;
        RealNow += seconds;
        CompleteDelays();
    }

    internal static void SceneLoaded() => s_sceneLoadedAt = Now;

    internal static void Reset()
    {
        Delta = UnscaledDelta = SmoothDelta = 0;
        Now = RealNow = s_sceneLoadedAt = 0;
        FrameCount = 0;
        (Scale, Rests) = (1, false);
        Clock = TimeProvider.System;
        lock (s_delays)
            s_delays.Clear();
    }

    private static void CompleteDelays()
    {
        lock (s_delays)
        {
            for (var i = 0; i < s_delays.Count; i++)
            {
                if (s_delays[i].Due > RealNow)
                    continue;
                // A continuation may ask for the next delay: it runs from the main thread's queue, outside this lock.
                var source = s_delays[i].Source;
                MainThread.Post(source.SetResult);
                s_delays.RemoveAt(i--);
            }
        }
    }
}
