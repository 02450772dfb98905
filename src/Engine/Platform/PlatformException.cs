namespace Velmor.Engine.Platform;

/// <summary>The machine lacks something; the message tells the player what to do about it.</summary>
public sealed class PlatformException(string message) : Exception(message);
