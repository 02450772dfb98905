namespace Velmor.Rules.Fight;

/// <summary>What players take into their fights.</summary>
public static class DeckRules
{
    public const int MostUnits = 8;

    /// <summary>A hand needs this many.</summary>
    public const int FewestUnits = 3;

    /// <summary>A player always has these five; the last one guards the village.</summary>
    public static IReadOnlyList<string> Names { get; } = ["Deck_0", "Deck_1", "Deck_2", "Deck_3", "Defense"];
}
