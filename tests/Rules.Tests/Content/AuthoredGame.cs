namespace Velmor.Rules.Tests.Content;

/// <summary>The content folder of the repository that the tests were built from.</summary>
internal static class AuthoredGame
{
    public static string Folder { get; } = Find();

    private static string Find()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            string content = Path.Combine(folder.FullName, "content");
            if (Directory.Exists(Path.Combine(content, "definitions")))
                return content;
        }
        throw new DirectoryNotFoundException("There is no content folder above the tests.");
    }
}
