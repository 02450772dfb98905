using Microsoft.Data.Sqlite;
using Velmor.Server.Domain;

namespace Velmor.Server.Storage;

/// <summary>The file that holds all players. Not safe for several threads at once; <see cref="Journal"/> sees to that.</summary>
public sealed class Database : IDisposable
{
    public const string FileName = "players.db";

    private readonly SqliteConnection _connection;
    private readonly SqliteCommand _savePlayer;
    private readonly SqliteCommand _saveAnswer;

    /// <summary>None yet: what an earlier server has changed before it fell counts for no new one.</summary>
    private long _changesInCopy = -1;

    /// <exception cref="StorageFault">The file cannot be used.</exception>
    public Database(string folder)
    {
        PrivateFile.CreateFolder(folder);
        File = Path.Combine(folder, FileName);
        Spare = new SpareCopy(folder);
        // An emptied or lost file would pass for that of a new server, and everybody would begin anew.
        if (Spare.Time is not null && new FileInfo(File) is not { Exists: true, Length: > 0 })
            throw new StorageFault($"{File} is empty or missing, though there is a copy of it.", File, StorageTrouble.Damage);
        _connection = new SqliteConnection(new SqliteConnectionStringBuilder
        {
            DataSource = File,
            Pooling = false,
            DefaultTimeout = 1,
        }.ToString());
        try
        {
            PrivateFile.Prepare(File);
            Open();
            if (FaultIn(_connection) is { } fault)
                throw StorageFault.Damage(File, fault);
            FileVersions.Update(this);
        }
        catch (Exception error)
        {
            _connection.Dispose();
            if (error is SqliteException cause)
                throw StorageFault.Behind(cause, File);
            throw;
        }
        _savePlayer = Prepare(
            "INSERT OR REPLACE INTO players (id, state, name, friend_code, points, won, lost) VALUES ($1, $2, $3, $4, $5, $6, $7)", 7);
        _saveAnswer = Prepare("INSERT OR REPLACE INTO answers (player, request, status, body, time) VALUES ($1, $2, $3, $4, $5)", 5);
    }

    /// <summary>With its folder.</summary>
    public string File { get; }

    /// <summary>How the file is laid out; see <see cref="FileVersions"/>.</summary>
    internal int Version
    {
        get => Read("PRAGMA user_version", row => row.GetInt32(0)).Single();
        set => Run($"PRAGMA user_version = {value}");
    }

    internal SpareCopy Spare { get; }

    /// <summary>Does the work as a whole or not at all.</summary>
    /// <exception cref="StorageFault">The file does not take or give it.</exception>
    public void InOneCommit(Action work)
    {
        try
        {
            Run("BEGIN IMMEDIATE");
            work();
            Run("COMMIT");
        }
        catch (Exception error)
        {
            RollBack();
            if (error is SqliteException cause)
                throw StorageFault.Behind(cause, File);
            throw;
        }
    }

    /// <summary>Copies all players beside themselves, outside of any commit.</summary>
    /// <returns>Whether anything had changed since the last copy; then the copy waits to be accepted.</returns>
    internal bool TakeCopy()
    {
        long changes = Read("SELECT total_changes()", row => row.GetInt64(0)).Single();
        if (changes == _changesInCopy && Spare.Time is not null)
            return false;
        Spare.Take(_connection);
        _changesInCopy = changes;
        return true;
    }

    /// <summary>What is wrong with the structure of a file that could be opened.</summary>
    internal static string? FaultIn(SqliteConnection connection) =>
        First(connection, "PRAGMA quick_check(1)") is string and not "ok" and var fault ? fault : null;

    /// <summary>A player whose record was cut off or overwritten.</summary>
    internal static long? CutRecordIn(SqliteConnection connection) =>
        First(connection, "SELECT id FROM players WHERE NOT json_valid(CAST(state AS TEXT)) LIMIT 1") as long?;

    public void SavePlayer(byte[] state, PublicRecord record) =>
        Run(_savePlayer, record.Id, state, record.Name, record.FriendCode, record.Points, record.Won, record.Lost);

    public byte[]? LoadPlayer(int id) =>
        Read("SELECT state FROM players WHERE id = $1", row => (byte[])row[0], id).SingleOrDefault();

    /// <summary>Every player's place on the market, but for those whose record is damaged.</summary>
    public List<(int Player, byte[] Stall)> LoadStalls() => Read("""
        SELECT id, CAST(json_extract(CAST(state AS TEXT), '$.Stall') AS BLOB) FROM players
        WHERE CASE WHEN json_valid(CAST(state AS TEXT)) THEN json_type(CAST(state AS TEXT), '$.Stall') = 'object' END
        """, row => (row.GetInt32(0), (byte[])row[1]));

    /// <summary>Of each player's own record only what others may know is read.</summary>
    public List<PublicRecord> LoadPublicRecords() => Read("""
        SELECT id, name, friend_code, points, won, lost, CASE WHEN json_valid(CAST(state AS TEXT)) THEN CAST(json_patch('{}', json_object(
            'Level', json(CAST(state AS TEXT) -> '$.Level'), 'VillageId', json(CAST(state AS TEXT) -> '$.VillageId'),
            'Ships', json(CAST(state AS TEXT) -> '$.Ships'), 'Guards', json(CAST(state AS TEXT) -> '$.Guards'))) AS BLOB) END
        FROM players
        """, row =>
    {
        var record = new PublicRecord(row.GetInt32(0), row.GetString(1), row.GetString(2), row.GetInt32(3), row.GetInt32(4), row.GetInt32(5));
        return row.IsDBNull(6) ? record : record.With(Seat.Read<PlayerState>((byte[])row[6]));
    });

