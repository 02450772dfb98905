using Velmor.Rules.Definitions;

namespace Velmor.Rules.Records;

/// <summary>A merchant's ship that calls at the harbour.</summary>
public sealed class BulkTradeShip
{
    public TraderType type { get; set; }
    public bool docked { get; set; }

    /// <summary>When it leaves or, while it is away, when it comes.</summary>
    public int time { get; set; }

    /// <summary>What is still open.</summary>
    public NpcTraderT[] requests { get; set; } = [];
}
