/*
 * Reads the C# sources under src and tests from disk and fails with a list of all lines that are
 * longer than the limit.
 */
using System.Runtime.CompilerServices;

namespace Velmor.Game.Tests;

/// <summary>Nobody scrolls sideways to read the code.</summary>
public sealed class LineLengthTests
{
    private const int Longest = 160;

    [Fact]
    public void Lines_fit_on_a_screen()
    {
        string root = Path.GetFullPath(Path.Combine(Here(), "../.."));
        // Generated files and build folders are left out, since nobody edits them by hand.
        // Splitting at both slashes works on any system.
        string[] sources = [.. new[] { "src", "tests" }
            .SelectMany(folder => Directory.EnumerateFiles(Path.Combine(root, folder), "*.cs", SearchOption.AllDirectories))
            .Where(file => !file.EndsWith(".g.cs", StringComparison.Ordinal) && !file.Split('/', '\\').Any(part => part is "obj" or "bin"))];
        Assert.NotEmpty(sources);
        string[] wrong = [.. sources.SelectMany(file => File.ReadLines(file).Index()
            .Where(line => line.Item.Length > Longest)
            .Select(line => $"{Path.GetRelativePath(root, file)}({line.Index + 1}) has {line.Item.Length} characters"))];
        Assert.True(wrong.Length == 0, string.Join("\n", wrong));
    }

    /// <summary>
    /// The compiler fills in this source file's path, so the test finds the sources only where they
    /// were built.
    /// </summary>
    private static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;
}
