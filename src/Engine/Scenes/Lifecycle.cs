/*
 * Takes components from creation to destruction in step with the node tree. Tree changes enter
 * through Moved, ActivityChanged, Added, Show and Hide and call components back at once, while
 * Doom only queues work for RemoveDoomed. StartNew, StepFrame and StepLateFrame walk static lists
 * that Show fills; StepFrame alone purges and sorts, so it has to come before StepLateFrame.
 * Callbacks may change the tree and these lists in the middle of a walk, hence the loops by index
 * and the snapshots.
 */
using System.Reflection;

namespace Velmor.Engine.Scenes;

/// <summary>Creates, shows, starts, steps, hides and removes components in the promised order.</summary>
internal static class Lifecycle
{
    private enum Notice { Created, Shown, Started, Frame, LateFrame, Hidden, Destroyed }

    private readonly record struct Steps(bool Frame, bool LateFrame);

    /// <summary>
    /// Depends on the type alone, so Reset leaves it filled.
    /// </summary>
    private static readonly Dictionary<Type, Steps> s_steps = [];
    /// <summary>
    /// May still hold hidden components until the next StepFrame; IsListed on a component tells
    /// whether it has an entry.
    /// </summary>
    private static readonly List<Component> s_running = [];
    /// <summary>
    /// A component hidden and shown again before its start stands here twice; StartNew skips the
    /// second entry.
    /// </summary>
    private static readonly List<Component> s_unstarted = [];
    private static readonly List<object> s_doomed = [];
    private static bool s_runningSorted = true;
    private static long s_sequence;

    /// <summary>Brings a subtree to life whose root has just become active in a loaded scene.</summary>
    public static void Awaken(Node root)
    {
        var nodes = new List<Node>();
        MarkActive(root, nodes);
        Awaken(nodes);
    }

    /// <summary>A subtree that hangs below nothing yet has no scene, so nothing in it may live.</summary>
    public static void Moved(Node node)
    {
        var scene = node.Parent?.Scene;
        if (node.Scene != scene)
        {
            foreach (var each in node.SelfAndDescendants())
                each.Scene = scene;
        }
        // Needed even within the same scene, since the new parent may be on where the former one
        // was off.
        ActivityChanged(node);
    }

    public static void ActivityChanged(Node node)
    {
        // All three must hold: a switched-on node below a hidden parent gives false, and a root
        // without parent depends on its own switch and scene. While a scene is being built IsAlive
        // is false, so nothing wakes until SceneManager asks again for the root.
        var active = node.Active && node.Scene is { IsAlive: true } && (node.Parent?.ActiveInTree ?? true);
        if (active == node.ActiveInTree)
            return;
        if (active)
            Awaken(node);
        else
            PutToSleep(node);
    }

    public static void Added(Component component)
    {
        if (!component.IsLive)
            return;
        Create(component);
        Show(component);
    }

    public static void Show(Component component)
    {
        if (component.IsShown || !component.IsCreated || !component.Enabled || !component.IsLive)
            return;
        component.IsShown = true;
        if (!component.IsStarted)
            s_unstarted.Add(component);
        // Each showing draws a new number, so a component shown again steps after its equals in
        // Order.
        component.Sequence = ++s_sequence;
        // Hidden and shown again before the next purge, a component still has its entry; a second
        // one would step it twice a frame.
        if (!component.IsListed)
        {
            component.IsListed = true;
            s_running.Add(component);
        }
        s_runningSorted = false;
        Call(component, Notice.Shown);
    }

    public static void Hide(Component component)
    {
        if (!component.IsShown)
            return;
        component.IsShown = false;
        // Only asks for a purge. Taking the entry out here would shift the indices under a running
        // Step.
        s_runningSorted = false;
        Call(component, Notice.Hidden);
    }

