namespace Velmor.Rules.Records;

/// <summary>What the report room is told when a fight against the computer begins, or later by whoever had no connection then.</summary>
public sealed record BeginFightData
{
    /// <summary>Names this fight in what is told of its end.</summary>
    public required string key { get; init; }

    /// <summary>As in <see cref="InsertFightData"/>.</summary>
    public required int id { get; init; }

    /// <summary>Seconds since it began.</summary>
    public int ago { get; init; }
    public required int user_id { get; init; }

    /// <summary>The session token; in no log.</summary>
    public string? token { get; init; }
}
