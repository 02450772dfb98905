using Velmor.Server.Storage;

namespace Velmor.Server;

/// <summary>Does now and then what no player asks for: drops what has expired and renews the copy of the players.</summary>
internal sealed class Housekeeping : IAsyncDisposable
{
    private static readonly TimeSpan Interval = TimeSpan.FromMinutes(30);

    private readonly Players players;
    private readonly Journal journal;
    private readonly Action<Exception> onFailure;
    private readonly ITimer timer;
    private Task round;

    public Housekeeping(Players players, Journal journal, TimeProvider clock, Action<Exception> onFailure)
    {
        (this.players, this.journal, this.onFailure) = (players, journal, onFailure);
        // A server that fell before it could make its copy makes it now.
        round = Try(journal.KeepCopy);
        timer = clock.CreateTimer(_ =>
        {
            if (round.IsCompleted)
                round = Tidy();
        }, null, Interval, Interval);
    }

    public async ValueTask DisposeAsync()
    {
        await timer.DisposeAsync();
        await round;
        await Try(journal.KeepCopy);
    }

    private async Task Tidy()
    {
        await Try(players.ForgetExpired);
        await Try(journal.KeepCopy);
    }

    private async Task Try(Func<Task> work)
    {
        try
        {
            await work();
        }
        catch (Exception error)
        {
            onFailure(error);
        }
    }
}
