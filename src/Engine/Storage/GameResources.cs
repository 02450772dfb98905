namespace Velmor.Engine;

/// <summary>Files that come with the game, by their path below the content folder.</summary>
public static class GameResources
{
    public static string Folder { get; set; } = Path.Combine(AppContext.BaseDirectory, "content");

    public static string? Text(string path)
    {
        var file = Path.Combine(Folder, path);
        return File.Exists(file) ? File.ReadAllText(file) : null;
    }
}
