/*
 * Adds entries to the developer screen that load the world map or open an IslandControler for an
 * enemy made up on the spot. Each press rolls a new EnemyBOT, so nothing carries over from one
 * panel to the next.
 */
using Velmor.Engine.Scenes;
using Velmor.Fight;
using Velmor.Model;
using Velmor.World;
using Zurazar;

namespace Velmor.Developer;

/// <summary>The world map without a ticket, and enemies who do not live on it.</summary>
internal static class MapTools
{
    private const string Group = "World map";

    public static void Offer()
    {
        DeveloperScreen.Add(Group, "Go there", static () => SceneManager.LoadAsync(WorldMapScene.Name));
        DeveloperScreen.Add(Group, "An invented ship", static () => Open(isMonster: false));
        DeveloperScreen.Add(Group, "An invented monster", static () => Open(isMonster: true));
    }

    /// <param name="isScouted">Shows at once what there is.</param>
    public static void Open(bool isMonster, bool isScouted = false)
    {
        var random = Random.Shared;
        // The upper bound of Next is exclusive: ids run from 33 to 3002, levels from 1 to 4 and
        // units from 6103 to 6114.
        int id = random.Next(33, 3003);
        var enemy = new EnemyBOT
        {
            EnemyID = id,
            scouted = isScouted,
            EnemyName = $"Gas Bunto {id}",
            EnemyLvl = random.Next(1, 5),
            EnemyGold = random.Next(1000, 9000),
            EnemyRubies = random.Next(10, 1000),
            enemyUnits = [.. Enumerable.Range(0, 8).Select(_ => new DeckDataUnit { id = random.Next(6103, 6115) })],
            enemySpells = [new() { id = random.Next(6001, 6009) }],
            Loot = [new(PlayerData.goldID, 400), new(6118, 1), new(6101, 3)],
        };
        // The fight is always the predefined 9701, whatever units were rolled above.
        new IslandControler(enemy, isMonster, static () => FightEntries.PredefinedFight(9701)).Open();
    }
}
