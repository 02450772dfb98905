namespace Velmor.Rules.Village;

/// <summary>What a player may be called.</summary>
public static class PlayerNames
{
    public const int Shortest = 3;
    public const int Longest = 19;

    /// <summary>Whether the name was given at the first sign-in and never chosen.</summary>
    public static bool IsGuest(string name) => name.StartsWith("Guest", StringComparison.Ordinal);

    public static bool Fits(string name) => name.Length is >= Shortest and <= Longest;
}
