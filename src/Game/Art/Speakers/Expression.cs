namespace Velmor.Art;

/// <summary>What a speaker's face does; shown in turn, they make it talk.</summary>
public enum Expression
{
    Resting,
    Talking,
    Blinking,
}
