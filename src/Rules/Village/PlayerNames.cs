namespace Velmor.Rules.Village;

/// <summary>What a player may be called.</summary>
public static class PlayerNames
{
    public const int Shortest = 3;
    public const int Longest = 19;

    /// <summary>The name that is given at the first sign-in, until the player chooses one.</summary>
    public static string OfGuest(long player) => $"Guest{player}";

    public static bool Fits(string name) => name.Length is >= Shortest and <= Longest;
}
