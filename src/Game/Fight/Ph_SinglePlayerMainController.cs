using System.Collections;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Fight;

/// <summary>
/// Leads into a fight against the computer and out of it. Whoever launches one fills in what it is about and loads the
/// fight's scene; on the island or the world map the outcome is brought home.
/// </summary>
public sealed class Ph_SinglePlayerMainController : Component
{
    private const string Island = "Base", WorldMap = "WorldMap";

    private static int s_fightId;
    private static Ph_SinglePlayerMainController? s_instance;

    static Ph_SinglePlayerMainController()
    {
        Reset();
        GameLoop.OnReset(Reset);
    }

    /// <summary>The only one; it survives all scenes.</summary>
    public static Ph_SinglePlayerMainController Instance
    {
        get
        {
            if (s_instance is null)
            {
                s_instance = new();
                SceneManager.Keep(new Node("Fights") { Components = { s_instance } });
            }
            return s_instance;
        }
    }

    /// <summary>A fight against the computer is set up or played.</summary>
    public static bool SinglePlayerFight { get; set; }

    /// <summary>The fight being set up or played; -1 for none.</summary>
    public static int FightId
    {
        get => s_fightId;
        set => s_fightId = UnlockIsland.lastFightId = value;
    }

    /// <summary>How the last fight ended.</summary>
    public static FightOutcome? MatchData { get; private set; }

    public FightTypeEnum FightType { get; set; } = FightTypeEnum.Arena;

    /// <summary>The player's units in the order of the garrison's slots.</summary>
    public List<int> playerCardIds { get; set; } = [];

    /// <summary>Null takes the player's own levels.</summary>
    public List<int>? PlayerCardLevels { get; set; }

    public int PlayerSpell { get; set; } = -1;

    /// <summary>The opponent of a custom fight.</summary>
    public CustomFight? Custom { get; set; }

    /// <summary>The enemy that the world map or the pirates bring along.</summary>
    public List<(int Kind, int Level)> enemyUnits { get; set; } = [];

    /// <summary>How many units of a kind the pirates have.</summary>
    public Dictionary<int, int> enemyUnitsLimits { get; set; } = [];

    public string RightPlayerNameTxt { get; private set; } = "";

    public int RightAvatarID { get; private set; }

    /// <summary>What a win of this fight brings. Each launch sets its own.</summary>
    public List<GameEntity> FightRewards { get; private set; } = [];

    /// <summary>A tutorial leads the fight: it deals the cards and lets the boss come.</summary>
    public bool IsLed { get; set; }

    /// <summary>Marks a fight against the computer. A custom fight keeps its kind.</summary>
    public void SetupSinglePlayerFight(int fightId)
    {
        SinglePlayerFight = true;
        FightId = fightId;
        if (FightType == FightTypeEnum.CustomFight)
            return;
        if (FightIds.TypeOf(fightId) is null)
            Log.Error($"ILLEGAL FIGHT ID: {fightId}");
        FightType = FightIds.TypeOf(fightId) ?? FightTypeEnum.Arena;
    }

    public void SetTemporaryNameAndId(int avatar, string name) => (RightAvatarID, RightPlayerNameTxt) = (avatar, name);

    public void SetFightRewards(IEnumerable<GameEntity> rewards) => FightRewards = [.. rewards];

    /// <summary>Fights a computer opponent of the player's own strength, at once.</summary>
    public static void CreatePvpBot()
    {
        var fights = Instance;
        fights.FightType = FightTypeEnum.Arena;
        fights.SetFightRewards([]);
        fights.SetupSinglePlayerFight(0);
        fights.ReadGarrisonData();
        SceneManager.LoadAsync(FightScene.Name);
    }

    /// <summary>Takes the selected units and the spell into the fight.</summary>
    public void ReadGarrisonData()
    {
        playerCardIds = [.. Garrison.selectedUnits.Where(unit => unit != 0)];
        PlayerSpell = Garrison.selectedSpells[0] is > 0 and var spell ? spell : -1;
    }

