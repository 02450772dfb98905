using System.Globalization;
using Velmor.Server.Domain;

namespace Velmor.Server.Storage;

/// <summary>
/// Takes a player out while no server runs. His number stays: a newcomer who got it would meet friends who never saw him.
/// </summary>
public static class Removal
{
    /// <param name="whom">His number or his name.</param>
    /// <returns>What has become of him, in words.</returns>
    /// <exception cref="StorageFault">The players cannot be used, say by a server that runs.</exception>
    public static string Remove(string folder, string whom)
    {
        if (!File.Exists(Path.Combine(folder, Database.FileName)))
            return $"There are no players in {Path.GetFullPath(folder)}.";
        using var database = new Database(folder);
        var players = database.LoadPublicRecords();
        var meant = players.Where(player => player.Id.ToString(CultureInfo.InvariantCulture) == whom).ToList();
        if (meant.Count == 0)
            meant = players.FindAll(player => player.Name == whom);
        if (meant is not [var leaver])
        {
            return meant.Count == 0
                ? $"Nobody is called {whom}."
                : $"Several are called {whom}: {string.Join(", ", meant.Select(static player => player.Id))}. Name one by the number.";
        }
        int friends = 0;
        database.InOneCommit(() => friends = Remove(database, leaver.Id));
        return $"Player {leaver.Id}, {leaver.Name}, is removed, also from the lists of {friends} others. The copy forgets him when the server starts.";
    }

    private static int Remove(Database database, int leaver)
    {
        int touched = 0;
        foreach (int other in database.FindMentions(leaver))
        {
            var state = Seat.Read<PlayerState>(database.LoadPlayer(other)!);
            int letters = state.Letters.RemoveAll(letter => letter.Data.GetValueOrDefault("user_id") == $"{leaver}");
            if (state.Friends.Remove(leaver) | state.Asked.Remove(leaver) | state.Partings.Remove(leaver) | letters > 0)
            {
                database.SavePlayer(Seat.Write(state), PublicRecord.Of(state));
                touched++;
            }
        }
        var nobody = Players.Newcomer(leaver);
        database.SavePlayer(Seat.Write(nobody), PublicRecord.Of(nobody));
        database.LockOut(leaver);
        return touched;
    }
}