    public void SaveAnswer(int player, string request, Answer answer, long time) =>
        Run(_saveAnswer, player, request, answer.Status, answer.Body, time);

    public List<(string Request, Answer Answer, long Time)> LoadAnswers(int player) =>
        Read("SELECT request, status, body, time FROM answers WHERE player = $1 ORDER BY time", row =>
            (row.GetString(0), new Answer(row.GetInt32(1), (byte[])row[2]), row.GetInt64(3)), player);

    public void ForgetAnswer(int player, string request) => Run("DELETE FROM answers WHERE player = $1 AND request = $2", player, request);

    public void ForgetAnswers(long before) => Run("DELETE FROM answers WHERE time < $1", before);

    public void Link(Identity identity, int player) =>
        Run("INSERT INTO identities (provider, subject, player) VALUES ($1, $2, $3)", identity.Provider, identity.Subject, player);

    public int? OwnerOf(Identity identity) =>
        Read("SELECT player FROM identities WHERE provider = $1 AND subject = $2", row => (int?)row.GetInt32(0), identity.Provider, identity.Subject)
            .SingleOrDefault();

    public List<Identity> IdentitiesOf(int player) =>
        Read("SELECT provider, subject FROM identities WHERE player = $1", row => new Identity(row.GetString(0), row.GetString(1)), player);

    /// <summary>Opens a session and ends the player's oldest ones beyond a handful of devices.</summary>
    /// <returns>The tokens of those that ended.</returns>
    public List<string> OpenSession(string token, Session session)
    {
        // What a wrong clock has dated ahead would otherwise outlive every new session.
        Run("UPDATE sessions SET issued = $2 WHERE player = $1 AND issued > $2", session.Player, session.Issued);
        var ended = Read("""
            DELETE FROM sessions WHERE token IN
                (SELECT token FROM sessions WHERE player = $1 ORDER BY issued DESC LIMIT -1 OFFSET 19)
            RETURNING token
            """, row => row.GetString(0), session.Player);
        Run("INSERT INTO sessions (token, player, issued) VALUES ($1, $2, $3)", token, session.Player, session.Issued);
        return ended;
    }

    public Session? FindSession(string token) =>
        Read("SELECT player, issued FROM sessions WHERE token = $1", row => new Session(row.GetInt32(0), row.GetInt64(1)), token).SingleOrDefault();

    public void EndSessions(long issuedBefore) => Run("DELETE FROM sessions WHERE issued < $1", issuedBefore);

    /// <summary>Whose record may hold this player's number.</summary>
    internal List<int> FindMentions(int player) => Read(
        "SELECT id FROM players WHERE id <> $1 AND instr(state, CAST($2 AS BLOB)) > 0 AND json_valid(CAST(state AS TEXT))",
        row => row.GetInt32(0), player, $"{player}");

    /// <summary>Nothing that the player signed in with opens his record any more.</summary>
    internal void LockOut(int player)
    {
        foreach (string table in (string[])["identities", "sessions", "answers"])
            Run($"DELETE FROM {table} WHERE player = $1", player);
    }

    public void Dispose()
    {
        _savePlayer.Dispose();
        _saveAnswer.Dispose();
        _connection.Dispose();
    }

    private void Open()
    {
        _connection.Open();
        // Players live in this process's memory: a second server with the same file would undo their changes. Alone from the
        // first look on, this one also needs no file to share the log by, for which a full disk has no room.
        Run("PRAGMA locking_mode = EXCLUSIVE");
        FileVersions.Check(this);
        // With a log that is flushed at each commit, an answered change outlives a crash of the machine, too.
        Run("PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL;");
    }

    private void RollBack()
    {
        try
        {
            Run("ROLLBACK");
        }
        catch (SqliteException)
        {
            // A full disk has ended the transaction already; what matters is why.
        }
    }

    private static object? First(SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        return command.ExecuteScalar();
    }

    private SqliteCommand Prepare(string sql, int parameters)
    {
        var command = _connection.CreateCommand();
        command.CommandText = sql;
        for (int i = 1; i <= parameters; i++)
            command.Parameters.Add(new SqliteParameter { ParameterName = $"${i}" });
        return command;
    }

    private static void Run(SqliteCommand command, params ReadOnlySpan<object> values)
    {
        for (int i = 0; i < values.Length; i++)
            command.Parameters[i].Value = values[i];
        command.ExecuteNonQuery();
    }

    internal void Run(string sql, params ReadOnlySpan<object> values)
    {
        using var command = Prepare(sql, values.Length);
        Run(command, values);
    }

    private List<T> Read<T>(string sql, Func<SqliteDataReader, T> read, params ReadOnlySpan<object> values)
    {
        using var command = Prepare(sql, values.Length);
        for (int i = 0; i < values.Length; i++)
            command.Parameters[i].Value = values[i];
        using var reader = command.ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
            rows.Add(read(reader));
        return rows;
    }
}
