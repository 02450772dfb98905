using System.Collections;

namespace Velmor.Engine.Scenes;

/// <summary>Behaviour attached to a <see cref="Scenes.Node"/>. An error in any of its calls is logged and goes no further.</summary>
public abstract class Component
{
    private Node? _node;
    private bool _enabled = true;

    /// <summary>The node that this component belongs to; set before <see cref="OnCreated"/>.</summary>
    public Node Node => _node ?? throw new InvalidOperationException($"{GetType().Name} is not attached to a node yet");

    /// <summary>A disabled component is neither started nor stepped; its routines go on.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value)
                return;
            _enabled = value;
            if (!IsCreated || !IsLive)
                return;
            if (value)
                Lifecycle.Show(this);
            else
                Lifecycle.Hide(this);
        }
    }

    /// <summary>Components of lower order come first within a frame; equal ones in the order of their appearance.</summary>
    public virtual int Order => 0;

    internal bool IsAttached => _node is not null;
    internal bool IsCreated { get; set; }
    internal bool IsShown { get; set; }
    internal bool IsListed { get; set; }
    internal bool IsStarted { get; set; }
    internal bool IsDoomed { get; set; }
    internal bool IsGone { get; set; }
    internal long Sequence { get; set; }
    internal bool IsLive => !IsDoomed && _node is { ActiveInTree: true, IsDoomed: false };

    internal void Attach(Node node)
    {
        if (_node is not null)
            throw new InvalidOperationException($"{GetType().Name} already belongs to \"{_node.Name}\"");
        _node = node;
    }

    /// <summary>Once, when the node is first active in a scene; all components of a new tree are created before any is shown.</summary>
    protected internal virtual void OnCreated() { }

    /// <summary>Each time the component becomes active and enabled.</summary>
    protected internal virtual void OnShown() { }

    /// <summary>Once, before the first <see cref="OnFrame"/>.</summary>
    protected internal virtual void OnStarted() { }

    protected internal virtual void OnFrame() { }

    /// <summary>After all frame steps and routines, for what follows others.</summary>
    protected internal virtual void OnLateFrame() { }

    protected internal virtual void OnHidden() { }

    protected internal virtual void OnDestroyed() { }

    protected internal virtual void OnFocus(bool focused) { }

    protected internal virtual void OnPause(bool paused) { }

    /// <summary>Starts a routine; its first stretch runs inside this call. It ends when the node is hidden or destroyed.</summary>
    public Routine Run(IEnumerator steps) => Routines.Start(this, null, steps);

    /// <summary>Starts a routine that <see cref="StopRoutine(string)"/> can stop by name.</summary>
    public Routine Run(string name, IEnumerator steps) => Routines.Start(this, name, steps);

    public void StopRoutine(string name) => Routines.Stop(this, name);

    public void StopRoutines() => Routines.Stop(this, null);

    /// <summary>Calls once after some game time, also while the node is hidden, unless it was destroyed.</summary>
    public void InvokeLater(Action action, double seconds) => DelayedCalls.Add(this, action.Method.Name, action, seconds, null);

    public void InvokeLater(string name, Action action, double seconds, double? repeatEvery = null)
        => DelayedCalls.Add(this, name, action, seconds, repeatEvery);

    public void CancelInvoke(string? name = null) => DelayedCalls.Cancel(this, name);

    public bool IsInvoking(string name) => DelayedCalls.Has(this, name);

    public T? Get<T>() where T : class => Node.Get<T>();

    /// <summary>Removes this component at the end of the frame; the node stays.</summary>
    public void Destroy() => Lifecycle.Doom(this);
}
