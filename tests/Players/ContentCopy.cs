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

    public string Folder { get; } = Directory.CreateTempSubdirectory("content").FullName;

    public void Dispose() => Directory.Delete(Folder, recursive: true);
}
