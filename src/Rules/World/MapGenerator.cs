/*
 * Fills a MapSave from a random source, keeping each of its three lists that a stored map already
 * has. Create first strikes the places that must stay empty from one MapSlots, then draws islands
 * and after them reefs from what remains, so new reefs keep off the islands. Ships use no slots:
 * they start on the lanes, which that pool leaves out. Enemies get level, place and looks here;
 * EnemyLoot.Draw adds fight, units and loot.
 */
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;

namespace Velmor.Rules.World;

/// <summary>Draws world maps: islands and reefs about the middle, ships on lanes between them.</summary>
public static class MapGenerator
{
    /// <summary>Kinds of islands and of reefs.</summary>
    public const int Dishes = 4, Reefs = 3;

    private const int ReefsOnMap = 16;

    /// <param name="name">Names an enemy.</param>
    /// <param name="stored">What it has of islands, reefs or ships stays as it is.</param>
    public static MapSave Create(int playerLevel, FightRandom random, Func<string> name, MapSave? stored = null)
    {
        var slots = new MapSlots();
        var map = new MapSave();
        // Has to come before anything is drawn, since a new pool still holds these corners.
        foreach (var (row, column) in MapSlots.BehindButtons.Append(MapSlots.Home))
            slots.Take(row, column);
        // Kept islands must leave the pool too, or new reefs could land on them.
        foreach (var island in stored?.monsters ?? [])
            slots.Take(island.row, island.col);
        // An empty list counts as missing and is drawn anew. A filled one is handed over as the
        // same object, so both maps share it.
        map.monsters = stored is { monsters.Count: > 0 } ? stored.monsters : DrawIslands(playerLevel, slots, random, name);
        map.corals = stored is { corals.Count: > 0 } ? stored.corals : DrawReefs(slots, random);
        map.ships = stored is { ships.Count: > 0 } ? stored.ships : DrawShips(playerLevel, random, name);
        return map;
    }

    /// <summary>So many levels of an enemy may lie before a player.</summary>
    public static int LevelsOf(WorldMapEnemyTypeE type, int playerLevel) =>
        type == WorldMapEnemyTypeE.SHIP ? (int)Math.Clamp(playerLevel * 0.75f, 1, 5) : Math.Clamp(playerLevel / 2, 1, 5);

    /// <summary>
    /// A player of level 1 gets 5 islands, one of level 3 gets 9, and from level 5 on it is 15.
    /// </summary>
    private static List<MapSaveEnemy> DrawIslands(int playerLevel, MapSlots slots, FightRandom random, Func<string> name)
    {
        var islands = new List<MapSaveEnemy>();
        for (int id = 0; id < Math.Clamp(playerLevel * 3, 5, 15); id++)
        {
            // Home counts as an island here, so that new ones keep their distance from it as well.
            var (row, column) = slots.DrawIsland(random, [MapSlots.Home, .. islands.Select(island => (island.row, island.col))]);
            islands.Add(new()
            {
                type = WorldMapEnemyTypeE.MONSTERISLAND,
                enemyId = id,
                enemyLevel = random.Below(LevelsOf(WorldMapEnemyTypeE.MONSTERISLAND, playerLevel)),
                row = row,
                col = column,
                sprite = random.Below(Dishes),
                name = name(),
            });
        }
        return islands;
    }

    private static List<MapSaveCorals> DrawReefs(MapSlots slots, FightRandom random)
    {
        var reefs = new List<MapSaveCorals>();
        for (int i = 0; i < ReefsOnMap; i++)
        {
            var (row, column) = slots.Draw(random);
            reefs.Add(new() { row = row, col = column, size = 90 + random.Below(21), rnd = random.Below(Reefs), orientation = random.Below(2) == 0 ? 1 : -1 });
        }
        return reefs;
    }

    private static List<MapSaveEnemy> DrawShips(int playerLevel, FightRandom random, Func<string> name)
    {
        // Lanes cross: those places stand in both lists, but only one ship starts there.
        List<(int Row, int Column)> upright = [.. MapSlots.LaneRows.SelectMany(row => Every2nd(MapSlots.Columns).Select(column => (row, column)))];
        // Two lane columns with 7 rows each give 14 starts, the other list has 10; (4, 2) is one
        // that stands in both.
        List<(int Row, int Column)> level = [.. MapSlots.LaneColumns.SelectMany(column => Every2nd(MapSlots.Rows).Select(row => (row, column)))];
        var ships = new List<MapSaveEnemy>();
        // Counts attempts, not ships: a crossing that is already taken uses one up, so fewer may
        // result. Ids come from the length of the list and thus have no gaps.
        for (int attempt = Math.Clamp(playerLevel * 3, 8, 10); attempt > 0; attempt--)
        {
            bool isLevel = random.Below(2) == 1;
            var lanes = isLevel ? level : upright;
            if (lanes.Count == 0)
                continue;
            var (row, column) = lanes[random.Below(lanes.Count)];
            lanes.Remove((row, column));
            if (ships.Exists(other => (other.row, other.col) == (row, column)))
                continue;
            // On a lane column a ship starting at row 4 heads right, at row 6 left; on a lane row
            // it heads up from column 4, down from column 6.
            ships.Add(new()
            {
                type = WorldMapEnemyTypeE.SHIP,
                enemyId = ships.Count,
                enemyLevel = random.Below(LevelsOf(WorldMapEnemyTypeE.SHIP, playerLevel)),
                row = row,
                col = column,
                direction = isLevel ? row < 6 ? MoveDirection.right : MoveDirection.left : column < 6 ? MoveDirection.up : MoveDirection.down,
                sprite = AvatarIds.First + random.Below(AvatarIds.Last - AvatarIds.First + 1),
                randomShip = random.Below(2),
                offset = random.Between(-0.75f, 0.75f),
                name = name(),
            });
        }
        return ships;
    }

    /// <summary>
    /// Even numbers below the end: 9 gives 0, 2, 4, 6, 8.
    /// </summary>
    private static IEnumerable<int> Every2nd(int end) => Enumerable.Range(0, (end + 1) / 2).Select(i => i * 2);
}
