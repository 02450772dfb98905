using System.Text;
using Velmor.Server.Storage;

namespace Velmor.Server.Rest;

/// <summary>A folder with the letters of players: a text each, and the picture beside it.</summary>
internal sealed class Letters(string folder, TimeProvider clock)
{
    // Anybody may write, so the oldest make room.
    private const int Most = 1000;
    private const long MostBytes = 256 << 20;

    public async Task Keep(Letter letter)
    {
        PrivateFile.CreateFolder(folder);
        MakeRoom();
        var now = clock.GetUtcNow();
        string file = Path.Combine(folder, $"{now:yyyy-MM-dd HH.mm.ss.fff} player {letter.Player}");
        await PrivateFile.Write(file + ".txt", FileMode.Create, Encoding.UTF8.GetBytes($"""
            Player {letter.Player}, {letter.Name}
            {letter.Address}
            {letter.Device}
            {now:u}

            {letter.Text}

            """));
        if (letter.Picture is { } picture)
            await PrivateFile.Write(file + ".png", FileMode.Create, picture);
    }

    private void MakeRoom()
    {
        long bytes = 0;
        var files = new DirectoryInfo(folder).GetFiles().OrderByDescending(static file => file.Name, StringComparer.Ordinal);
        foreach (var (place, file) in files.Index())
        {
            bytes += file.Length;
            if (place >= Most - 2 || bytes > MostBytes)
                file.Delete();
        }
    }
}
