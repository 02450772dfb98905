using Velmor.Rules;

namespace Velmor.Players;

/// <summary>The authored game of the repository that this was built from.</summary>
public static class ContentFolder
{
    /// <summary>Has the test framework count a test as skipped.</summary>
    private const string Skip = "$XunitDynamicSkip$";

    private static readonly Lazy<GameContent> s_game = new(Load);

    public static string Path { get; } = Find();

    /// <summary>All of it. While it cannot be read, the test of the content says why, and those that need it stand aside.</summary>
    public static GameContent Game => s_game.Value;

    private static GameContent Load()
    {
        try
        {
            return GameContent.Load(Path);
        }
        catch (InvalidDataException broken)
        {
            throw new InvalidDataException(Skip + "needs the authored game: see ContentTests", broken);
        }
    }

    private static string Find()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            if (File.Exists(System.IO.Path.Combine(folder.FullName, "Velmor.slnx")))
                return System.IO.Path.Combine(folder.FullName, "content");
        }
        throw new DirectoryNotFoundException("Tests and benchmarks run from the repository, where the authored game lies.");
    }
}
