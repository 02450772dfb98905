/*
 * Checks how world maps are drawn, stored and read back, and how the loot of their enemies is
 * drawn and judged. The map tests go through the Draw helper, which feeds MapGenerator a seeded
 * FightRandom, so a failing seed can be drawn again. Rules that must hold on each map are asserted
 * map by map, while limits that chance reaches only now and then are asserted over a whole batch
 * of seeds. The loot test draws an enemy's loot and then hands it to EnemyLoot.LevelOf, so that
 * drawing and judging are held to the same ranges.
 */
using Velmor.Rules.Definitions;
using Velmor.Rules.Fight;
using Velmor.Rules.World;

namespace Velmor.Rules.Tests.World;

public sealed class MapTests
{
    [Theory]
    [InlineData(1, 5, 8, 1, 1)]
    [InlineData(3, 9, 9, 1, 2)]
    [InlineData(4, 12, 10, 2, 3)]
    [InlineData(7, 15, 10, 3, 5)]
    [InlineData(10, 15, 10, 5, 5)]
    public void A_map_grows_with_its_player(int player, int islands, int ships, int islandLevels, int shipLevels)
    {
        MapSave[] maps = [.. Enumerable.Range(0, 60).Select(seed => Draw(player, (ulong)seed))];
        Assert.All(maps, map =>
        {
            Assert.Equal(islands, map.monsters.Count);
            Assert.InRange(map.ships.Count, 1, ships);
            // Ship ids are their places in the list, counted from 0 without gaps.
            Assert.Equal(Enumerable.Range(0, map.ships.Count), map.ships.Select(ship => ship.enemyId));
            // Nothing lies on anything else, nor in the way of ships.
            var still = map.monsters.Select(island => (island.row, island.col)).Concat(map.corals.Select(reef => (reef.row, reef.col))).ToList();
            Assert.Equal(still.Count, still.Distinct().Count());
            // Rows 4 and 8 and columns 2 and 6 are the lanes that islands and corals must leave
            // open.
            Assert.DoesNotContain(still, slot => slot.row is 4 or 8 || slot.col is 2 or 6);
            // Steps are counted along rows and columns, so two islands may touch at a corner (1 +
            // 1 = 2) but not side by side (1 + 0 = 1).
            Assert.All(map.monsters, one =>
                Assert.DoesNotContain(map.monsters, other => other != one && Math.Abs(one.row - other.row) + Math.Abs(one.col - other.col) < 2));
            Assert.All(map.monsters, island => Assert.True(island.row + island.col > 1, "the player's own island lies in that corner"));
            Assert.DoesNotContain(map.monsters, island => island is { row: 12, col: 0 or 1 });
            Assert.Equal(map.ships.Count, map.ships.DistinctBy(ship => (ship.row, ship.col)).Count());
        });
        // One map may hold fewer ships; only the batch shows that the limit is reached and not
        // passed.
        Assert.Equal(ships, maps.Max(map => map.ships.Count));
        // The distinct levels must be exactly 0 up to the limit less one: with 3 expected, a
        // missing 1 fails just as a stray 3 does.
        Assert.Equal(Enumerable.Range(0, islandLevels), maps.SelectMany(map => map.monsters).Select(island => island.enemyLevel).Distinct().Order());
        Assert.Equal(Enumerable.Range(0, shipLevels), maps.SelectMany(map => map.ships).Select(ship => ship.enemyLevel).Distinct().Order());
    }

    [Fact]
    public void Slots_about_the_middle_are_drawn_more_often() => Assert.Equal(708, new MapSlots().Weight);

    [Fact]
    public void A_stored_map_comes_back_as_it_was_whatever_the_player_has_become()
    {
        // Player and seed differ between the two draws, so equal texts mean that the stored map
        // was taken over and not drawn anew. The dead island shows that progress survives too.
        var map = Draw(3, 5);
        map.monsters[2].isDead = true;
        string text = map.Write();
        Assert.Equal(text, Draw(9, 77, MapSave.Read(text)).Write());

        // A stored map without corals keeps its islands and is given new corals.
        map.corals.Clear();
        var mended = Draw(9, 77, map);
        Assert.Equal(map.monsters, mended.monsters);
        Assert.NotEmpty(mended.corals);
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("{\"monsters\": [")]
    [InlineData("[1]")]
    public void A_broken_text_is_no_map(string text) => Assert.Null(MapSave.Read(text));

