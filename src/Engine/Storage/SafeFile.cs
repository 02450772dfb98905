namespace Velmor.Engine.Storage;

/// <summary>
/// A small file that is either the new one or the old one, whatever happens while it is written. The
/// version before stays beside it, for the day the newest turns out damaged.
/// </summary>
internal sealed class SafeFile(string path)
{
    public string Path => path;

    private string Previous => path + ".old";

    public void Write(ReadOnlySpan<byte> content)
    {
        var fresh = path + ".new";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var file = new FileStream(fresh, options))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        if (File.Exists(path))
            File.Move(path, Previous, overwrite: true);
        File.Move(fresh, path, overwrite: true);
    }

    /// <summary>Gives the newest version that <paramref name="read"/> accepts; null when there is none.</summary>
    public T? Read<T>(Func<byte[], T> read) where T : class
    {
        foreach (var version in new[] { path, Previous })
        {
            if (!File.Exists(version))
                continue;
            try
            {
                return read(File.ReadAllBytes(version));
            }
            catch (Exception e) when (e is not OutOfMemoryException)
            {
                Log.Error($"{version} is damaged: {e.Message}");
                // Out of the way, or the next write would put it where the good version is now.
                File.Move(version, version + ".damaged", overwrite: true);
            }
        }
        return null;
    }
}
