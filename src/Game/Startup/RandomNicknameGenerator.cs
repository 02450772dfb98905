/*
 * Builds a nickname from randomly chosen words, where each word after the first is drawn only from
 * those that still fit into maxLen, and ends with digits. Every draw comes from the Random that is
 * passed in, so a seeded one repeats its names.
 */
using System.Globalization;

namespace Velmor.Startup;

/// <summary>Names for computer opponents, such as players give themselves.</summary>
public static partial class RandomNicknameGenerator
{
    public const int maxLen = 11;

    public static string GenerateRandomName() => GenerateRandomName(Random.Shared);

    internal static string GenerateRandomName(Random random)
    {
        return random.Next(5) switch
        {
            0 => Fill(Fit(Fit(Any(s_adjectives), s_nicknames), s_names)),
            1 => Fill(Fit(Fit(Any(s_adjectives), s_names), s_nicknames)),
            2 => Fill(Fit(Fit(Fit(Any(s_adjectives), s_names), s_separators), s_nicknames)),
            3 => Fill(Fit(Fit(Any(s_names), s_separators), s_nicknames)),
            _ => Fit(Any(s_adjectives), s_names) + random.Next(1, 9999).ToString(CultureInfo.InvariantCulture),
        };

        string Any(string[] words) => words[random.Next(words.Length)];

        string Fit(string name, string[] words)
        {
            // After a name of 5 letters, words of up to 6 remain; if none does, the name goes on
            // unchanged.
            string[] fitting = [.. words.Where(word => name.Length + word.Length <= maxLen)];
            return fitting.Length > 0 ? name + Any(fitting) : name;
        }

        string Fill(string name)
        {
            // The upper bound is exclusive, so the digits run from 0 to 8.
            while (name.Length < maxLen)
                name += (char)('0' + random.Next(9));
            return name;
        }
    }
}
