using System.Globalization;
using Velmor.Rules.Village;
using Velmor.Server.Domain;

namespace Velmor.Server.Storage;

/// <summary>
/// Takes a player out while no server runs. His number stays: a newcomer who got it would meet friends who never saw him.
/// </summary>
public static class Removal
{
    /// <param name="whom">His number or his name.</param>
    /// <param name="ask">Puts a question to the host and brings his answer; null where nobody is there to answer.</param>
    /// <returns>What has become of him, in words.</returns>
    /// <exception cref="InvalidDataException">It is not sure who is meant, and nobody was removed.</exception>
    /// <exception cref="StorageFault">The players cannot be used, say by a server that runs.</exception>
    public static string Remove(string folder, string whom, Func<string, string?>? ask = null)
    {
        if (!File.Exists(Path.Combine(folder, Database.FileName)))
            throw new InvalidDataException($"There are no players in {Path.GetFullPath(folder)}.");
        using var database = new Database(folder);
        // Somebody may bear another one's number as his name, or a name that only looks like his.
        var meant = database.LoadPublicRecords().FindAll(player => IsNumberOf(player, whom) || PlayerNames.ReadAlike(player.Name, whom));
        if (meant.Count == 0)
            throw new InvalidDataException($"Nobody is called {whom}.");
        if (meant.Count > 1 || !meant.Exists(player => IsNumberOf(player, whom) || player.Name == whom))
        {
            string several = $"{whom} could be:\n{string.Concat(meant.Select(static player => $"{player.Id,9}  {player.Name}\n"))}";
            if (ask is null)
                throw new InvalidDataException($"{several}Nobody was removed. In a terminal, this asks which one it is.");
            string? number = ask($"{several}The number of the one to remove:");
            meant.RemoveAll(player => !IsNumberOf(player, number?.Trim()));
        }
        if (meant is not [var leaver])
            throw new InvalidDataException("That is none of them. Nobody was removed.");
        int friends = 0;
        database.InOneCommit(() => friends = Remove(database, leaver.Id));
        string lists = friends switch { 0 => "", 1 => ", also from the lists of 1 other", _ => $", also from the lists of {friends} others" };
        return $"Player {leaver.Id}, {leaver.Name}, is removed{lists}. The copy forgets him when the server starts.";
    }

    private static bool IsNumberOf(PublicRecord player, string? word) => player.Id.ToString(CultureInfo.InvariantCulture) == word;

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
