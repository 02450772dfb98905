namespace Velmor.Rules.Records;

/// <summary>A player drops a card on the field.</summary>
/// <param name="data">Side, unit, hand slot, level. Only the two in the middle count.</param>
public sealed record CardDrop(WireVector pos, WireVector rot, int[] data);
