using Microsoft.Data.Sqlite;

namespace Velmor.Server.Storage;

/// <summary>
/// A copy of the players that lies beside them, for the day their file is beyond reading. It is checked before it takes
/// the place of the copy before.
/// </summary>
public sealed class SpareCopy(string folder)
{
    private readonly string _players = Path.Combine(folder, Database.FileName);
    private readonly string _copy = Path.Combine(folder, "players.copy.db");

    private string Fresh => _copy + ".new";

    /// <summary>When the copy was made; null while there is none.</summary>
    public DateTimeOffset? Time => File.Exists(_copy) ? File.GetLastWriteTimeUtc(_copy) : null;

    /// <summary>Puts the copy in the place of the players' file, which is kept under another name.</summary>
    public void Restore()
    {
        if (Time is null)
            throw new FileNotFoundException($"There is no copy at {_copy}.");
        foreach (string part in new[] { "", "-wal", "-shm" })
        {
            if (File.Exists(_players + part))
                File.Move(_players + part, $"{_players}.damaged{part}", overwrite: true);
        }
        File.Copy(_copy, Fresh, overwrite: true);
        File.Move(Fresh, _players);
    }

    /// <summary>The first half of a new copy, while nobody writes.</summary>
    internal void Take(SqliteConnection source)
    {
        File.Delete(Fresh);
        Work(target => source.BackupDatabase(target));
    }

    /// <summary>The second half: the new copy counts once it is known to be sound.</summary>
    /// <exception cref="StorageFault">It is not, so the players' file is damaged as well.</exception>
    internal void Accept()
    {
        Work(taken =>
        {
            if (Database.FaultIn(taken) is { } fault)
                throw StorageFault.Damage(_players, fault);
            if (Database.CutRecordIn(taken) is { } player)
                throw StorageFault.Damage(_players, $"the record of player {player} cannot be read.");
        });
        File.Move(Fresh, _copy, overwrite: true);
    }

    private void Work(Action<SqliteConnection> work)
    {
        using var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = Fresh, Pooling = false }.ToString());
        try
        {
            connection.Open();
            work(connection);
        }
        catch (SqliteException error)
        {
            throw StorageFault.Behind(error, _players);
        }
    }
}
