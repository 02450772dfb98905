using Velmor.Server.Storage;

namespace Velmor.Server;

/// <summary>Does now and then what no player asks for: drops what has expired and renews the copy of the players.</summary>
internal sealed class Housekeeping : IAsyncDisposable
{
    private static readonly TimeSpan s_interval = TimeSpan.FromMinutes(30);

    private readonly Players _players;
    private readonly Journal _journal;
    private readonly Action<Exception> _onFailure;
    private readonly ITimer _timer;
    private Task _round;

    public Housekeeping(Players players, Journal journal, TimeProvider clock, Action<Exception> onFailure)
    {
        (_players, _journal, _onFailure) = (players, journal, onFailure);
        // A server that fell before it could make its copy makes it now.
        _round = Try(_journal.KeepCopy);
        _timer = clock.CreateTimer(_ =>
        {
            // On a thread of its own: whoever turns the clock may be the one who waits for the server to stop.
            if (_round.IsCompleted)
                _round = Task.Run(Tidy);
        }, null, s_interval, s_interval);
    }

    public async ValueTask DisposeAsync()
    {
        await _timer.DisposeAsync();
        await _round;
        await Try(_journal.KeepCopy);
    }

    private async Task Tidy()
    {
        await Try(_players.ForgetExpired);
        await Try(_journal.KeepCopy);
    }

    private async Task Try(Func<Task> work)
    {
        try
        {
            await work();
        }
        catch (Exception error)
        {
            _onFailure(error);
        }
    }
}
