namespace Velmor.Rules.Records;

/// <summary>Rooms of the relay that are always there.</summary>
public static class RelayRooms
{
    /// <summary>Players who look for an opponent meet here. Everybody plays in one league.</summary>
    public const string Arena = "silver";
}
