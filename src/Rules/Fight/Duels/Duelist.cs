namespace Velmor.Rules.Fight.Duels;

/// <summary>What a player brings into a fight with another one.</summary>
/// <param name="Spell">-1 for none.</param>
public sealed record Duelist(int Player, IReadOnlyList<int> Cards, int Spell);
