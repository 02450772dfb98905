namespace Velmor.World;

/// <summary>The ways from the world map into other parts of the game.</summary>
/// <param name="PrepareFight">Lets the player choose units for the fight that was launched.</param>
/// <param name="FlyHome">Back to the player's own island.</param>
/// <param name="HasLanded">The picture of the flight is gone.</param>
public sealed record WorldMapWays(Action PrepareFight, Action FlyHome, Func<bool> HasLanded);