    public static void Doom(Node node)
    {
        if (node.IsDoomed)
            return;
        foreach (var each in node.SelfAndDescendants())
            each.IsDoomed = true;
        // The top node is enough, because Remove takes all below it. The marks on the descendants
        // keep them from being queued again.
        s_doomed.Add(node);
    }

    public static void Doom(Component component)
    {
        if (component.IsDoomed)
            return;
        component.IsDoomed = true;
        s_doomed.Add(component);
    }

    public static void StartNew()
    {
        // What a start switches on is started in the same pass, before its first frame.
        for (var i = 0; i < s_unstarted.Count; i++)
        {
            var component = s_unstarted[i];
            // One hidden before its start is dropped here; Show queues it again, as IsStarted is
            // still false.
            if (!component.IsShown || component.IsStarted || !component.IsLive)
                continue;
            component.IsStarted = true;
            Call(component, Notice.Started);
        }
        s_unstarted.Clear();
    }

    public static void StepFrame()
    {
        if (!s_runningSorted)
        {
            // The assignment inside the test clears IsListed on whatever is dropped, so that a
            // later Show adds it again.
            s_running.RemoveAll(static c => !(c.IsListed = c.IsShown));
            // List.Sort does not keep equals in place, so Sequence decides: (Order 0, Sequence 5),
            // (0, 3), (-1, 9) become 9, 3, 5.
            s_running.Sort(static (a, b) => a.Order != b.Order ? a.Order.CompareTo(b.Order) : a.Sequence.CompareTo(b.Sequence));
            s_runningSorted = true;
        }
        Step(Notice.Frame);
    }

    public static void StepLateFrame() => Step(Notice.LateFrame);

    public static void RemoveDoomed()
    {
        // Count is read anew each round, so what a callback dooms meanwhile goes in this same
        // pass.
        for (var i = 0; i < s_doomed.Count; i++)
        {
            if (s_doomed[i] is Node node)
            {
                Remove(node);
            }
            else if (s_doomed[i] is Component { IsGone: false } component)
            {
                // OnHidden runs while the node still lists the component, OnDestroyed after it has
                // left the list.
                Hide(component);
                component.Node.Remove(component);
                Bury(component);
            }
        }
        s_doomed.Clear();
    }

    public static void Remove(Node node)
    {
        if (node.IsGone)
            return;
        node.IsDoomed = true;
        // The whole subtree is hidden before any of it is destroyed, so OnHidden still meets
        // undestroyed neighbours.
        if (node.ActiveInTree)
            PutToSleep(node);
        var all = node.SelfAndDescendants().ToArray();
        foreach (var each in all)
        {
            foreach (var component in each.Components.ToArray())
                Bury(component);
            each.IsDoomed = each.IsGone = true;
        }
        // Comes last, so that OnDestroyed can still reach the ancestors.
        node.Detach();
    }

    public static void Tell(Action<Component> notice, IEnumerable<Node> roots)
    {
        foreach (var component in roots.SelectMany(r => r.GetAllInChildren<Component>(includeHidden: true)).ToArray())
        {
            // Tested at its turn, not when the snapshot is taken: an earlier notice may have
            // hidden it.
            if (!component.IsShown)
                continue;
            try
            {
                notice(component);
            }
            catch (Exception e)
            {
                Log.Error(e, component.ToString());
            }
        }
    }

    public static void Reset()
    {
        s_running.Clear();
        s_unstarted.Clear();
        s_doomed.Clear();
        s_runningSorted = true;
    }

    /// <summary>
    /// Two passes, so that OnShown can count on OnCreated having run across the subtree. Callbacks
    /// may switch nodes off or add components in between, hence the repeated checks and the loops
    /// by index.
    /// </summary>
    private static void Awaken(List<Node> nodes)
    {
        foreach (var node in nodes)
        {
            for (var i = 0; i < node.Components.Count; i++)
            {
                if (node.Components[i].IsLive)
                    Create(node.Components[i]);
            }
        }
        foreach (var node in nodes)
        {
            if (node.ActiveInTree)
                node.ActiveInTreeChanged();
            for (var i = 0; i < node.Components.Count; i++)
                Show(node.Components[i]);
        }
    }

