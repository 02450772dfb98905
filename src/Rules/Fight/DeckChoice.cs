namespace Velmor.Rules.Fight;

/// <summary>The cards that a side brings.</summary>
/// <param name="Start">The first hand; null takes the first four.</param>
public sealed record DeckChoice(IReadOnlyList<int> Kinds, IReadOnlyList<int> Levels, IReadOnlyList<int>? Start = null);
