using Velmor.Storage;

namespace Velmor.Engine.Storage;

/// <summary>
/// A small file that is either the new one or the old one, whatever happens while it is written. The
/// version before stays beside it, for the day the newest turns out damaged.
/// </summary>
public sealed class SafeFile(string path)
{
    private const string Damaged = ".damaged";

    private string Previous => path + ".old";

    /// <summary>Opens a file for writing that only its user may read.</summary>
    public static FileStream OpenPrivate(string path, FileMode mode)
    {
        var options = new FileStreamOptions { Mode = mode, Access = FileAccess.Write, Share = FileShare.Read };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new FileStream(path, options);
    }

    public void Write(ReadOnlySpan<byte> content)
    {
        var fresh = path + ".new";
        using (var file = HeldFile.Try(() => OpenPrivate(fresh, FileMode.Create)))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        if (File.Exists(path))
            HeldFile.Move(path, Previous);
        HeldFile.Move(fresh, path);
    }

    /// <summary>
    /// Writes a file that nobody can make anew: the same content lies in both places, so that the loss of one is none.
    /// </summary>
    public void WriteTwice(ReadOnlySpan<byte> content)
    {
        Write(content);
        Write(content);
    }

    /// <summary>Both versions are there.</summary>
    public bool HasCopy => File.Exists(path) && File.Exists(Previous);

    /// <summary>Whatever lies in both places, the newest first.</summary>
    public IEnumerable<byte[]> Versions => new[] { path, Previous }.Where(File.Exists).Select(ReadAll);

    /// <summary>A version that could not be read was put aside.</summary>
    public bool WasDamaged => File.Exists(path + Damaged) || File.Exists(Previous + Damaged);

    /// <summary>Gives the newest version that <paramref name="read"/> accepts; null when there is none.</summary>
    /// <exception cref="UnauthorizedAccessException">It belongs to somebody else, so it may well be sound.</exception>
    public T? Read<T>(Func<byte[], T> read) where T : class
    {
        foreach (var version in new[] { path, Previous })
        {
            if (!File.Exists(version))
                continue;
            try
            {
                return read(ReadAll(version));
            }
            catch (Exception e) when (e is not (OutOfMemoryException or UnauthorizedAccessException))
            {
                Log.Error($"{version} is damaged: {e.Message}");
                // Out of the way, or the next write would put it where the good version is now.
                HeldFile.Move(version, version + Damaged);
            }
        }
        return null;
    }

    private static byte[] ReadAll(string file) => HeldFile.Try(() => File.ReadAllBytes(file));
}
