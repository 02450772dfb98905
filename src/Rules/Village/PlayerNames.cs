namespace Velmor.Rules.Village;

/// <summary>How long a player's name may be.</summary>
public static class PlayerNames
{
    public const int Shortest = 3;
    public const int Longest = 19;

    public static bool Fits(string name) => name.Length is >= Shortest and <= Longest;
}
