namespace Velmor.Rules.Records;

/// <summary>A unit has come onto the field.</summary>
/// <param name="ready">Seconds until it acts; 0 when it does so already.</param>
/// <param name="order">The number of the player's order that brought it; 0 for none.</param>
/// <param name="turn">In degrees.</param>
public sealed record UnitCreated(int spawnId, int side, int unit, float ready, int order, WireVector place, float turn);
