using System.Globalization;
using System.Text.Json;
using Microsoft.Extensions.Time.Testing;
using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;
using Velmor.Fight;
using Velmor.Island;
using Velmor.Model;
using Velmor.Players;
using Velmor.Rules;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Velmor.Rules.World;
using Velmor.Server;
using Velmor.Server.Domain;
using Velmor.Server.Storage;
using Velmor.Startup;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>
/// The data folder of somebody who has played one version of the game, and goes on with this one. Folders here stay as they
/// are for ever: where a test turns red, players would lose what it is about, unless <see cref="FileVersions"/> gets a step.
/// </summary>
public sealed class StoredVillageTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("velmor-stored").FullName;

    public StoredVillageTests()
    {
        _ = ContentFolder.Game;
        GameLoop.Reset();
        string stored = Path.Combine(AppContext.BaseDirectory, "Stored", "1");
        Directory.CreateDirectory(Path.Combine(_folder, "server"));
        foreach (string file in Directory.EnumerateFiles(stored, "*", SearchOption.AllDirectories))
            File.Copy(file, Path.Combine(_folder, Path.GetRelativePath(stored, file)));
    }

    public void Dispose()
    {
        EmbeddedServer.Stop();
        GameLoop.Reset();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void The_player_of_the_first_version_comes_home_to_what_he_left()
    {
        var left = DateTimeOffset.Parse("2027-01-05T21:58:37Z", CultureInfo.InvariantCulture);
        Time.Clock = new FakeTimeProvider(left);
        DataFolder.Open(_folder);
        EmbeddedServer.Start(new GameServerOptions { DataFolder = Path.Combine(_folder, "server"), Clock = Time.Clock });
        GameStart.Prepare();
        SceneManager.Load("LoginNew");
        Assert.True(GameLoop.StepUntil(static () => SceneManager.Current?.Name == "Base" && BuildingsController.BuildingControlerLoadedVillage));

        Assert.Equal((1001, "Marmalade", 7, 76, 2),
            (PlayerData.PlayerID, PlayerData.PlayerName, PlayerData.PlayerLevel, PlayerData.GetValueForID(3002), Vars.language));
        var village = GameJson.Read<Bulk>(Await(HttpClient.Bulk2())).Village.buildings.Values.ToDictionary(static building => building.location);
        Assert.Equal(
            [(1001, 5, "idle"), (1015, 3, "producing"), (1004, 4, "working"), (1007, 4, "upgrading"), (1032, 3, "researching")],
            new[] { 5001, 5005, 5009, 5013, 5014 }.Select(place => (village[place].id, village[place].level, village[place].status)));
    }

    private static string Await(Task<string?> call)
    {
        Assert.True(GameLoop.StepUntil(() => call.IsCompleted));
        return call.Result ?? "";
    }

    [Fact]
    public void Nothing_of_a_stored_player_is_lost_when_he_is_stored_again()
    {
        using var database = new Database(Path.Combine(_folder, "server"));
        foreach (var record in database.LoadPublicRecords())
        {
            byte[] stored = database.LoadPlayer(record.Id)!;
            using JsonDocument before = JsonDocument.Parse(stored), after = JsonDocument.Parse(Seat.Write(Seat.Read<PlayerState>(stored)));
            Assert.Empty(Lost(before.RootElement, after.RootElement, ""));
        }
    }

    [Fact]
    public void Nothing_of_what_the_game_keeps_on_the_device_is_lost()
    {
        const string Map = """
            {"monsters":[],"corals":[{"rnd":2,"row":9,"col":0,"orientation":-1,"size":97}],
            "ships":[{"scouted":true,"playerControlled":false,"isDead":true,"enemyId":1,"fightId":2,"enemyLevel":1,"row":4,"col":8,"sprite":3508,
            "randomShip":1,"offset":0.5,"name":"IndigodeSon","direction":4,"type":0,
            "enemyLoot":[{"id":3001,"value":90}],"enemyUnits":[{"id":6101,"value":2}]}]}
            """;
        Assert.Empty(LostBy<MapSave>(Map));
        var ship = MapSave.Read(Map)!.ships[0];
        Assert.Equal((WorldMapEnemyTypeE.SHIP, MoveDirection.down), (ship.type, ship.direction));

        const string Won = """
            {"Id":"7f","Player":1001,"Fight":9606,"Began":1798349927,"IsAnnounced":true,"Type":6,"Result":0,"Amount":3,"HasSurrendered":false,
            "HasFled":false,"Spell":6005,"Seconds":71.5,"Tokens":[3398],"Rewards":[{"id":3001,"name":"","amount":410}],
            "Units":[{"id":6101,"level":2,"match_won":1,"match_lost":0,"time_alive":9,"times_died":1,"damage_dealt":80,"damage_taken":70,"times_spawned":4}],
            "Counted":[{"id":11134,"name":"","amount":1}],"IsAccepted":true,"Refusals":1}
            """;
        Assert.Empty(LostBy<FightOutcome>(Won));
        var outcome = GameJson.Read<FightOutcome>(Won);
        Assert.Equal((FightTypeEnum.UndergroundOne, FightResult.WON), (outcome.Type, outcome.Result));
    }

    private static IEnumerable<string> LostBy<T>(string stored)
    {
        using JsonDocument before = JsonDocument.Parse(stored), after = JsonDocument.Parse(GameJson.Write(GameJson.Read<T>(stored)));
        return [.. Lost(before.RootElement, after.RootElement, typeof(T).Name)];
    }

    /// <summary>Values that are no longer where they were.</summary>
    private static IEnumerable<string> Lost(JsonElement before, JsonElement after, string path) => before.ValueKind switch
    {
        _ when before.ValueKind != after.ValueKind => [path],
        JsonValueKind.Object => before.EnumerateObject().SelectMany(member => after.TryGetProperty(member.Name, out var same)
            ? Lost(member.Value, same, $"{path}.{member.Name}")
            : [$"{path}.{member.Name}"]),
        JsonValueKind.Array => before.GetArrayLength() != after.GetArrayLength() ? [path]
            : before.EnumerateArray().Zip(after.EnumerateArray()).SelectMany((pair, number) => Lost(pair.First, pair.Second, $"{path}[{number}]")),
        _ => JsonElement.DeepEquals(before, after) ? [] : [path],
    };
}
