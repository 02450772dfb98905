namespace Velmor.Rules.Entities;

/// <summary>Plots around the town hall. Those with a building's name hold it in every village.</summary>
public static class SlotIds
{
    public const int Headquarters = 5001;
    public const int Bank = 5002;
    public const int MainStorage = 5003;
    public const int Garrison = 5004;
    public const int Barracks = 5005;

    /// <summary>From here on the player chooses what stands where.</summary>
    public const int FirstHomePlot = 5007;
}
