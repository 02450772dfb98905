/*
 * Reads the game's source text and checks that the texts, sounds and pictures it names by string
 * exist. Each test gives Check a pattern for the calls to look at and a function that knows what
 * has been made. Check picks the literals out of those calls and lists the missing ones with their
 * file.
 */
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Velmor.Art;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Players;
using Velmor.Rules.Content;

namespace Velmor.Game.Tests;

/// <summary>What the code names by a string and nobody made: a player would read a text's key, and miss a sound or a picture.</summary>
public sealed partial class NamedContentTests
{
    [Fact]
    public void Every_text_that_the_code_names_is_written() =>
        Check("text", AskedTexts(), least: 400, OneOf(LanguageTable.Read(ContentFolder.Path, "eng").Select(static text => text.Key)));

    [Fact]
    public void Every_sound_that_the_code_names_is_written() =>
        Check("sound", AskedSounds(), least: 70, OneOf(new SoundLibrary(ContentFolder.Path).Names));

    /// <summary>
    /// A key with a bracket is filled in at run time and passes unchecked. A number has to be a
    /// model's id, and any other word a known symbol, in upper or lower case.
    /// </summary>
    [Fact]
    public void Every_picture_that_the_code_names_is_made() => Check("picture", AskedPictures(), least: 60, static key =>
        key.Contains('{') || Symbols.Has(key) || (int.TryParse(key, out int id) ? ModelCatalogue.Has(id) : Enum.TryParse<Symbol>(key, true, out _)));

    private static Func<string, bool> OneOf(IEnumerable<string> written)
    {
        string[] all = [.. written];
        return key => all.Any(Pattern(key).IsMatch);
    }

    private static void Check(string kind, Regex asked, int least, Func<string, bool> isMade)
    {
        string source = Path.GetFullPath(Path.Combine(Here(), "../../src/Game"));
        // In PlaySound(kind == "ship" ? "splash" : "step") the word ship is only compared, so it
        // is left out, while splash and step are both looked up.
        var named = Directory.EnumerateFiles(source, "*.cs", SearchOption.AllDirectories)
            .SelectMany(file => asked.Matches(File.ReadAllText(file)).SelectMany(static asked => Literal().Matches(asked.Value)),
                (file, literal) => (File: Path.GetRelativePath(source, file), Key: literal.Groups[2].Value, IsCompared: literal.Groups[1].Success))
            .Where(static named => named is { IsCompared: false, Key.Length: > 0 }).ToArray();
        // If the calls were renamed, the pattern would find nothing and nothing would be missing.
        // The least number keeps the test from passing that way.
        Assert.True(named.Length > least);
        string[] missing = [.. named.Where(named => !isMade(named.Key)).Select(named => $"{named.File}: there is no {kind} {named.Key}")];
        Assert.True(missing.Length == 0, string.Join("\n", missing));
    }

    /// <summary>What is filled in while the game runs may be anything.</summary>
    private static Regex Pattern(string key) => new($"^{Value().Replace(key, ".+")}$");

    /// <summary>With one pair of brackets inside.</summary>
    [GeneratedRegex(@"read_lok\((?:[^()]|\([^()]*\))*\)")]
    private static partial Regex AskedTexts();

    /// <summary>
    /// It ends at the first comma, semicolon, closing bracket or line end, so later arguments are
    /// not taken for names.
    /// </summary>
    [GeneratedRegex(@"(\bPlay(Sound)?\(|\bSound = )[^;,)\n]*")]
    private static partial Regex AskedSounds();

    [GeneratedRegex(@"(\bnew Icon(Button)?\(|\bIcon = )[^;,)\n]*")]
    private static partial Regex AskedPictures();

    /// <summary>Behind the first group, it is what something is compared to.</summary>
    [GeneratedRegex(@"(== |\w: )?""([^""]*)""")]
    private static partial Regex Literal();

    [GeneratedRegex(@"\{[^}]*\}")]
    private static partial Regex Value();

    /// <summary>
    /// The compiler puts in the path of this source file, so the sources must still lie where they
    /// were built.
    /// </summary>
    private static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;
}
