using System.Threading.Channels;

namespace Velmor.Server.Storage;

/// <summary>
/// Does the database work of all players, one after another. What arrives while the disk is busy shares the next commit,
/// so that many players at once wait hardly longer than one.
/// </summary>
public sealed class Journal : IAsyncDisposable
{
    private const int MostAtOnce = 256;

    private readonly Database _database;
    private readonly Channel<Entry> _entries = Channel.CreateUnbounded<Entry>(new() { SingleReader = true });
    private readonly Task _writer;

    public Journal(Database database)
    {
        _database = database;
        _writer = Task.Run(WriteAll);
    }

    /// <summary>Ends when the work is done and, if it wrote anything, safe on the disk.</summary>
    public async Task<T> Run<T>(Func<Database, T> work)
    {
        T result = default!;
        await Run(database => { result = work(database); });
        return result;
    }

    public Task Run(Action<Database> work) => Enter(work, isCommitted: true);

    /// <summary>Renews the copy that lies beside the players, if anything has changed.</summary>
    /// <exception cref="StorageFault">The players' file is damaged; the copy before stays.</exception>
    public async Task KeepCopy()
    {
        bool isTaken = false;
        await Enter(database => isTaken = database.TakeCopy(), isCommitted: false);
        if (isTaken)
            await Task.Run(_database.Spare.Accept);
    }

    public async ValueTask DisposeAsync()
    {
        _entries.Writer.TryComplete();
        await _writer;
        _database.Dispose();
    }

    private Task Enter(Action<Database> work, bool isCommitted)
    {
        var entry = new Entry(work, isCommitted, new(TaskCreationOptions.RunContinuationsAsynchronously));
        return _entries.Writer.TryWrite(entry) ? entry.Done.Task : Task.FromException(new ObjectDisposedException(nameof(Journal)));
    }

    private async Task WriteAll()
    {
        var batch = new List<Entry>();
        while (await _entries.Reader.WaitToReadAsync())
        {
            batch.Clear();
            while (batch.Count < MostAtOnce && _entries.Reader.TryRead(out var entry))
            {
                if (entry.IsCommitted)
                    batch.Add(entry);
                else
                    TryWork([entry], () => entry.Work(_database));
            }
            if (!TryWrite(batch) && batch.Count > 1)
            {
                // One of them spoils the rest: find out which.
                foreach (var entry in batch)
                    TryWrite([entry]);
            }
        }
    }

    private bool TryWrite(List<Entry> batch) =>
        batch.Count == 0 || TryWork(batch, () => _database.InOneCommit(() => batch.ForEach(entry => entry.Work(_database))));

    private static bool TryWork(List<Entry> batch, Action work)
    {
        try
        {
            work();
        }
        catch (Exception error)
        {
            if (batch is [var single])
                single.Done.SetException(error);
            return false;
        }
        batch.ForEach(entry => entry.Done.SetResult());
        return true;
    }

    private sealed record Entry(Action<Database> Work, bool IsCommitted, TaskCompletionSource Done);
}
