/*
 * Runs an enumerator piece by piece, each piece up to the next yield. Routines calls Resume once
 * at the start and ResumeIfDue in its steps, which goes on when the yielded thing is over.
 */
using System.Collections;

namespace Velmor.Engine.Scenes;

/// <summary>Handle of a running routine; another routine can wait for it.</summary>
public sealed class Routine
{
    /// <summary>
    /// The innermost nested enumerator is on top; the routine is done when the last is popped.
    /// </summary>
    private readonly Stack<IEnumerator> _steps = new();
    private object? _awaited;
    private long _yieldedIn;

    internal Routine(Component owner, string? name, IEnumerator steps)
    {
        Owner = owner;
        Name = name;
        _steps.Push(steps);
    }

    public bool IsDone { get; private set; }

    internal Component Owner { get; }
    internal string? Name { get; }
    internal bool WaitsForEndOfFrame => _awaited is Wait { AtEndOfFrame: true };

    public void Stop()
    {
        IsDone = true;
        _awaited = null;
    }

    internal void ResumeIfDue(bool endOfFrame)
    {
        // Something yielded in frame 10 is looked at again in frame 11 at the earliest, but an
        // end-of-frame wait may end in frame 10 itself.
        if (IsDone || WaitsForEndOfFrame != endOfFrame || (!endOfFrame && _yieldedIn == Time.FrameCount))
            return;
        var due = _awaited switch
        {
            Wait wait => wait.IsOver(),
            Routine other => other.IsDone,
            Task task => task.IsCompleted,
            SceneLoad load => load.IsDone,
            _ => true,
        };
        if (!due)
            return;
        // A failed task is logged, not thrown into the routine, which goes on.
        if (_awaited is Task { IsFaulted: true } failed)
            Log.Error(failed.Exception!.InnerException!, $"awaited by a routine of {Owner.GetType().Name}");
        Resume();
    }

    internal void Resume()
    {
        try
        {
            while (!IsDone)
            {
                if (!_steps.Peek().MoveNext())
                {
                    (_steps.Pop() as IDisposable)?.Dispose();
                    if (_steps.Count == 0)
                        Stop();
                    continue;
                }
                // The piece just run may have stopped its own routine; what it yielded must not be
                // kept then.
                if (IsDone)
                    return;
                if (_steps.Peek().Current is IEnumerator nested)
                {
                    // Starts the nested enumerator at once, without losing a frame; its end
                    // likewise leads straight back to the outer one.
                    _steps.Push(nested);
                    continue;
                }
                _awaited = _steps.Peek().Current;
                _yieldedIn = Time.FrameCount;
                return;
            }
        }
        catch (Exception e)
        {
            Stop();
            Log.Error(e, $"routine {Name} of {Owner.GetType().Name}");
        }
    }
}
