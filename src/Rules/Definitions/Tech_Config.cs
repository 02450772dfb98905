namespace Velmor.Rules.Definitions;

/// <summary>A tech. A unit's level is the level of the tech with the unit's id plus 1300.</summary>
public sealed class Tech_Config
{
    public int id { get; set; }
    public string name { get; set; } = "";
    public int max_level { get; set; }
    public List<float> level_time { get; set; } = [];
    public List<Level_price> level_price { get; set; } = [];
    public List<Level_output> level_output { get; set; } = [];
    public List<int> level_price_r { get; set; } = [];
    public List<Level_requirements> level_requirements { get; set; } = [];
}
