namespace Velmor.Rules.Definitions;

/// <summary>A tech with a level, as prizes carry it.</summary>
public sealed class techSingle
{
    public int id { get; set; }
    public string name { get; set; } = "";
    public int level { get; set; }
}
