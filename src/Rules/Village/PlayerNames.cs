using System.Globalization;
using System.Text.RegularExpressions;
using Velmor.Rules.World;

namespace Velmor.Rules.Village;

/// <summary>What a player may be called.</summary>
public static partial class PlayerNames
{
    public const int Shortest = 3;
    public const int Longest = 19;

    /// <summary>The number of the first player of a server.</summary>
    public const int FirstNumber = 1001;

    private const string Guest = "Guest";

    /// <summary>Letters of the game itself bear these, in whatever language. The neighbours' names are in the texts, too.</summary>
    private static readonly HashSet<string> s_signatures =
    [
        .. ((string[])
        [
            "General Green", "General Zeleni", "Harbour office", "Lučki ured", "Lučka kancelarija",
            "Teta Rajčica", "Tetka Paradajz", "Kapetan Jučerašnji", "Profesor Šlag", "Nana Oraščić",
            .. Neighbours.All.Select(static neighbour => neighbour.Name),
        ]).Select(LookAlikes.LettersOf),
    ];

    /// <summary>Stand in brackets behind the name of somebody whom the computer plays.</summary>
    private static readonly HashSet<string> s_computers = [.. ((string[])["computer", "računalo", "računar"]).Select(LookAlikes.LettersOf)];

    /// <summary>Whoever writes under such a name is taken for the game, or for those who run it.</summary>
    private static readonly string[] s_offices = [.. ((string[])["Velmor", "Support", "Podrška", "Moderator"]).Select(LookAlikes.LettersOf)];

    private static readonly HashSet<string> s_hosts = [.. ((string[])["Admin", "Administrator", "Server"]).Select(LookAlikes.LettersOf)];

    private static readonly string s_guest = LookAlikes.LettersOf(Guest);

    /// <summary>The name that is given at the first sign-in, until the player chooses one.</summary>
    public static string OfGuest(long player) => $"{Guest}{player}";

    public static bool Fits(string name) => name.Length is >= Shortest and <= Longest;

    /// <summary>Whether a hurried eye takes one for the other.</summary>
    public static bool ReadAlike(string one, string other) =>
        one == other || (LookAlikes.LettersOf(one) is { Length: > 0 } letters && letters == LookAlikes.LettersOf(other));

    /// <summary>It shows, as it reads, and belongs neither to the game nor to another guest, nor is it anybody's number.</summary>
    public static bool IsFreeFor(int player, string name)
    {
        string letters = LookAlikes.LettersOf(name);
        return PlainText.IsLegible(name)
            && !s_signatures.Contains(letters)
            && !s_hosts.Contains(letters)
            && !Array.Exists(s_offices, office => letters.Contains(office, StringComparison.Ordinal))
            && !IsComputer(name)
            && !IsNumber(name, letters)
            && (name == OfGuest(player) || !IsGuest(letters));
    }

    /// <summary>What somebody is called who has told it himself, by a link or at a table: no server has looked at that.</summary>
    public static string Told(int player, string? name) => name is not null && Fits(name) && IsFreeFor(player, name) ? name : OfGuest(player);

    /// <summary>Whatever the brackets are made of, and whatever follows them.</summary>
    private static bool IsComputer(string name) =>
        string.Concat(name.Select(static letter => char.IsPunctuation(letter) || char.IsSymbol(letter) ? '(' : letter))
            .Split('(').Skip(1).Any(static part => s_computers.Contains(LookAlikes.LettersOf(part)));

    /// <summary>Friends and hosts name players by these, and a hurried eye overlooks blanks and what stands around a number.</summary>
    private static bool IsNumber(string name, string letters)
    {
        string digits = letters.Replace('O', '0').Replace('L', '1');
        return Number().IsMatch(name)
            && int.TryParse(digits, NumberStyles.None, CultureInfo.InvariantCulture, out int number) && number >= FirstNumber && digits[0] != '0';
    }

    /// <summary>
    /// Has a digit, before which an l and O's pass for some, too, but no word as in lol123, nor after it one as in 99Olli; nor signs
    /// within, as in 10/12.
    /// </summary>
    [GeneratedRegex(@"^[^\p{L}\p{N}]*[lI]?[oO]*\p{N}[^\p{P}\p{S}Li]*[^\p{L}\p{N}]*$")]
    private static partial Regex Number();

    /// <summary>An O and an L pass for digits.</summary>
    private static bool IsGuest(string letters) =>
        letters.Length > s_guest.Length && letters.StartsWith(s_guest, StringComparison.Ordinal)
            && letters[s_guest.Length..].All(static letter => char.IsAsciiDigit(letter) || letter is 'O' or 'L');
}
