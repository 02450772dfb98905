using Velmor.Engine.Scenes;
using Velmor.Net;

namespace Velmor.Model;

/// <summary>
/// Whoever asks a server for something, known by his village. The answer may come late, and what follows from it is his: it waits
/// while somebody signs in, goes on when that was he, and ends where it stands as soon as somebody else plays here.
/// </summary>
internal readonly record struct Asker(int Village)
{
    private static TaskCompletionSource s_arrival = NewArrival();

    private readonly int _losses = WebExceptionReseter.Losses;

    static Asker() => GameLoop.OnReset(static () => s_arrival = NewArrival());

    public static Asker Present => new(PlayerData.PlayerBaseID);

    /// <summary>Somebody else plays here now. Whoever has no village yet is still on his way in, and looks after himself.</summary>
    public bool HasLeft => Village != 0 && PlayerData.PlayerBaseID is not 0 and var present && present != Village;

    /// <summary>Hands him his answer.</summary>
    /// <exception cref="AskerHasLeftException">Somebody else plays here now. The request itself goes on.</exception>
    public async Task<T> Hear<T>(Task<T> answer)
    {
        while (!HasLeft)
        {
            var arrival = s_arrival.Task;
            if (!answer.IsCompleted)
                await Task.WhenAny(answer, arrival);
            else if (Village == 0 || PlayerData.PlayerBaseID == Village)
                return await answer;
            else
                await arrival;
        }
        throw new AskerHasLeftException();
    }

    /// <summary>
    /// Whether what he has pressed can still be asked for. While somebody signs in, it is not known yet who plays. Whoever has lost
    /// the connection looks himself whether his presses have counted, and presses again.
    /// </summary>
    public async Task<bool> PlaysOn()
    {
        while (Village != 0 && PlayerData.PlayerBaseID == 0)
            await s_arrival.Task;
        return !HasLeft && _losses == WebExceptionReseter.Losses;
    }

    /// <summary>Another village than before is played, or none is known for now.</summary>
    internal static void SeeWhoPlays()
    {
        if (PlayerData.PlayerBaseID == 0)
            return;
        var arrival = s_arrival;
        s_arrival = NewArrival();
        arrival.SetResult();
    }

    private static TaskCompletionSource NewArrival() => new(TaskCreationOptions.RunContinuationsAsynchronously);
}

/// <summary>Ends what somebody has pressed who no longer plays here. Nothing has failed.</summary>
public sealed class AskerHasLeftException() : OperationCanceledException("Somebody else plays here now");
