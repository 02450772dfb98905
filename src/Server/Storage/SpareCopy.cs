using Microsoft.Data.Sqlite;
using Velmor.Storage;

namespace Velmor.Server.Storage;

/// <summary>
/// A copy of the players that lies beside them, for the day their file is beyond reading. It is checked before it takes
/// the place of the copy before, and again before it takes the place of the players.
/// </summary>
public sealed class SpareCopy(string folder)
{
    private const int NoSuchTable = 1;

    /// <summary>What players do goes before a newer copy of it.</summary>
    private const long RoomForSaves = 32 << 20;

    private static readonly string[] s_parts = ["", "-wal", "-shm"];

    private readonly string _players = Path.Combine(folder, Database.FileName);
    private readonly string _copy = Path.Combine(folder, "players.copy.db");

    private string Fresh => _copy + ".new";

    private long FreeRoom
    {
        get
        {
            try
            {
                return new DriveInfo(Path.GetFullPath(folder)).AvailableFreeSpace;
            }
            catch (Exception error) when (error is ArgumentException or IOException or UnauthorizedAccessException)
            {
                // A folder of the network, say: then the copy itself shows whether it fits.
                return long.MaxValue;
            }
        }
    }

    /// <summary>When the copy was made; null while there is none.</summary>
    public DateTimeOffset? Time => File.Exists(_copy) ? File.GetLastWriteTimeUtc(_copy) : null;

    /// <summary>The same, but null as well for a copy that is of no use.</summary>
    public DateTimeOffset? SoundTime
    {
        get
        {
            try
            {
                if (Time is not null)
                    Check(_copy, _copy);
                return Time;
            }
            catch (StorageFault)
            {
                return null;
            }
        }
    }

    /// <summary>Puts the copy in the place of the players' file, which is kept under another name.</summary>
    /// <exception cref="StorageFault">The copy is damaged, too; everything stays as it is.</exception>
    public void Restore()
    {
        if (Time is null)
            throw new FileNotFoundException($"There is no copy at {_copy}.");
        File.Copy(_copy, Fresh, overwrite: true);
        Check(Fresh, _copy);
        PutAside(_players);
        HeldFile.Move(Fresh, _players);
    }

    /// <summary>Keeps players and copy under other names, so that the next server begins anew.</summary>
    public void PutAside()
    {
        PutAside(_players);
        PutAside(_copy);
    }

    /// <summary>Restores the copy if that is needed: whoever asks for it at every start must not lose what was played since.</summary>
    /// <returns>Whether it was needed.</returns>
    /// <exception cref="StorageFault">The copy is damaged, too. If nothing of the players can be read, both are put aside.</exception>
    public bool Repair()
    {
        if (FindDamage() is not { } damage)
            return false;
        if (Time is not null && SoundTime is null && !damage.IsPartial)
        {
            PutAside();
            throw new StorageFault($"""
                {damage.Message}
                Its copy is damaged as well. Both are kept under names with "damaged": the next server here begins anew.
                """, _players, StorageTrouble.Damage);
        }
        Restore();
        return true;
    }

    /// <summary>What keeps the players' file from being used; null if nothing does.</summary>
    /// <exception cref="StorageFault">Another server uses it.</exception>
    private StorageFault? FindDamage()
    {
        try
        {
            if (!File.Exists(_players))
                return StorageFault.Damage(_players, "it is missing.");
            Check(_players, _players);
            return null;
        }
        catch (StorageFault fault) when (fault.IsDamage)
        {
            return fault;
        }
    }

    /// <summary>The first half of a new copy, while nobody writes.</summary>
    /// <exception cref="StorageFault">There is no room for it; the copy before stays.</exception>
    internal void Take(SqliteConnection source)
    {
        DropFresh();
        // What was saved lately stands in a file of its own.
        long size = s_parts.Select(part => new FileInfo(_players + part)).Where(static file => file.Exists).Sum(static file => file.Length);
        if (FreeRoom < size + RoomForSaves)
            throw NoRoom();
        try
        {
            PrivateFile.Prepare(Fresh);
            Work(Fresh, _players, target => source.BackupDatabase(target));
        }
        catch (Exception error)
        {
            DropFresh();
            if (error is StorageFault { Trouble: StorageTrouble.NoRoom })
                throw NoRoom();
            throw;
        }

        StorageFault NoRoom() => new($"There is no room left on the disk for a newer copy of {_players}.", _players, StorageTrouble.NoCopy);
    }

    /// <summary>The second half: the new copy counts once it is known to be sound.</summary>
    /// <exception cref="StorageFault">It is not, so the players' file is damaged as well.</exception>
    internal void Accept()
    {
        Check(Fresh, _players);
        HeldFile.Move(Fresh, _copy);
    }

    /// <summary>Half a copy helps nobody, and takes the room that players need.</summary>
    private void DropFresh()
    {
        foreach (string part in s_parts)
            File.Delete(Fresh + part);
    }

    /// <summary>Never over an earlier one: it may be the last trace of somebody's village.</summary>
    private static void PutAside(string file)
    {
        string aside = file + ".damaged";
        for (int number = 2; s_parts.Any(part => File.Exists(aside + part)); number++)
            aside = $"{file}.damaged.{number}";
        foreach (string part in s_parts.Where(part => File.Exists(file + part)))
            HeldFile.Move(file + part, aside + part);
    }

    /// <param name="file">To look into.</param>
    /// <param name="named">To be named as damaged.</param>
    private static void Check(string file, string named) => Work(file, named, connection =>
    {
        if (Database.FaultIn(connection) is { } fault)
            throw StorageFault.Damage(named, fault);
        if (Database.CutRecordIn(connection) is { } player)
            throw StorageFault.CutRecord(named, player);
    });

    private static void Work(string file, string named, Action<SqliteConnection> work)
    {
        using var connection = new SqliteConnection(new SqliteConnectionStringBuilder
        {
            DataSource = file,
            Mode = SqliteOpenMode.ReadWrite,
            Pooling = false,
            DefaultTimeout = 1,
        }.ToString());
        try
        {
            connection.Open();
            work(connection);
        }
        catch (SqliteException error) when (error.SqliteErrorCode == NoSuchTable)
        {
            // Emptied, or another database.
            throw StorageFault.Damage(named, error.Message, error);
        }
        catch (SqliteException error)
        {
            throw StorageFault.Behind(error, named);
        }
    }
}
