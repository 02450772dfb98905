using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Model;

/// <summary>
/// Does one thing after the other. Whoever presses twice means one, so the same is not done again meanwhile; something else is,
/// in its turn.
/// </summary>
public sealed class OneAtATime
{
    private const double Moment = 0.05;

    private static readonly Dictionary<string, OneAtATime> s_known = [];

    static OneAtATime() => GameLoop.OnReset(s_known.Clear);

    /// <summary>What is under way or waits for its turn.</summary>
    private readonly HashSet<object> _wanted = [];

    public bool IsBusy { get; private set; }

    /// <summary>
    /// The same for all who name the same work. What was asked of the server outlasts the window in which it was pressed, and the
    /// whole island if the connection was lost; there, too, the first press still counts.
    /// </summary>
    public static OneAtATime Of(string work) => s_known.TryGetValue(work, out var known) ? known : s_known[work] = new();

    /// <summary>Does it as soon as nothing else is under way: for presses that each mean something of their own.</summary>
    public Task DoInTurn(Func<Task> work) => Do(work, new());

    /// <param name="what">By which presses that mean the same are known; without it, nothing else is done meanwhile.</param>
    public async Task Do(Func<Task> work, object? what = null)
    {
        bool isSame = what is null ? IsBusy : !_wanted.Add(what);
        try
        {
            if (IsBusy)
            {
                // What was pressed shows as long that an answer is still awaited.
                using var sign = PendingPress.Ask();
                while (IsBusy && (!isSame || sign is not null))
                    await Time.RealDelay(Moment);
            }
            if (isSame)
                return;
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
        finally
        {
            if (!isSame && what is not null)
                _wanted.Remove(what);
        }
    }
}
