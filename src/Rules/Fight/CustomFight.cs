namespace Velmor.Rules.Fight;

/// <summary>A fight made in the fight editor, whose fight id is the number of the arena.</summary>
public sealed record CustomFight
{
    public AiType Type { get; init; }

    /// <summary>An amount from 1 to 998 limits how often a unit of a sequence is played.</summary>
    public IReadOnlyList<(int Kind, int Level, int Amount)> Enemies { get; init; } = [];
    public int EnemySpell { get; init; } = -1;
    public (int Min, int Max)? Reaction { get; init; }
    public float? Duration { get; init; }
    public float? EnemyHp { get; init; }
}
