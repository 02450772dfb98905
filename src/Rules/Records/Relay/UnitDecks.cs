namespace Velmor.Rules.Records;

/// <summary>The hands of both sides.</summary>
public sealed class UnitDecks
{
    public int player_00_id { get; set; }
    public int[] units_00_id { get; set; } = new int[4];
    public int player_00_nextcard_id { get; set; }
    public int player_00_spell_id { get; set; }
    public int player_01_id { get; set; }
    public int[] units_01_id { get; set; } = new int[4];
    public int player_01_nextcard_id { get; set; }
    public int player_01_spell_id { get; set; }

    /// <summary>The side whose hand has changed.</summary>
    public int actionPlayerId { get; set; }

    /// <summary>The last order of that side that was judged.</summary>
    public int order { get; set; }

    /// <summary>What became of it: a <see cref="Fight.CardVerdict"/>.</summary>
    public int verdict { get; set; }
}
