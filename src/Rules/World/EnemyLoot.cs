using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;

namespace Velmor.Rules.World;

/// <summary>What enemies on the world map carry, and with whom they defend it.</summary>
public static class EnemyLoot
{
    private const int FightsALevel = 20, ShipFight = 2;

    private static readonly (int Least, int Most) s_islandGold = (200, 299), s_shipGold = (70, 99), s_experience = (15, 24);

    /// <summary>The fights that an island of this level, counted from 0, may have.</summary>
    public static IEnumerable<int> FightsOf(int level) => Enumerable.Range(0, FightsALevel).Select(number => FightIds.Monsters.First + number * (level + 1));

    /// <summary>Draws fight, units and loot of an enemy that nobody has scouted.</summary>
    public static void Draw(MapSaveEnemy enemy, IReadOnlyDictionary<int, Fight_Conf> fights, FightRandom random)
    {
        int level = enemy.enemyLevel + 1;
        bool isShip = enemy.type == WorldMapEnemyTypeE.SHIP;
        enemy.fightId = isShip ? ShipFight : FightIds.Monsters.First + random.Below(FightsALevel) * level;
        enemy.enemyUnits = isShip
            ? [.. BotDeck.Draw(enemy.enemyLevel, random).Select(unit => new MapSaveElement(unit, random.Below(level)))]
            : [.. fights[enemy.fightId].units.Select(unit => new MapSaveElement(unit.id, unit.level))];
        enemy.enemyLoot = [new(EntityIds.Gold, Draw(GoldOf(enemy.type))), new(EntityIds.Experience, Draw(s_experience))];
        enemy.scouted = true;

        int Draw((int Least, int Most) range) => (range.Least + random.Below(range.Most - range.Least + 1)) * level;
    }

    /// <summary>
    /// The highest level, from 1, of an enemy that such a player can meet and that may carry this; 0 if there is none. Maps are
    /// drawn on the players' own machines.
    /// </summary>
    public static int LevelOf(FightTypeEnum fight, int fightId, int playerLevel, IReadOnlyCollection<MapSaveElement> loot)
    {
        WorldMapEnemyTypeE? type = fight switch
        {
            FightTypeEnum.AttackOnShip when fightId == ShipFight => WorldMapEnemyTypeE.SHIP,
            FightTypeEnum.MonsterFight when FightIds.IsIn(FightIds.Monsters, fightId) => WorldMapEnemyTypeE.MONSTERISLAND,
            _ => null,
        };
        if (type is not { } enemy || loot.Count != 2)
            return 0;
        int gold = AmountOf(EntityIds.Gold), experience = AmountOf(EntityIds.Experience);
        return Enumerable.Range(1, MapGenerator.LevelsOf(enemy, playerLevel)).LastOrDefault(level =>
            IsDrawn(gold, GoldOf(enemy), level) && IsDrawn(experience, s_experience, level)
            && (enemy == WorldMapEnemyTypeE.SHIP || IsDrawn(fightId - FightIds.Monsters.First, (0, FightsALevel - 1), level)));

        int AmountOf(int id) => loot.FirstOrDefault(element => element.id == id)?.value ?? 0;
    }

    private static (int Least, int Most) GoldOf(WorldMapEnemyTypeE type) => type == WorldMapEnemyTypeE.SHIP ? s_shipGold : s_islandGold;

    private static bool IsDrawn(int amount, (int Least, int Most) range, int level) =>
        amount % level == 0 && amount / level >= range.Least && amount / level <= range.Most;
}
