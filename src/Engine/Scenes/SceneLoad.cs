using System.Runtime.CompilerServices;

namespace Velmor.Engine.Scenes;

/// <summary>A scene on its way. Routines yield it, awaitable calls await it; both go on when the new scene stands.</summary>
public sealed class SceneLoad
{
    private readonly TaskCompletionSource<Scene> _done = new();

    internal SceneLoad(string name, bool onTop)
    {
        Name = name;
        OnTop = onTop;
    }

    public string Name { get; }
    public bool OnTop { get; }

    /// <summary>0 to 1; how much of the scene's preparation is done.</summary>
    public float Progress { get; internal set; }

    /// <summary>While false, a prepared scene waits and the present one stays.</summary>
    public bool MayAppear { get; set; } = true;

    public bool IsPrepared { get; internal set; }
    public bool IsDone => _done.Task.IsCompleted;

    public TaskAwaiter<Scene> GetAwaiter() => _done.Task.GetAwaiter();

    internal void Finish(Scene scene)
    {
        Progress = 1;
        _done.TrySetResult(scene);
    }

    internal void Fail(Exception error) => _done.TrySetException(error);
}
