namespace Velmor.Rules.Records;

/// <summary>What the report room is told of a fight against the computer.</summary>
public sealed record InsertFightData
{
    /// <summary>The answer to whoever tells of an end before the fight can have one. He may ask again.</summary>
    public const string Early = "early";

    /// <summary>Names the beginning that the player has told of.</summary>
    public string? key { get; init; }

    public required int id { get; init; }

    /// <summary>How far the player got: 0 unless the fight was won.</summary>
    public required int amount { get; init; }
    public required int result { get; init; }
    public required int fightType { get; init; }
    public required int user_id { get; init; }

    /// <summary>The session token; in no log.</summary>
    public string? token { get; init; }
    public bool user_surrendered { get; init; }

    /// <summary>The player gave up before either gate was hit: that pays nothing.</summary>
    public bool user_fled { get; init; }

    /// <summary>It was fought in lanes: there the first guided fight is another one, and pays once.</summary>
    public bool in_lanes { get; init; }

    /// <summary>What each kind of the player's units did in this fight.</summary>
    public BulkUnitStats[] units { get; init; } = [];

    /// <summary>What the beaten enemy carried.</summary>
    public BulkStorageData[] rewards { get; init; } = [];
    public string? game_version { get; init; }
}
