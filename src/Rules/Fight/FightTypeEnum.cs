namespace Velmor.Rules.Fight;

/// <summary>The kinds of fights. The values travel in result records, the names choose arenas.</summary>
public enum FightTypeEnum
{
    Arena = 0,
    AttackOnVillage = 1,
    AttackOnShip = 2,
    PirateAttack = 3,
    UnlockIsland = 4,
    MonsterFight = 5,
    UndergroundOne = 6,
    UndergroundTwo = 7,
    MonsterLava = 8,
    FriendlyFight = 9,
    TutorialOne = 10,
    CustomFight = 99,
}
