namespace Velmor.Island;

/// <summary>Work that has just ended, for notices, sounds and joy.</summary>
/// <param name="Subject">What was made: the building itself, a tech or an item.</param>
public sealed record FinishedWork(Building Building, WorkKind Kind, int Subject);
