namespace Velmor.Rules.Definitions;

/// <summary>A building id with a level: a required minimum, or the level on a slot.</summary>
public sealed class Buildings
{
    public int id { get; set; }
    public string name { get; set; } = "";
    public int level { get; set; }
}
