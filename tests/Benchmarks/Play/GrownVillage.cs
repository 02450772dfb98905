using System.Security.Cryptography;
using Microsoft.Extensions.Time.Testing;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Server;
using Velmor.Server.Domain;
using Velmor.Server.Storage;
using Velmor.Server.Tests.FirstDay;

namespace Velmor.Benchmarks.Play;

/// <summary>The village of somebody who has played up to a town hall, for whoever wants to try out what comes then.</summary>
internal static class GrownVillage
{
    private const int Hour = 3600, MostDays = 90;

    /// <summary>Makes it the player's own on the game's server, and this device its key.</summary>
    /// <returns>When the town hall stood there.</returns>
    public static async Task<DateTimeOffset> Found(string serverFolder, int hall)
    {
        var content = GameContent.Load(Path.Combine(AppContext.BaseDirectory, "content"));
        var player = new SensiblePlayer(content);
        // The island slept until today.
        player.Sleep((int)DateTimeOffset.UtcNow.ToUnixTimeSeconds() - SensiblePlayer.Birth);
        int end = player.Second + MostDays * 24 * Hour;
        player.Play(Hour);
        while (player.Turn.FinishedLevels(BuildingIds.Headquarters) < hall)
        {
            if (player.Second > end)
                throw new ArgumentException($"nobody has town hall {hall} after {MostDays} days");
            player.Sleep(7 * Hour);
            player.Play(Hour / 3, patience: 60);
        }

        var now = DateTimeOffset.FromUnixTimeSeconds(SensiblePlayer.Birth + player.Second);
        string code = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(32));
        await using var journal = new Journal(new Database(serverFolder));
        var players = new Server.Players(journal, content, new FakeTimeProvider(now));
        // Or it would take the number, and so the place, of somebody who lives there already.
        await players.Load();
        var owner = await players.SignIn(Identity.Device, code);
        var state = player.State;
        (state.Id, state.Uuid, state.Name, state.FriendCode, state.VillageId) = (owner.Id, owner.Uuid, owner.Name, owner.FriendCode, owner.Id * 100);
        // What the simulated player was refused may have left an order without a piece.
        foreach (var building in state.Buildings.Values.Where(static building => building is { Status: BuildingStatus.Producing, Jobs.Count: 0 }))
            building.Status = BuildingStatus.Idle;
        await journal.Run(database => database.SavePlayer(Seat.Write(state), new PublicRecord(state.Id, state.Name, state.FriendCode, 0, 0, 0)));
        PlayerData.SaveUserCode(code);
        return now;
    }
}
