namespace Velmor.Rules.Entities;

/// <summary>Plots that hold the same building in every village.</summary>
public static class SlotIds
{
    public const int Headquarters = 5001;
    public const int Bank = 5002;
    public const int MainStorage = 5003;
    public const int Garrison = 5004;
    public const int Barracks = 5005;
}
