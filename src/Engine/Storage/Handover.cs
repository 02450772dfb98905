using System.Text;
using Velmor.Storage;

namespace Velmor.Engine.Storage;

/// <summary>A line that a program leaves in the data folder for the game that already runs there.</summary>
public static class Handover
{
    private const string FileName = "handover";
    private const int Longest = 2000;

    /// <returns>False: no game runs with this folder, so the caller may well be the one.</returns>
    public static bool Leave(string? folder, string line)
    {
        folder ??= DataFolder.Default;
        if (!DataFolder.IsInUse(folder))
            return false;
        string file = Path.Combine(folder, FileName), whole = $"{file}-{Environment.ProcessId}";
        // Whoever reads it finds all of it or nothing.
        File.WriteAllText(whole, line, Encoding.UTF8);
        HeldFile.Move(whole, file);
        return true;
    }

    /// <summary>What was left since the last call; null for nothing.</summary>
    public static string? Take()
    {
        if (DataFolder.Path is not { } folder)
            return null;
        var file = new FileInfo(Path.Combine(folder, FileName));
        if (!file.Exists)
            return null;
        try
        {
            string? line = file.Length <= Longest ? File.ReadAllText(file.FullName, Encoding.UTF8) : null;
            file.Delete();
            return line;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"What another program left cannot be read: {error.Message}");
            return null;
        }
    }
}
