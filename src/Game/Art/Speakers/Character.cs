namespace Velmor.Art;

/// <summary>The people who talk to the player. Their order is that of their texts.</summary>
public enum Character
{
    Lucy,
    GeneralGreen,
    Samuel,
    Mike,
    Karlos,
}
