namespace Velmor.Rules.Records;

/// <summary>When the pirates lie before the village, in seconds since 1970; -1 when they are not expected.</summary>
public sealed class PirateVisit
{
    public int arrives { get; set; } = -1;
    public int leaves { get; set; } = -1;
}
