using Microsoft.Data.Sqlite;

namespace Velmor.Server.Storage;

/// <summary>The players' file cannot be read or written. The message names it and says why, for whoever can do something about it.</summary>
/// <param name="file">The file that it is about.</param>
public sealed class StorageFault(string message, string file, StorageTrouble trouble, Exception? cause = null) : Exception(message, cause)
{
    private const int Busy = 5;
    private const int Corrupt = 11;
    private const int Full = 13;
    private const int Constraint = 19;
    private const int NoDatabase = 26;

    public string File => file;

    public StorageTrouble Trouble => trouble;

    public bool IsDamage => trouble == StorageTrouble.Damage;

    /// <summary>It is about a single player; all others can go on.</summary>
    public bool IsPartial { get; private init; }

    public static StorageFault Damage(string file, string what, Exception? cause = null) =>
        new($"{file} is damaged: {what}", file, StorageTrouble.Damage, cause);

    public static StorageFault CutRecord(string file, long player, Exception? cause = null) =>
        new($"{file} is damaged: the record of player {player} cannot be read.", file, StorageTrouble.Damage, cause) { IsPartial = true };

    public static StorageFault Newer(string file, string sign) => new($"{file} comes from a newer version of the game: {sign}.", file, StorageTrouble.Newer);

    /// <summary>The fault behind an error of the database; an error in our own commands stays what it is.</summary>
    public static Exception Behind(SqliteException error, string file) => error.SqliteErrorCode switch
    {
        Full => new StorageFault($"There is no room left on the disk for {file}.", file, StorageTrouble.NoRoom, error),
        Corrupt or NoDatabase => Damage(file, error.Message, error),
        Busy => new StorageFault($"{file} is in use by another server.", file, StorageTrouble.InUse, error),
        1 or Constraint => error,
        _ => new StorageFault($"{file} cannot be used: {error.Message}", file, StorageTrouble.NoAccess, error),
    };
}
