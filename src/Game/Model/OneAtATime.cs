using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Model;

/// <summary>Does one thing after the other: whoever presses twice means one, so what comes meanwhile is not done at all.</summary>
public sealed class OneAtATime
{
    private const double Moment = 0.05;

    public bool IsBusy { get; private set; }

    /// <summary>Does it as soon as nothing else is under way: for presses that each mean something of their own.</summary>
    public async Task DoInTurn(Func<Task> work)
    {
        using (PendingPress.Ask())
        {
            while (IsBusy)
                await Time.RealDelay(Moment);
        }
        await Do(work);
    }

    public async Task Do(Func<Task> work)
    {
        if (IsBusy)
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
}
