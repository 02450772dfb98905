namespace Velmor.Rules.Definitions;

/// <summary>A tech id with a level, required or granted.</summary>
public sealed class Tech
{
    public int id { get; set; }
    public string name { get; set; } = "";
    public int level { get; set; }
}
