namespace Velmor.Rules.Definitions;

/// <summary>The merchants whose ships call at the harbour with requests.</summary>
public enum TraderType
{
    /// <summary>Samuel.</summary>
    food = 0,

    /// <summary>Karlos.</summary>
    army = 1,
}

/// <summary>A request of a merchant: what he asks for, and what he gives.</summary>
public sealed class NpcTraderT
{
    public int id { get; set; }
    public TraderType type { get; set; }
    public Item[] request { get; set; } = [];
    public Item[] reward { get; set; } = [];
}
