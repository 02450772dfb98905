namespace Velmor.Rules.Entities;

/// <summary>Tokens: one for each one-time event or purchase. Those of first pieces are in <see cref="Quests.ProductTokens"/>.</summary>
public static class TokenIds
{
    public const int TokenTraderSamuel = 3301;
    public const int TokenTraderMike = 3302;
    public const int TokenTraderCarlos = 3303;
    public const int TokenFriendlyFight = 3304;
    public const int TokenWorldMap = 3305;
    public const int TokenWorldIsland = 3306;
    public const int TokenDefence = 3307;
    public const int TokenWorldMonster = 3308;
    public const int TokenTradeBuy = 3310;
    public const int TokenWorldShip = 3311;
    public const int TokenBuyShip = 3312;
    public const int TokenEnterName = 3313;
    public const int TokenOpenBaloon = 3315;
    public const int TokenStarterPack = 3316;
    public const int TokenPowerPack = 3317;
    public const int TokenMasterPack = 3318;

    /// <summary>Pays for a turn of the wheel.</summary>
    public const int TokenSpinWheel = 3319;
    public const int TokenOpenWheel = 3320;
    public const int TokenShowUnitInfo = 3321;
    public const int TokenShowSpeedup1 = 3322;
    public const int TokenShowSpeedup2 = 3323;
    public const int TokenShowOrders = 3359;
    public const int TokenShowStarterPack = 3360;
    public const int TokenShowItems = 3361;
    public const int TokenShowItemsShards = 3363;
    public const int TokenShowSupperTroopers = 3364;
    public const int TokenShowItemsSecretShards = 3369;
    public const int TokenShowNotification = 3375;

    /// <summary>A monster of the lava islands. Those of the other islands follow, by strength.</summary>
    public const int TokenBeatMonsterPancake = 3376;
    public const int TokenBeatMonster1 = 3377;
    public const int TokenBeatMonster5 = 3381;

    // The statues by the shore.
    public const int TokenStatue1 = 3384;
    public const int TokenStatue2 = 3385;
    public const int TokenStatue3 = 3386;
    public const int TokenStatue4 = 3387;
    public const int TokenStatue5 = 3388;

    public const int TokenPirateFought = 3398;

    /// <summary>Pirates know the way to the village.</summary>
    public const int TokenShowPirate = 3399;
    public const int TokenIntroduceRaddish = 3400;
    public const int TokenBuildSecondMill = 3401;

    /// <summary>General Green has shown how troops are led.</summary>
    public const int TokenLaneLesson = 3429;
}
