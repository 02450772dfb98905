using Velmor.Rules.World;

namespace Velmor.Rules.Village;

/// <summary>What a player may be called.</summary>
public static class PlayerNames
{
    public const int Shortest = 3;
    public const int Longest = 19;

    private const string Guest = "Guest";

    /// <summary>Letters of the game itself bear these, in whatever language. The neighbours' names are in the texts, too.</summary>
    private static readonly HashSet<string> s_signatures =
    [
        .. ((string[])
        [
            "Velmor", "General Green", "General Zeleni", "Harbour office", "Lučki ured", "Lučka kancelarija",
            "Teta Rajčica", "Tetka Paradajz", "Kapetan Jučerašnji", "Profesor Šlag", "Nana Oraščić",
            .. Neighbours.All.Select(static neighbour => neighbour.Name),
        ]).Select(LettersOf),
    ];

    /// <summary>Stand behind the name of somebody whom the computer plays.</summary>
    private static readonly string[] s_computers = ["(computer)", "(računalo)", "(računar)"];

    /// <summary>The name that is given at the first sign-in, until the player chooses one.</summary>
    public static string OfGuest(long player) => $"{Guest}{player}";

    public static bool Fits(string name) => name.Length is >= Shortest and <= Longest;

    /// <summary>It shows, as it reads, and belongs neither to the game nor to another guest.</summary>
    public static bool IsFreeFor(int player, string name)
    {
        string letters = LettersOf(name);
        return name.All(PlainText.Fits) && name.Any(PlainText.Shows)
            && !s_signatures.Contains(letters)
            && !s_computers.Any(computer => name.TrimEnd().EndsWith(computer, StringComparison.OrdinalIgnoreCase))
            && (name == OfGuest(player) || !IsGuest(letters));
    }

    private static bool IsGuest(string letters) =>
        letters.Length > Guest.Length && letters.StartsWith(Guest, StringComparison.OrdinalIgnoreCase) && letters[Guest.Length..].All(char.IsAsciiDigit);

    /// <summary>Without what makes two names look different that read the same.</summary>
    private static string LettersOf(string name) => string.Concat(name.Where(char.IsLetterOrDigit)).ToUpperInvariant();
}
