namespace Velmor.Server.Storage;

/// <summary>Brings the players' file of an earlier version of the game to what this one reads.</summary>
internal static class FileVersions
{
    /// <summary>
    /// What each version changed, the oldest first; a file counts the steps that it has had. Players hold files of all
    /// versions, so a step that was released stays as it is: whatever is stored anew, or under another name, number or
    /// meaning, gets a new step at the end, be it an empty one. By their number, older games leave the file alone.
    /// A step that edits records passes damaged ones by, or one of them keeps the server from ever starting again:
    /// <code>
    /// UPDATE players SET state = CAST(json_set(CAST(state AS TEXT), '$.Xp', 0) AS BLOB) WHERE json_valid(CAST(state AS TEXT))
    /// </code>
    /// </summary>
    private static readonly Action<Database>[] s_steps =
    [
        MakeTables,
        static _ => { }, // Records say which program has changed them last, and when.
    ];

    /// <exception cref="StorageFault">A later version of the game has written it.</exception>
    public static void Check(Database database)
    {
        if (database.Version > s_steps.Length)
            throw StorageFault.Newer(database.File, $"its version is {database.Version}, this game knows {s_steps.Length}");
    }

    public static void Update(Database database) => database.InOneCommit(() =>
    {
        foreach (var step in s_steps[database.Version..])
            step(database);
        // Also where nothing is new: a file that takes no change shows it now, not when the first player has something to lose.
        database.Version = s_steps.Length;
    });

    /// <summary>The first files have them already, but no number.</summary>
    private static void MakeTables(Database database) => database.Run("""
        CREATE TABLE IF NOT EXISTS players (
            id INTEGER PRIMARY KEY, state BLOB NOT NULL,
            name TEXT NOT NULL, friend_code TEXT NOT NULL, points INTEGER NOT NULL, won INTEGER NOT NULL, lost INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS identities (
            provider TEXT NOT NULL, subject TEXT NOT NULL, player INTEGER NOT NULL, PRIMARY KEY (provider, subject)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS sessions (
            token TEXT PRIMARY KEY, player INTEGER NOT NULL, issued INTEGER NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS answers (
            player INTEGER NOT NULL, request TEXT NOT NULL, status INTEGER NOT NULL, body BLOB NOT NULL, time INTEGER NOT NULL,
            PRIMARY KEY (player, request)) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS answers_by_time ON answers (time);
        CREATE INDEX IF NOT EXISTS sessions_by_player ON sessions (player, issued);
        CREATE INDEX IF NOT EXISTS sessions_by_time ON sessions (issued);
        CREATE INDEX IF NOT EXISTS identities_by_player ON identities (player);
        """);
}
