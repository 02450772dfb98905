using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Velmor.Players;
using Velmor.Rules.Content;

namespace Velmor.Game.Tests;

/// <summary>A text that the code names but nobody wrote would be read by a player as its key.</summary>
public sealed partial class TextKeyTests
{
    [Fact]
    public void Every_text_that_the_code_names_is_written()
    {
        string[] texts = [.. LanguageTable.Read(ContentFolder.Path, "eng").Select(static text => text.Key)];
        string source = Path.GetFullPath(Path.Combine(Here(), "../../src/Game"));
        var named = Directory.EnumerateFiles(source, "*.cs", SearchOption.AllDirectories)
            .SelectMany(static file => Asked().Matches(File.ReadAllText(file))
                    .SelectMany(static asked => Literal().Matches(asked.Value)).Where(static literal => !literal.Groups[1].Success),
                (file, key) => (File: Path.GetRelativePath(source, file), Key: key.Groups[2].Value)).ToArray();
        Assert.True(named.Length > 400);
        string[] missing = [.. named.Where(named => !texts.Any(Pattern(named.Key).IsMatch))
            .Select(static named => $"{named.File}: there is no text {named.Key}")];
        Assert.True(missing.Length == 0, string.Join("\n", missing));
    }

    /// <summary>What is filled in while the game runs may be anything.</summary>
    private static Regex Pattern(string key) => new($"^{Value().Replace(key, ".+")}$");

    /// <summary>With one pair of brackets inside.</summary>
    [GeneratedRegex(@"read_lok\((?:[^()]|\([^()]*\))*\)")]
    private static partial Regex Asked();

    /// <summary>Behind the first group, it is what something is compared to.</summary>
    [GeneratedRegex(@"(== |\w: )?""([^""]+)""")]
    private static partial Regex Literal();

    [GeneratedRegex(@"\{[^}]*\}")]
    private static partial Regex Value();

    private static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;
}
