using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Model;

/// <summary>Does one thing after the other: whoever presses twice means one, so what comes meanwhile is not done at all.</summary>
public sealed class OneAtATime
{
    private const double Moment = 0.05;

    private static readonly Dictionary<string, OneAtATime> s_known = [];

    static OneAtATime() => GameLoop.OnReset(s_known.Clear);

    public bool IsBusy { get; private set; }

    /// <summary>
    /// The same for all who name the same work. What was asked of the server outlasts the window in which it was pressed, and the
    /// whole island if the connection was lost; there, too, the first press still counts.
    /// </summary>
    public static OneAtATime Of(string work) => s_known.TryGetValue(work, out var known) ? known : s_known[work] = new();

    /// <summary>Does it as soon as nothing else is under way: for presses that each mean something of their own.</summary>
    public async Task DoInTurn(Func<Task> work)
    {
        using (PendingPress.Ask())
            await UntilDone();
        await Do(work);
    }

    public async Task Do(Func<Task> work)
    {
        if (IsBusy)
        {
            // What was pressed shows as long that an answer is still awaited.
            using var sign = PendingPress.Ask();
            if (sign is not null)
                await UntilDone();
            return;
        }
        IsBusy = true;
        try
        {
            await work();
        }
        finally
        {
            IsBusy = false;
        }
    }

    private async Task UntilDone()
    {
        while (IsBusy)
            await Time.RealDelay(Moment);
    }
}
