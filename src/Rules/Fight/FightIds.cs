namespace Velmor.Rules.Fight;

/// <summary>What a fight id says about its fight. Ranges include both ends.</summary>
public static class FightIds
{
    public const int Ship = 2;
    public const int Village = 3;
    public const int Pirates = 5;
    public const int FirstGeneral = 9401;
    public const int SecondGeneral = 9402;
    public const int LastGeneral = 9406;
    public const int FirstGuidedFight = 9501;
    public const int MeadowFight = 9502;

    /// <summary>It opens Cauldron Coast, and the way to the first underground.</summary>
    public const int LastOfCoast = 9504;

    /// <summary>It opens Midnight Buffet, and the way to the second underground.</summary>
    public const int LastOfBuffet = 9513;

    /// <summary>Stands for every fight in the arena; none of them is kept by itself.</summary>
    public const int AnyArena = 10000;

    public static readonly (int First, int Last) General = (FirstGeneral, 9499);
    public static readonly (int First, int Last) UnlockIsland = (FirstGuidedFight, 9599);
    public static readonly (int First, int Last) UndergroundOne = (9601, 9699);
    public static readonly (int First, int Last) Monsters = (9701, 9799);
    public static readonly (int First, int Last) UndergroundTwo = (9801, 9899);

    /// <summary>Whoever comes again meets the same opponent.</summary>
    public static bool IsAuthored(int fightId) => fightId >= FirstGeneral && fightId != AnyArena;

    public static bool IsGeneral(int fightId) => IsIn(General, fightId);

    public static bool IsUnderground(int fightId) => IsIn(UndergroundOne, fightId) || IsIn(UndergroundTwo, fightId);

    /// <summary>What a player can have reached in a fight: stars underground, else a win.</summary>
    public static int MostStars(int fightId) => IsUnderground(fightId) ? 3 : 1;

    public static bool IsIn((int First, int Last) range, int fightId) => fightId >= range.First && fightId <= range.Last;

    /// <summary>The fight behind a number of the island, which counts a village as 1 and the pirates as 3.</summary>
    public static int OfIsland(int number) => number switch
    {
        1 => Village,
        3 => Pirates,
        _ => number,
    };

    /// <summary>The island's number for a fight.</summary>
    public static int ToIsland(int fightId) => fightId switch
    {
        Village => 1,
        Pirates => 3,
        _ => fightId,
    };

    /// <summary>The kind of a fight id; null for an id that names no fight.</summary>
    public static FightTypeEnum? TypeOf(int fightId) => fightId switch
    {
        0 => FightTypeEnum.Arena,
        Ship => FightTypeEnum.AttackOnShip,
        Village => FightTypeEnum.AttackOnVillage,
        4 => FightTypeEnum.FriendlyFight,
        Pirates => FightTypeEnum.PirateAttack,
        FirstGuidedFight => FightTypeEnum.TutorialOne,
        _ when IsGeneral(fightId) => FightTypeEnum.Arena,
        _ when IsIn(UnlockIsland, fightId) => FightTypeEnum.UnlockIsland,
        _ when IsIn(UndergroundOne, fightId) => FightTypeEnum.UndergroundOne,
        _ when IsIn(Monsters, fightId) => FightTypeEnum.MonsterFight,
        _ when IsIn(UndergroundTwo, fightId) => FightTypeEnum.UndergroundTwo,
        _ => null,
    };
}