    /// <summary>
    /// Sets the flags of the whole subtree before any callback runs. A child that is switched off
    /// is left out with all below it.
    /// </summary>
    private static void MarkActive(Node node, List<Node> nodes)
    {
        node.ActiveInTree = true;
        nodes.Add(node);
        foreach (var child in node.Children)
        {
            if (child.Active && !child.ActiveInTree)
                MarkActive(child, nodes);
        }
    }

    private static void PutToSleep(Node node)
    {
        var nodes = new List<Node>();
        MarkAsleep(node, nodes);
        foreach (var each in nodes)
        {
            each.ActiveInTreeChanged();
            for (var i = 0; i < each.Components.Count; i++)
            {
                Hide(each.Components[i]);
                // Hide returns early for a disabled component, yet that one can have routines too,
                // as Routines.Start looks only at the node.
                Routines.Stop(each.Components[i], null);
            }
        }
    }

    private static void MarkAsleep(Node node, List<Node> nodes)
    {
        node.ActiveInTree = false;
        nodes.Add(node);
        foreach (var child in node.Children)
        {
            if (child.ActiveInTree)
                MarkAsleep(child, nodes);
        }
    }

    private static void Create(Component component)
    {
        if (component.IsCreated)
            return;
        // Set before the call, so OnCreated runs once in a lifetime, even if it throws or the node
        // sleeps and wakes again.
        component.IsCreated = true;
        Call(component, Notice.Created);
    }

    private static void Bury(Component component)
    {
        if (component.IsGone)
            return;
        Routines.Stop(component, null);
        DelayedCalls.Cancel(component, null);
        // A component that never lived goes without OnDestroyed.
        if (component.IsCreated)
            Call(component, Notice.Destroyed);
        component.IsDoomed = component.IsGone = true;
    }

    private static void Step(Notice notice)
    {
        // Fixed beforehand: what a callback shows is appended behind it and waits for a later
        // walk.
        var count = s_running.Count;
        for (var i = 0; i < count; i++)
        {
            var component = s_running[i];
            if (!component.IsShown || !component.IsStarted)
                continue;
            var steps = StepsOf(component.GetType());
            if (notice == Notice.Frame ? steps.Frame : steps.LateFrame)
                Call(component, notice);
        }
    }

    /// <summary>
    /// Looks up by reflection once per type whether the empty call can be spared; a type that
    /// overrides only OnFrame gives (true, false). An override in a base class between it and
    /// Component counts as well.
    /// </summary>
    private static Steps StepsOf(Type type)
    {
        if (!s_steps.TryGetValue(type, out var steps))
        {
            s_steps[type] = steps = new Steps(Overrides(nameof(Component.OnFrame)), Overrides(nameof(Component.OnLateFrame)));
        }
        return steps;

        bool Overrides(string method) => type
            .GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, [])!.DeclaringType != typeof(Component);
    }

    /// <summary>
    /// A throwing component is logged and the walk goes on to the next. Flags set before the call
    /// stay, so a failed start is not tried again.
    /// </summary>
    private static void Call(Component component, Notice notice)
    {
        try
        {
            switch (notice)
            {
                case Notice.Created: component.OnCreated(); break;
                case Notice.Shown: component.OnShown(); break;
                case Notice.Started: component.OnStarted(); break;
                case Notice.Frame: component.OnFrame(); break;
                case Notice.LateFrame: component.OnLateFrame(); break;
                case Notice.Hidden: component.OnHidden(); break;
                case Notice.Destroyed: component.OnDestroyed(); break;
            }
        }
        catch (Exception e)
        {
            Log.Error(e, $"{component.GetType().Name} of \"{component.Node}\", {notice}");
        }
    }
}
