using Velmor.Engine;

namespace Velmor.Model;

public static class BackgroundWork
{
    /// <summary>For calls that nobody waits for: a failure ends in the log.</summary>
    public static async void LogFailure(this Task work)
    {
        try
        {
            await work;
        }
        catch (AskerHasLeftException left)
        {
            Log.Info(left.Message);
        }
        catch (Exception error)
        {
            Log.Error(error);
        }
    }
}
