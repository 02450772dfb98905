namespace Velmor.Server.Storage;

/// <summary>Makes files and folders that only the server's own user may read: players trust it with their letters.</summary>
internal static class PrivateFile
{
    private const UnixFileMode OfFile = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    public static void CreateFolder(string path)
    {
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(path);
        else
            Directory.CreateDirectory(path, OfFile | UnixFileMode.UserExecute);
    }

    private static FileStream Open(string path, FileMode mode)
    {
        var options = new FileStreamOptions { Mode = mode, Access = FileAccess.Write, Share = FileShare.ReadWrite };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = OfFile;
        return new FileStream(path, options);
    }

    public static async Task Write(string path, FileMode mode, ReadOnlyMemory<byte> content)
    {
        try
        {
            await using var file = Open(path, mode);
            await file.WriteAsync(content);
        }
        catch (IOException) when (mode == FileMode.Create)
        {
            // The disk is full: half a letter helps nobody, and takes the place of a whole one.
            File.Delete(path);
            throw;
        }
    }

    /// <summary>Makes the file of a database, unless there is one, so that it is private; what the database writes beside itself follows it.</summary>
    public static void Prepare(string path)
    {
        // To open and close one that is in use would take its locks away.
        if (!File.Exists(path))
            Open(path, FileMode.OpenOrCreate).Dispose();
    }
}
