namespace Velmor.Rules.Fight;

/// <summary>A fight cannot be played as it was authored.</summary>
public sealed class FightException(string message) : Exception(message);
