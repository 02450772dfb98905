namespace Velmor.Model;

/// <summary>Names of stored settings. Without another word the value is a number, 0 while there is none.</summary>
public static partial class Vars
{
    /// <summary>Text: where the game is to be had.</summary>
    public const string StoreLinkKey = "store_link";

    // Notifications: 0 never, 1 once, 2 always.
    public const string prefBuildNotif = "Build_Notif";
    public const string prefProduceNotif = "Produce_Notif";
    public const string prefUnitNotif = "Unit_Notif";
    public const string prefUpgradeNotif = "Upgrade_Notif";
    public const string prefResearchNotif = "Research_Notif";
    public const string prefTraderNotif = "Trader_Notif";

    // The adverts of shop and speed-ups share one pause.
    public const string prefShowAd = "Show_Ad";
    public const string prefShowAdG = "Show_Ad";
    public const string prefShowSpeedAd = "Show_Ad";
    public const string prefAdTimer = "Ad_Timer";
    public const string prefAdTimerG = "Ad_Timer";
    public const string prefSpeedAdTimer = "Ad_Timer";

    // 1 on, 0 off; on while nothing is stored.
    public const string prefValueMusic = "Music_Value";
    public const string prefSoundFX = "SoundFX_Value";
    public const string prefAvatarimg = "Avatar_img";

    // First times and things done once: 0 not yet, 1 done.
    public const string IWantToResetPref = "IWantToReset";
    public const string prefHasSignedIn = "Signed_In";
    public const string doConnectOtherAccount = "doConnectOtherAccount";
    public const string prefFirstIntro = "First_Intro";
    public const string prefFirstPeer = "First_Peer";
    public const string prefFirstTutorial = "First_Tutorial";
    public const string prefFirstEndTutorial = "First_EndTutorial";
    public const string WonTutorialPref = "WonTutorial";
    public const string prefFirstBase = "First_Base";
    public const string prefFirstRdyBtnF = "First_ReadyBtn_Fight";
    public const string prefFirstExitFBtn = "First_ExitBtn_Fight";
    public const string prefFirstReturnToBase = "First_ReturnToBase";
    public const string prefFirstCloseOrderRewards = "First_CloseOrderRewards";
    public const string prefFirstDailyReward = "First_Daily";
    public const string prefFingerReward = "First_Finger";
    public const string prefOpenPreArena = "Arena_Pre";
    public const string prefGeneralFirst = "First_Under";
    public const string playerCarlosShown = "playerCarlosShown";
    public const string playerSamShown = "playerSamShown";
    public const string prefUnderChestOne = "First_Chest_1";
    public const string prefUnderChestTwo = "Second_Chest_1";
    public const string prefUnderChestThree = "Third_Chest_1";
    public const string prefBreadChestOne = "First_Chest_2";
    public const string prefBreadChestTwo = "Second_Chest_2";
    public const string prefBreadChestThree = "Third_Chest_2";

    // Traders, market and ships.
    public const string prefCarlosIndex = "Carlos_Index";
    public const string prefSamIndex = "Sam_Index";

    /// <summary>Text; "err" while there is none.</summary>
    public const string TraderMikeItems = "TraderMikeItems";

    /// <summary>Text.</summary>
    public const string PlayerListingsOld = "PlayerListingsOld";
    public const string SawSoldItemsBool = "PlayerSawSoldItems";
    public const string GlobalMarketVisited = "GlobalMarketVisited";

    /// <summary>Text.</summary>
    public const string ShipStatus = "ShipStatus";

    // Rewards and daily events.
    public const string LastResetTime = "LastTimestamp";
    public const string DailyProduceKey = "DailyProduceKey";
    public const string DailyFightKey = "DailyFightKey";
    public const string DailyMarketKey = "DailyMarketKey";
    public const string DailyShipKey = "DailyShipKey";
    public const string DailyIslandKey = "DailyIslandKey";
    public const string DailyUndergroundKey = "DailyUndergroundKey";
}
