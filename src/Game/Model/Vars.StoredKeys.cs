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

    // Whether the day's film for a speed-up was seen, and when the next one comes.
    public const string prefShowSpeedAd = "Show_Ad";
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
    public const string prefOpenPreArena = "Arena_Pre";
    public const string prefGeneralFirst = "First_Under";
    public const string playerSamShown = "playerSamShown";
    public const string playerCarlosShown = "playerCarlosShown";

    /// <summary>The player whose letters this device keeps.</summary>
    public const string MailOwner = "mail_owner";

    /// <summary>The last raids of which the players of this device were told.</summary>
    public const string ToldRaids = "told_raid";

    // Market and ships.

    /// <summary>Text.</summary>
    public const string PlayerListingsOld = "PlayerListingsOld";
    public const string GlobalMarketVisited = "GlobalMarketVisited";

    /// <summary>Text.</summary>
    public const string ShipStatus = "ShipStatus";

    // Daily events.
    public const string DailyProduceKey = "DailyProduceKey";
    public const string DailyFightKey = "DailyFightKey";
    public const string DailyMarketKey = "DailyMarketKey";
    public const string DailyShipKey = "DailyShipKey";
    public const string DailyIslandKey = "DailyIslandKey";
    public const string DailyUndergroundKey = "DailyUndergroundKey";
}
