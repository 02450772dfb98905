using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Storage;

/// <summary>
/// Where the player's settings and secrets are kept. Until it is opened they live in memory only, so a
/// test never touches what a player has.
/// </summary>
public static class DataFolder
{
    private const string ClaimName = "in-use";

    private static FileStream? s_claim;

    static DataFolder()
    {
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Close();
        AppDomain.CurrentDomain.UnhandledException += (_, end) =>
        {
            Log.Error($"The program ends by an error. {end.ExceptionObject}");
            StoredSettings.Flush();
        };
        GameLoop.OnReset(Close);
    }

    public static string? Path { get; private set; }

    public static string Default => System.IO.Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Velmor");

    /// <exception cref="PlatformException">The folder cannot be used, or another running game uses it.</exception>
    public static void Open(string? path = null)
    {
        Close();
        path = System.IO.Path.GetFullPath(path ?? Default);
        try
        {
            if (OperatingSystem.IsWindows())
                Directory.CreateDirectory(path);
            else
                Directory.CreateDirectory(path, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw new PlatformException($"The data folder {path} cannot be used: {e.Message} Choose another one with --data FOLDER.");
        }
        try
        {
            // Two games writing the same files would undo each other's changes.
            s_claim = new FileStream(System.IO.Path.Combine(path, ClaimName), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw new PlatformException(IsInUse(path)
                ? $"The game is already running with the data folder {path}. A second one beside it needs a folder of its own: --data FOLDER."
                : $"The data folder {path} cannot be written: {e.Message} Choose another one with --data FOLDER.");
        }
        try
        {
            Log.KeepIn(System.IO.Path.Combine(path, "log.txt"));
            StoredSettings.Open(System.IO.Path.Combine(path, "settings.json"));
            ProtectedStorage.Open(path);
            Path = path;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Close();
            throw new PlatformException($"The data folder {path} cannot be used: {e.Message} "
                + "See that there is room and that this game may write there, or choose another one with --data FOLDER.");
        }
    }

    /// <summary>A game runs with this folder.</summary>
    public static bool IsInUse(string path)
    {
        string claim = System.IO.Path.Combine(path, ClaimName);
        if (!File.Exists(claim))
            return false;
        try
        {
            // Only to read: a folder that cannot be written is not in use for that.
            using var free = new FileStream(claim, FileMode.Open, FileAccess.Read, FileShare.None);
            return false;
        }
        catch (IOException)
        {
            return true;
        }
        catch (UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Writes what is still waiting and goes back to memory only.</summary>
    public static void Close()
    {
        StoredSettings.Close();
        ProtectedStorage.Close();
        Log.KeepIn(null);
        s_claim?.Dispose();
        s_claim = null;
        Path = null;
    }
}
