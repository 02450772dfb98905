namespace Velmor.Server.Domain;

/// <summary>
/// The player asked for what the rules forbid. Whoever runs the action puts the player's state back, so an action may
/// refuse at any point. The reason is for the log; the client is only told that it was refused.
/// </summary>
public sealed class Refusal(string reason) : Exception(reason);
