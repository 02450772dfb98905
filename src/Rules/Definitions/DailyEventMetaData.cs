/*
 * Holds a daily event's definition as nested blocks that start out empty, so members left out of a
 * definition read as zero, empty text or empty arrays. ReachCheck counts the ids in each output
 * item's id_list as obtainable.
 */
namespace Velmor.Rules.Definitions;

/// <summary>The recipe from which the server makes a daily event.</summary>
public sealed class DailyEventMetaData
{
    /// <summary>The event's kind: 1 item, 2 market, 3 fight, 4 island, 5 ship, 6 underground.</summary>
    public int id { get; set; }

    /// <summary>The definition's key.</summary>
    public int index { get; set; }
    public string name { get; set; } = "";
    public DailyEventMetaSectionArraysData output { get; set; } = new();
    public string event_type { get; set; } = "";
    public DailyEventMetaSectionData stop_requirements { get; set; } = new();
}

public sealed class DailyEventMetaSectionArraysData
{
    public DailyEventMetaFormatData xp { get; set; } = new();
    public DailyEventMetaFormatData[] items { get; set; } = [];
    /// <summary>
    /// ContentFile.Authored drops members marked NotAuthored, so a file read with it is refused if
    /// it sets one.
    /// </summary>
    [NotAuthored] public DailyEventMetaFormatData[] counters { get; set; } = [];
}

public sealed class DailyEventMetaSectionData
{
    [NotAuthored] public DailyEventMetaFormatData xp { get; set; } = new();
    public DailyEventMetaFormatData items { get; set; } = new();
    public DailyEventMetaFormatData counters { get; set; } = new();
}

public sealed class DailyEventMetaFormatData
{
    /// <summary>
    /// The @ only lets the C# keyword serve as a name.
    /// </summary>
    public int[] @base { get; set; } = [];
    public float factor { get; set; }
    public int[] id_list { get; set; } = [];
}
