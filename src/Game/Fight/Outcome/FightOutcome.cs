using Velmor.Rules.Fight;
using Velmor.Rules.Records;

namespace Velmor.Fight;

/// <summary>A decided fight and what it brings. It is kept until all of that has reached the server.</summary>
public sealed record FightOutcome
{
    /// <summary>Names the fight in everything that the server is told of it, so that nothing happens twice.</summary>
    public required string Id { get; init; }
    public required int Player { get; init; }
    public required int Fight { get; init; }

    /// <summary>When it began, in seconds as <see cref="Zurazar.GameTime"/> counts them.</summary>
    public int Began { get; init; }

    /// <summary>The server knows that it has begun.</summary>
    public bool IsAnnounced { get; init; }
    public FightTypeEnum Type { get; init; }

    /// <summary>It followed the other rules, and opens no land.</summary>
    public bool IsInLanes { get; init; }
    public FightResult Result { get; init; }

    /// <summary>The progress to keep: stars underground, else 1 for a win.</summary>
    public int Amount { get; init; }
    public bool HasSurrendered { get; init; }

    /// <summary>The player surrendered before either gate was hit: nothing is earned.</summary>
    public bool HasFled { get; init; }

    /// <summary>The spell that the player took along.</summary>
    public int Spell { get; init; } = -1;
    public float Seconds { get; init; }

    /// <summary>What quests know the win by, beside what they know every fight of its kind by.</summary>
    public int[] Tokens { get; init; } = [];
    public BulkStorageData[] Rewards { get; init; } = [];

    /// <summary>What each kind of the player's units did.</summary>
    public BulkUnitStats[] Units { get; init; } = [];

    /// <summary>What the server has counted for it, beside the rewards.</summary>
    public BulkStorageData[] Counted { get; init; } = [];

    /// <summary>The server knows the result.</summary>
    public bool IsAccepted { get; init; }

    /// <summary>How often the server refused it.</summary>
    public int Refusals { get; init; }
}
