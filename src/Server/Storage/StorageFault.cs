using Microsoft.Data.Sqlite;

namespace Velmor.Server.Storage;

/// <summary>The players' file cannot be read or written. The message names it and says why, for whoever can do something about it.</summary>
/// <param name="isDamage">What the file holds is broken, so that only a copy helps.</param>
public sealed class StorageFault(string message, bool isDamage, Exception? cause = null) : Exception(message, cause)
{
    private const int Busy = 5;
    private const int Corrupt = 11;
    private const int Full = 13;
    private const int Constraint = 19;
    private const int NoDatabase = 26;

    public bool IsDamage => isDamage;

    /// <summary>It is about a single player; all others can go on.</summary>
    public bool IsPartial { get; private init; }

    public static StorageFault Damage(string file, string what, Exception? cause = null) => new($"{file} is damaged: {what}", isDamage: true, cause);

    public static StorageFault CutRecord(string file, long player, Exception? cause = null) =>
        new($"{file} is damaged: the record of player {player} cannot be read.", isDamage: true, cause) { IsPartial = true };

    /// <summary>The fault behind an error of the database; an error in our own commands stays what it is.</summary>
    public static Exception Behind(SqliteException error, string file) => error.SqliteErrorCode switch
    {
        Full => new StorageFault($"There is no room left on the disk for {file}.", isDamage: false, error),
        Corrupt or NoDatabase => Damage(file, error.Message, error),
        Busy => new StorageFault($"{file} is in use by another server.", isDamage: false, error),
        1 or Constraint => error,
        _ => new StorageFault($"{file} cannot be used: {error.Message}", isDamage: false, error),
    };
}
