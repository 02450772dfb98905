namespace Velmor.Rules.Records;

/// <summary>A saved deck; named "Deck_" and its number.</summary>
public sealed class DeckData
{
    public string name { get; set; } = "";
    public Dictionary<int, DeckDataUnits>? units { get; set; }

    /// <summary>0 for none.</summary>
    public int spell { get; set; }
}

public sealed class DeckDataUnits
{
    public int id { get; set; }
    public int level { get; set; }
}
