namespace Velmor.Rules.Definitions;

/// <summary>A building that may stand on a slot.</summary>
public sealed class MetaDataSlotsData
{
    public int id { get; set; }
    public string name { get; set; } = "";
}
