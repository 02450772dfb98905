namespace Zurazar;

/// <summary>A unit or spell of a deck with its level.</summary>
public sealed class DeckDataUnit
{
    public int id { get; set; }
    public int level { get; set; }
}
