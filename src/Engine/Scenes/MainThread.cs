using System.Collections.Concurrent;

namespace Velmor.Engine.Scenes;

/// <summary>Work handed to the main thread from anywhere; also where awaited calls of the main thread continue.</summary>
public static class MainThread
{
    private static readonly ConcurrentQueue<Action> s_queue = new();
    private static int s_thread = -1;
    private static Context s_context = new();

    public static bool IsCurrent => Environment.CurrentManagedThreadId == s_thread;

    public static void Post(Action work) => s_queue.Enqueue(work);

    /// <summary>Makes the calling thread the main thread, so that what it awaits continues in the frame loop.</summary>
    public static void Claim()
    {
        s_thread = Environment.CurrentManagedThreadId;
        SynchronizationContext.SetSynchronizationContext(s_context);
    }

    internal static void Drain()
    {
        // Work that posts more work must not keep the frame for ever.
        for (var left = s_queue.Count + 1000; left > 0 && s_queue.TryDequeue(out var work); left--)
        {
            try
            {
                work();
            }
            catch (Exception e)
            {
                Log.Error(e, "main thread");
            }
        }
    }

    /// <summary>What was still waited for, such as a server's answer, never goes on.</summary>
    internal static void Reset()
    {
        s_queue.Clear();
        s_context = new();
    }

    private sealed class Context : SynchronizationContext
    {
        public override void Post(SendOrPostCallback callback, object? state) => MainThread.Post(() =>
        {
            if (this == s_context)
                callback(state);
        });

        public override void Send(SendOrPostCallback callback, object? state)
        {
            if (IsCurrent)
            {
                callback(state);
                return;
            }
            using var done = new ManualResetEventSlim();
            Exception? error = null;
            MainThread.Post(() =>
            {
                try
                {
                    callback(state);
                }
                catch (Exception e)
                {
                    error = e;
                }
                finally
                {
                    done.Set();
                }
            });
            done.Wait();
            if (error is not null)
                throw new InvalidOperationException("The main thread failed", error);
        }

        public override SynchronizationContext CreateCopy() => this;
    }
}