    /// <summary>
    /// An enemy of level n brings n + 1 times the loot of level 0: islands pay 200 to 299 gold, so
    /// level 4 pays 5 * 200 = 1000 to 5 * 299 = 1495.
    /// </summary>
    [Theory]
    [InlineData(WorldMapEnemyTypeE.MONSTERISLAND, 0, 200, 299, 15, 24)]
    [InlineData(WorldMapEnemyTypeE.MONSTERISLAND, 4, 1000, 1495, 75, 120)]
    [InlineData(WorldMapEnemyTypeE.SHIP, 0, 70, 99, 15, 24)]
    [InlineData(WorldMapEnemyTypeE.SHIP, 4, 350, 495, 75, 120)]
    public void Loot_grows_with_the_enemy(WorldMapEnemyTypeE type, int level, int leastGold, int mostGold, int leastXp, int mostXp)
    {
        var fights = Enumerable.Range(9701, 99).ToDictionary(id => id, id => new Fight_Conf { id = id, units = [new() { id = 6101, level = 2 }] });
        bool isShip = type == WorldMapEnemyTypeE.SHIP;
        for (ulong seed = 0; seed < 300; seed++)
        {
            var enemy = new MapSaveEnemy { type = type, enemyLevel = level };
            EnemyLoot.Draw(enemy, fights, new FightRandom(seed));
            int gold = enemy.enemyLoot!.Single(loot => loot.id == 3001).value, xp = enemy.enemyLoot!.Single(loot => loot.id == 3003).value;
            Assert.InRange(gold, leastGold, mostGold);
            Assert.InRange(xp, leastXp, mostXp);
            // An island of level n picks among twenty fights that lie n + 1 ids apart: level 4
            // takes 9701, 9706 and so on up to 9701 + 19 * 5 = 9796. Ships have fight 2 at either
            // level.
            Assert.Equal(0, isShip ? enemy.fightId - 2 : (enemy.fightId - 9701) % (level + 1));
            Assert.InRange(enemy.fightId, isShip ? 2 : 9701, isShip ? 2 : 9701 + 19 * (level + 1));
            Assert.All(enemy.enemyUnits!, unit => Assert.True(isShip ? unit.value <= level : unit == new MapSaveElement(6101, 2)));

            var fight = isShip ? FightTypeEnum.AttackOnShip : FightTypeEnum.MonsterFight;
            // LevelOf counts from 1 and gives 0 for loot it does not accept. It may name a higher
            // level than the one drawn, because neighbouring ranges overlap: 850 gold fits both
            // 600 to 897 and 800 to 1196.
            Assert.InRange(EnemyLoot.LevelOf(fight, enemy.fightId, 10, enemy.enemyLoot!), level + 1, 5);
            Assert.Equal(level == 0 ? 1 : 0, EnemyLoot.LevelOf(fight, enemy.fightId, 1, enemy.enemyLoot!));
            // Gold and experience must fit the same level. A level 0 island with 1000 gold more
            // has 1200 to 1299, which level 4 could pay, but its experience of 15 to 24 is far
            // below the 75 that level 4 brings at least.
            Assert.Equal(0, EnemyLoot.LevelOf(fight, enemy.fightId, 10, [new(3001, gold + 1000), new(3003, xp)]));
            Assert.Equal(0, EnemyLoot.LevelOf(fight, enemy.fightId, 10, [new(3002, gold), new(3003, xp)]));
        }
    }

    private static MapSave Draw(int player, ulong seed, MapSave? stored = null) =>
        MapGenerator.Create(player, new FightRandom(seed), () => $"Enemy {seed}", stored);
}
