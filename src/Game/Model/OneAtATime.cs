using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Zurazar;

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

    /// <summary>What is under way, and after it what waits for its turn.</summary>
    private readonly List<object> _line = [];

    public bool IsBusy => _line.Count > 0;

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
        if (what is null ? IsBusy : _line.Contains(what))
        {
            // What was pressed shows as long that an answer is still awaited.
            using var sign = PendingPress.Ask();
            object awaited = what ?? _line[0];
            while (sign is not null && _line.Contains(awaited))
                await Time.RealDelay(Moment);
            return;
        }
        object turn = what ?? new();
        _line.Add(turn);
        try
        {
            if (_line[0] != turn && !await IsStillMeant(turn))
                return;
            await work();
        }
        finally
        {
            _line.Remove(turn);
        }
    }

    /// <summary>The same for what may be refused: true only when this very press has done it.</summary>
    public async Task<bool> Try(Func<Task<bool>> work, object? what = null)
    {
        bool isDone = false;
        await Do(async () => isDone = await work(), what);
        return isDone;
    }

    /// <summary>Waits for the turn. It is still his who has signed in anew meanwhile; somebody else has not asked for this.</summary>
    private async Task<bool> IsStillMeant(object turn)
    {
        var asker = Asker.Present;
        using (PendingPress.Ask())
        {
            while (_line[0] != turn)
                await Time.RealDelay(Moment);
        }
        return await asker.PlaysOn();
    }
}
