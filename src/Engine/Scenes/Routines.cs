/*
 * Holds the running routines of all components and steps them in the order of their start. Stop
 * only marks a routine as done; the end-of-frame Step takes it off the list.
 */
using System.Collections;

namespace Velmor.Engine.Scenes;

internal static class Routines
{
    private static readonly List<Routine> s_all = [];

    public static Routine Start(Component owner, string? name, IEnumerator steps)
    {
        var routine = new Routine(owner, name, steps);
        if (!owner.IsAttached || !owner.Node.ActiveInTree || owner.IsGone)
        {
            Log.Warning($"{owner.GetType().Name} is hidden: its routine {name ?? steps.GetType().Name} is not started");
            routine.Stop();
            return routine;
        }
        // Listed before its first piece runs, so that a Stop called from within finds it.
        s_all.Add(routine);
        routine.Resume();
        return routine;
    }

    public static void Stop(Component owner, string? name)
    {
        for (var i = 0; i < s_all.Count; i++)
        {
            if (s_all[i].Owner == owner && (name is null || s_all[i].Name == name))
                s_all[i].Stop();
        }
    }

    public static void Step(bool endOfFrame)
    {
        // Routines started meanwhile have already run their first piece and wait; the second bound
        // covers a Reset from within.
        var count = s_all.Count;
        for (var i = 0; i < count && i < s_all.Count; i++)
            s_all[i].ResumeIfDue(endOfFrame);
        if (endOfFrame)
            s_all.RemoveAll(static r => r.IsDone);
    }

    public static void Reset()
    {
        foreach (var routine in s_all)
            routine.Stop();
        s_all.Clear();
    }
}
