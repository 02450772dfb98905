using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Velmor.Engine.Sound;
using Velmor.Players;
using Velmor.Rules.Content;

namespace Velmor.Game.Tests;

/// <summary>What the code names by a string and nobody wrote: a player would read a text's key, and miss a sound.</summary>
public sealed partial class NamedContentTests
{
    [Fact]
    public void Every_text_that_the_code_names_is_written() =>
        Check("text", AskedTexts(), least: 400, [.. LanguageTable.Read(ContentFolder.Path, "eng").Select(static text => text.Key)]);

    [Fact]
    public void Every_sound_that_the_code_names_is_written() =>
        Check("sound", AskedSounds(), least: 70, [.. new SoundLibrary(ContentFolder.Path).Names]);

    private static void Check(string kind, Regex asked, int least, string[] written)
    {
        string source = Path.GetFullPath(Path.Combine(Here(), "../../src/Game"));
        var named = Directory.EnumerateFiles(source, "*.cs", SearchOption.AllDirectories)
            .SelectMany(file => asked.Matches(File.ReadAllText(file))
                    .SelectMany(static asked => Literal().Matches(asked.Value)).Where(static literal => !literal.Groups[1].Success),
                (file, key) => (File: Path.GetRelativePath(source, file), Key: key.Groups[2].Value)).ToArray();
        Assert.True(named.Length > least);
        string[] missing = [.. named.Where(named => !written.Any(Pattern(named.Key).IsMatch)).Select(named => $"{named.File}: there is no {kind} {named.Key}")];
        Assert.True(missing.Length == 0, string.Join("\n", missing));
    }

    /// <summary>What is filled in while the game runs may be anything.</summary>
    private static Regex Pattern(string key) => new($"^{Value().Replace(key, ".+")}$");

    /// <summary>With one pair of brackets inside.</summary>
    [GeneratedRegex(@"read_lok\((?:[^()]|\([^()]*\))*\)")]
    private static partial Regex AskedTexts();

    [GeneratedRegex(@"(\bPlay(Sound)?\(|\bSound = )[^;,)\n]*")]
    private static partial Regex AskedSounds();

    /// <summary>Behind the first group, it is what something is compared to.</summary>
    [GeneratedRegex(@"(== |\w: )?""([^""]+)""")]
    private static partial Regex Literal();

    [GeneratedRegex(@"\{[^}]*\}")]
    private static partial Regex Value();

    private static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;
}
