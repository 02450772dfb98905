using System.Text;
using Velmor.Server.Storage;

namespace Velmor.Server.Rest;

/// <summary>
/// A folder with the letters of players: a text each, and the picture beside it. Anybody may write, so a full one takes none
/// until somebody has cleared it out: whatever made room by itself would throw away what nobody has read.
/// </summary>
internal sealed class Letters(string folder, TimeProvider clock)
{
    private const string Text = ".txt";
    private const int Most = 1000;
    private const long MostBytes = 256 << 20;

    /// <returns>False: it is full.</returns>
    public async Task<bool> Keep(Letter letter)
    {
        PrivateFile.CreateFolder(folder);
        var kept = new DirectoryInfo(folder).GetFiles();
        if (kept.Count(static file => file.Extension == Text) >= Most)
            return false;
        var now = clock.GetUtcNow();
        // Two of the same moment are two.
        while (File.Exists(PlaceOf(letter, now) + Text))
            now += TimeSpan.FromMilliseconds(1);
        string file = PlaceOf(letter, now);
        string sender = letter.Sender is { } player ? $"Player {player.Id}, {player.Name}" : $"Not signed in: {letter.Name}";
        await PrivateFile.Write(file + Text, FileMode.Create, Encoding.UTF8.GetBytes($"""
            {sender}
            {letter.Address}
            {letter.Device}
            {now:u}

            {letter.Text}

            """));
        // Pictures have less room than words.
        if (letter.Picture is { } picture && kept.Sum(static file => file.Length) < MostBytes)
            await PrivateFile.Write(file + ".png", FileMode.Create, picture);
        return true;
    }

    private string PlaceOf(Letter letter, DateTimeOffset time) =>
        Path.Combine(folder, $"{time:yyyy-MM-dd HH.mm.ss.fff} {(letter.Sender is { } player ? $"player {player.Id}" : "unknown")}");
}