    protected override void OnCreated() => SceneManager.Loaded += SceneLoaded;

    protected override void OnDestroyed() => SceneManager.Loaded -= SceneLoaded;

    private void SceneLoaded(Scene scene, bool isOnTop)
    {
        if (isOnTop)
            return;
        if (scene.Name is Island or WorldMap)
        {
            ResetFightValues();
            if (FightOver.camPosBeforeFight is { } place && CameraMover.CM is { } view && view.Exists())
                view.Goal = place;
            FightOver.camPosBeforeFight = null;
            FightDelivery.BringHome(scene).LogFailure();
        }
        else if (scene.Name == FightScene.Name && SinglePlayerFight && FightId != FightOver.NoFight)
        {
            StartFight(Ph_SinglePlayerMatchController.instance!);
        }
    }

    private void StartFight(Ph_SinglePlayerMatchController match)
    {
        MatchData = null;
        match.Decided += result => StartFightOverFlow(match.Battle!, result);
        try
        {
            match.StartFight(new FightRequest
            {
                FightId = FightId,
                Type = FightType,
                Cards = playerCardIds,
                CardLevels = PlayerCardLevels,
                Custom = Custom,
                SpellId = PlayerSpell,
                PlayerLevel = PlayerData.PlayerLevel,
                HasBeatenPirates = PlayerData.GetValueForID(Vars.TokenPirateFought) > 0,
                EnemyUnits = enemyUnits,
                EnemyLimits = enemyUnitsLimits,
                TutorialMode = IsLed && Vars.tutorialMode,
                TutorialFight = Vars.tutorialFight,
                IsScripted = IsLed,
            });
        }
        catch (FightException error)
        {
            Log.Error(error, $"fight {FightId}");
            SceneManager.Load("LoginNew");
            return;
        }
        if (match.Battle!.Setup.IsGuided && !IsLed)
            Run(PlayAlone(match));
    }

    /// <summary>Without a guide, nothing waits for its steps.</summary>
    private static IEnumerator PlayAlone(Ph_SinglePlayerMatchController match)
    {
        match.Battle!.BossMayCome = match.Battle.EnemyGateMayFall = true;
        match.Battle.SparesWounded = false;
        yield return Wait.Until(() => !match.Exists() || match.matchstarted);
        if (match.Exists())
            match.canDragCards = true;
    }

    private void StartFightOverFlow(Battle battle, FightResult result)
    {
        // It is no fight of the game's own: nothing is won or counted.
        if (FightType == FightTypeEnum.CustomFight)
            return;
        bool isWon = result == FightResult.WON;
        MatchData = new FightOutcome
        {
            Id = Guid.NewGuid().ToString("N"),
            Player = PlayerData.PlayerID,
            Fight = FightId,
            Type = FightType,
            Result = result,
            Amount = !isWon ? 0 : FightIds.IsUnderground(FightId) ? Math.Max(PlayerData.GetValueForID(FightId), battle.Ending!.Stars) : 1,
            HasSurrendered = battle.Ending!.Cause == EndCause.Surrender,
            Spell = PlayerSpell,
            Seconds = battle.TimeElapsed,
            Rewards = isWon ? [.. FightRewards.Select(reward => new BulkStorageData { id = reward.ID, amount = reward.Amount })] : [],
        };
        Homecoming.RememberPoints();
        FightOutcomes.Add(MatchData);
        FightDelivery.Report().LogFailure();
    }

    private void ResetFightValues()
    {
        FightId = PhSelectFight.spFightId = FightOver.NoFight;
        SinglePlayerFight = IsLed = false;
        FightType = FightTypeEnum.Arena;
        Garrison.Clear();
        PlayerSpell = -1;
        PlayerCardLevels = null;
        Custom = null;
        FightRewards = [];
        enemyUnits = [];
        enemyUnitsLimits = [];
    }

    private static void Reset()
    {
        s_instance = null;
        MatchData = null;
        SinglePlayerFight = false;
        FightId = FightOver.NoFight;
    }
}
