using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Velmor.Game.Tests;

/// <summary>Keeps the arrows between the client's folders pointing one way.</summary>
public sealed partial class ArrowTests
{
    /// <summary>Each may know itself, its neighbours in the same line and everything above.</summary>
    private static readonly string[][] s_layers =
    [
        ["Model", "Net", "Reports", "Analytics"],
        ["Art"],
        ["Startup"],
        ["Ui"],
        ["Island"],
        ["Quests", "Events", "Market", "Social", "World", "Tutorials"],
        ["Fight"],
        ["Startup/Screens", "LaneFight", "Gallery", "Developer"],
    ];

    [Fact]
    public void Nothing_knows_what_is_built_on_it()
    {
        string root = Path.GetFullPath(Path.Combine(Here(), "../../src/Game"));
        var sources = Directory.EnumerateFiles(root, "*.cs", SearchOption.AllDirectories)
            .Select(file => (Name: Path.GetRelativePath(root, file).Replace('\\', '/'), Lines: File.ReadAllLines(file)))
            .Where(source => source.Name.Contains('/') && !source.Name.StartsWith("obj/") && !source.Name.StartsWith("bin/")).ToList();
        // Types are found by their names, whatever namespace they keep. A name that two folders use tells nothing.
        var homes = sources.SelectMany(source => source.Lines.Select(line => Declared().Match(line)).Where(match => match.Success)
                .Select(match => (Type: match.Groups[1].Value, Layer: LayerOf(source.Name))))
            .GroupBy(type => type.Type).Where(type => type.Select(home => home.Layer).Distinct().Count() == 1)
            .ToDictionary(type => type.Key, type => type.First().Layer);

        var wrong = new List<string>();
        foreach (var (name, lines) in sources)
        {
            int layer = LayerOf(name);
            var members = lines.SelectMany(line => Properties().Matches(line)).Select(match => match.Groups[1].Value).ToHashSet();
            for (int i = 0; i < lines.Length; i++)
            {
                string code = Strings().Replace(lines[i].Split("//")[0], "\"\"");
                wrong.AddRange(Words().Matches(code).Select(word => word.Value)
                    .Where(word => !members.Contains(word) && homes.TryGetValue(word, out int home) && home > layer)
                    .Select(word => $"{name}({i + 1}) knows {word}"));
            }
        }
        Assert.True(wrong.Count == 0, string.Join("\n", wrong));
    }

    private static int LayerOf(string file) =>
        Array.FindLastIndex(s_layers, layer => layer.Any(folder => file.StartsWith(folder + "/"))) is >= 0 and var layer
            ? layer
            : throw new InvalidDataException($"{file}: in which layer is this folder?");

    private static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

    [GeneratedRegex(@"^(?:public|internal)[\w ]* (?:class|struct|record|interface|enum|record struct) (\w+)")]
    private static partial Regex Declared();

    [GeneratedRegex(@"""[^""]*""")]
    private static partial Regex Strings();

    [GeneratedRegex(@"(\w+) \{ get")]
    private static partial Regex Properties();

    // What is called, set or declared is a member of the same name, unless it stands where only a type can.
    [GeneratedRegex(@"(?<=\b(?:new|is|as|not|and|or) |\b(?:nameof|typeof)\()[A-Z]\w+|(?<=\()[A-Z]\w+(?=\)[\w(])|(?<![.\w])[A-Z]\w+\b(?!\s*(=>|=|[,)}(]|;))")]
    private static partial Regex Words();
}
