namespace Velmor.Players;

/// <summary>A copy of the authored game that a test may change.</summary>
public sealed class ContentCopy : IDisposable
{
    public ContentCopy()
    {
        foreach (string source in Directory.EnumerateFiles(ContentFolder.Path, "*", SearchOption.AllDirectories))
        {
            string target = Path.Combine(Folder, Path.GetRelativePath(ContentFolder.Path, source));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(source, target);
        }
    }

    /// <summary>Named as players name folders, and browsers what had a blank: whoever takes the path for an address misses it.</summary>
    public string Folder { get; } = Directory.CreateTempSubdirectory("sadržaj%20").FullName;

    public void Dispose() => Directory.Delete(Folder, recursive: true);
}
