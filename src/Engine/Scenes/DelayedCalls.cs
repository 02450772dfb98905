/*
 * Holds the delayed calls of all components in one list, and Step runs those that are due, once in
 * each frame of GameLoop. Cancelling only marks a call, so actions may cancel while the list is
 * walked; Step drops the marked ones at its end.
 */
namespace Velmor.Engine.Scenes;

internal static class DelayedCalls
{
    private sealed class Call(object owner, string name, Action action, double due, double? every)
    {
        public readonly object Owner = owner;
        public readonly string Name = name;
        public readonly Action Action = action;
        public readonly double? Every = every;
        public double Due = due;
        public bool Cancelled;
    }

    private static readonly List<Call> s_calls = [];

    public static void Add(Component owner, string name, Action action, double seconds, double? every)
        => s_calls.Add(new Call(owner, name, action, Time.Now + seconds, every));

    public static bool Has(Component owner, string name) => s_calls.Exists(c => c.Owner == owner && c.Name == name && !c.Cancelled);

    public static void Cancel(Component owner, string? name)
    {
        foreach (var call in s_calls)
        {
            if (call.Owner == owner && (name is null || call.Name == name))
                call.Cancelled = true;
        }
    }

    public static void Step()
    {
        // Calls added by an action wait for the next Step. The second test in the loop ends it if
        // an action empties the list through Reset.
        var count = s_calls.Count;
        for (var i = 0; i < count && i < s_calls.Count; i++)
        {
            var call = s_calls[i];
            if (call.Cancelled || Time.Now < call.Due)
                continue;
            // Settled before the action runs, so a repeating action can cancel itself and one that
            // throws stays scheduled. The next time counts from now: due at 1.0, run at 1.01 and
            // repeated every 0.5, it is due at 1.51.
            if (call.Every is { } every)
                call.Due = Time.Now + every;
            else
                call.Cancelled = true;
            try
            {
                call.Action();
            }
            catch (Exception e)
            {
                Log.Error(e, $"delayed call {call.Name}");
            }
        }
        s_calls.RemoveAll(static c => c.Cancelled);
    }

    public static void Reset() => s_calls.Clear();
}
