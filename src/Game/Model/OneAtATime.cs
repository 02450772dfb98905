namespace Velmor.Model;

/// <summary>Does one thing after the other: whoever presses twice means one, so what comes meanwhile is not done at all.</summary>
public sealed class OneAtATime
{
    public bool IsBusy { get; private set; }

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
