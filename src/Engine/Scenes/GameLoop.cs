using System.Diagnostics;

namespace Velmor.Engine.Scenes;

/// <summary>One frame of the whole game, for the window and for tests alike.</summary>
public static class GameLoop
{
    private static readonly List<Action> s_resets = [];

    /// <summary>First in a frame: where the window hands its input over.</summary>
    public static event Action? FrameStarting;

    /// <summary>Last in a frame, after scene changes.</summary>
    public static event Action? FrameEnded;

    public static bool IsFocused { get; private set; } = true;
    public static bool IsPaused { get; private set; }

    public static void Step(double seconds = 1 / 60.0)
    {
        MainThread.Claim();
        Time.Advance(seconds);
        Raise(FrameStarting);
        MainThread.Drain();
        Lifecycle.StartNew();
        Lifecycle.StepFrame();
        DelayedCalls.Step();
        Routines.Step(endOfFrame: false);
        Lifecycle.StepLateFrame();
        Routines.Step(endOfFrame: true);
        Lifecycle.RemoveDoomed();
        SceneManager.Step();
        Raise(FrameEnded);
    }

    /// <summary>
    /// Steps frames until something is true, giving other threads (a server's answer) the time they need.
    /// Game time advances by whole frames however fast the machine is.
    /// </summary>
    /// <param name="condition">What is waited for.</param>
    /// <param name="frame">Game seconds a step.</param>
    /// <param name="limitSeconds">Gives up after so long; on a busy machine, not before the program has had as much of its time.</param>
    public static bool StepUntil(Func<bool> condition, double frame = 1 / 60.0, double limitSeconds = 90)
    {
        var started = Stopwatch.StartNew();
        var work = Environment.CpuUsage.TotalTime;
        while (!condition())
        {
            if (started.Elapsed.TotalSeconds > limitSeconds && (Environment.CpuUsage.TotalTime - work).TotalSeconds > limitSeconds)
                return false;
            Step(frame);
            Thread.Yield();
        }
        return true;
    }

    public static void SetFocus(bool focused)
    {
        if (IsFocused == focused)
            return;
        IsFocused = focused;
        Lifecycle.Tell(c => c.OnFocus(focused), SceneManager.Roots);
    }

    public static void SetPaused(bool paused)
    {
        if (IsPaused == paused)
            return;
        IsPaused = paused;
        Lifecycle.Tell(c => c.OnPause(paused), SceneManager.Roots);
    }

    /// <summary>Has static state of another room set back with the engine's own; registered once for the program's life.</summary>
    public static void OnReset(Action reset)
    {
        lock (s_resets)
            s_resets.Add(reset);
    }

    /// <summary>Forgets everything that outlives scenes, as if the program had just started.</summary>
    public static void Reset()
    {
        SceneManager.Reset();
        Routines.Reset();
        DelayedCalls.Reset();
        Lifecycle.Reset();
        MainThread.Reset();
        Time.Reset();
        FrameStarting = FrameEnded = null;
        IsFocused = true;
        IsPaused = false;
        Action[] resets;
        lock (s_resets)
            resets = [.. s_resets];
        foreach (var reset in resets)
            reset();
        MainThread.Claim();
    }

    private static void Raise(Action? handlers)
    {
        if (handlers is null)
            return;
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                handler();
            }
            catch (Exception e)
            {
                Log.Error(e, "frame");
            }
        }
    }
}
