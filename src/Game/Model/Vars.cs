using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Rules.Definitions;
using Velmor.Rules.Fight;

namespace Velmor.Model;

/// <summary>
/// Settings and well-known values of the whole game: build and version, switches, definitions, texts, the names of
/// stored settings. Whatever changes while the game runs gets its first value in one of the Reset methods.
/// </summary>
public static partial class Vars
{
    static Vars()
    {
        Reset();
        GameLoop.OnReset(Reset);
        Unit_Conf.LevelOfPlayer = UnitController.GetLevelForUnit;
    }

    public const string currentGameVersion = "1.2.65";

    /// <summary>A build text of more than three parts marks a development build.</summary>
    public static string build { get; set; } = "";

    public static bool IsDevelopmentBuild => build.Split('.').Length > 3;

    /// <summary>"A", "B" or "C" once sign-in has chosen the tutorials.</summary>
    public static string gameVariant { get; set; } = "";

    public static string? countryCode { get; set; }

    /// <summary>The region of the relay service.</summary>
    public static string PhotonRegion { get; set; } = "";

    /// <summary>Where an invited friend finds the game.</summary>
    public static string iosstorelink => PageOf(StoreLinkKey);

    /// <summary>A page that was named when the game was published, or another one in the player's settings; empty for none.</summary>
    internal static string PageOf(string key) => StoredSettings.GetText(key, AppContext.GetData(key) as string ?? "");

    /// <summary>The player is in the tutorial: token <see cref="Rules.Entities.TokenIds.TokenPirateFought"/> is missing.</summary>
    public static bool tutorialMode { get; set; }

    /// <summary>Unit definitions come with the game instead of from the server.</summary>
    public static bool useLocalMetaData { get; set; }

    /// <summary>Entering the arena or a friendly fight opens the limit panel instead.</summary>
    public static bool blockArena { get; set; }

    /// <summary>The island lock that needs key 3204 opens the limit panel instead. Off, or Pickle Deep would stay shut for good.</summary>
    public static bool blockIsland { get; set; }

    /// <summary>Extra log lines all over the game.</summary>
    public static bool debugYellowText { get; set; }

    /// <summary>Log lines that tell when the player's state was read and changed.</summary>
    public static bool ShowNetworkDebug { get; set; }

    /// <summary>The ship chosen in the port.</summary>
    public static int ActiveShip { get; set; }

    /// <summary>The kind of the fight being prepared.</summary>
    public static FightTypeEnum actionType
    {
        get => FightLaunch.Current.Type;
        set
        {
            Log.Info($"action was: {actionType}, and now is: {value}");
            FightLaunch.Current.Type = value;
        }
    }

    private static void Reset()
    {
        build = currentGameVersion;
        gameVariant = "NO_VARIANT";
        countryCode = null;
        PhotonRegion = "au";
        tutorialMode = useLocalMetaData = true;
        blockArena = blockIsland = debugYellowText = ShowNetworkDebug = false;
        ActiveShip = 0;
        ResetVersion();
        ResetTexts();
        ResetDefinitions();
        ResetFights();
    }
}
