using Microsoft.Data.Sqlite;

namespace Velmor.Server.Storage;

/// <summary>
/// A copy of the players that lies beside them, for the day their file is beyond reading. It is checked before it takes
/// the place of the copy before.
/// </summary>
public sealed class SpareCopy(string folder)
{
    private readonly string players = Path.Combine(folder, Database.FileName);
    private readonly string copy = Path.Combine(folder, "players.copy.db");

    private string Fresh => copy + ".new";

    /// <summary>When the copy was made; null while there is none.</summary>
    public DateTimeOffset? Time => File.Exists(copy) ? File.GetLastWriteTimeUtc(copy) : null;

    /// <summary>Puts the copy in the place of the players' file, which is kept under another name.</summary>
    public void Restore()
    {
        if (Time is null)
            throw new FileNotFoundException($"There is no copy at {copy}.");
        foreach (string part in new[] { "", "-wal", "-shm" })
        {
            if (File.Exists(players + part))
                File.Move(players + part, $"{players}.damaged{part}", overwrite: true);
        }
        File.Copy(copy, Fresh, overwrite: true);
        File.Move(Fresh, players);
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
                throw StorageFault.Damage(players, fault);
            if (Database.CutRecordIn(taken) is { } player)
                throw StorageFault.Damage(players, $"the record of player {player} cannot be read.");
        });
        File.Move(Fresh, copy, overwrite: true);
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
            throw StorageFault.Behind(error, players);
        }
    }
}
