using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Fight;

/// <summary>
/// Leads into a fight against the computer and out of it. Whoever launches one fills in the <see cref="FightLaunch"/> and
/// loads the fight's scene; on the island or the world map the outcome is brought home.
/// </summary>
public sealed class Ph_SinglePlayerMainController : Component
{
    private const string Island = "Base", WorldMap = "WorldMap";

    private static Ph_SinglePlayerMainController? s_instance;

    private bool _wasTurnedBack;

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
    public static bool SinglePlayerFight { get => Launch.IsLocal; set => Launch.IsLocal = value; }

    /// <summary>The fight being set up or played; -1 for none.</summary>
    public static int FightId { get => Launch.FightId; set => Launch.FightId = value; }

    /// <summary>How the last fight ended.</summary>
    public static FightOutcome? MatchData { get; internal set; }

    public FightTypeEnum FightType { get => Launch.Type; set => Launch.Type = value; }

    /// <summary>The player's units in the order of the garrison's slots.</summary>
    public List<int> playerCardIds { get => Launch.Cards; set => Launch.Cards = value; }

    /// <summary>What a win of this fight brings.</summary>
    public List<GameEntity> FightRewards => Launch.Rewards;

    private static FightLaunch Launch => FightLaunch.Current;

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

    public void SetFightRewards(IEnumerable<GameEntity> rewards) => Launch.Rewards = [.. rewards];

    /// <summary>Fights a computer opponent of the player's own strength, at once.</summary>
    public static void CreatePvpBot()
    {
        var fights = Instance;
        fights.SetupSinglePlayerFight(0);
        fights.ReadGarrisonData();
        SceneManager.LoadAsync(FightScene.Name);
    }

    /// <summary>Takes the selected units and the spell into the fight.</summary>
    public void ReadGarrisonData()
    {
        playerCardIds = [.. Garrison.selectedUnits.Where(unit => unit != 0)];
        Launch.Spell = Garrison.selectedSpells[0] is > 0 and var spell ? spell : -1;
    }

    protected override void OnCreated() => SceneManager.Loaded += SceneLoaded;

    protected override void OnDestroyed() => SceneManager.Loaded -= SceneLoaded;

    private void SceneLoaded(Scene scene, bool isOnTop)
    {
        if (isOnTop)
            return;
        // Whatever has led elsewhere meanwhile: nobody waits there for a fight.
        if (scene.Name != FightScene.Name)
            _wasTurnedBack |= PreFightCanvas.GiveUp();
        if (scene.Name is Island or WorldMap)
        {
            if (Launch.ViewBefore is { } place && CameraMover.CM is { } view)
                view.Goal = place;
            FightLaunch.Clear();
            Garrison.Clear();
            FightDelivery.BringHome(scene).LogFailure();
            if (_wasTurnedBack)
                InvokeLater("Turned back", static () => Notices.Show(Vars.read_lok("fight_not_begun"), "Swords"), 1.5);
            _wasTurnedBack = false;
        }
        else if (scene.Name == FightScene.Name && ConnectionLogic.Current is null)
        {
            BeginOrTurnBack();
        }
    }

    /// <summary>Whatever keeps a fight from beginning, the player is not left before an empty field.</summary>
    private void BeginOrTurnBack()
    {
        try
        {
            if (!SinglePlayerFight || FightId == FightOver.NoFight)
                throw new InvalidOperationException("no fight is chosen any more");
            StartFight(Ph_SinglePlayerMatchController.instance!);
        }
        catch (Exception error)
        {
            Log.Error(error, $"fight {FightId}");
            _wasTurnedBack = true;
            SceneManager.Load("LoginNew");
        }
    }

    private void StartFight(Ph_SinglePlayerMatchController match)
    {
        MatchData = null;
        match.StartFight(new FightRequest
        {
            FightId = FightId,
            Type = FightType,
            Cards = playerCardIds,
            CardLevels = Launch.CardLevels,
            Custom = Launch.Custom,
            SpellId = Launch.Spell,
            PlayerLevel = PlayerData.PlayerLevel,
            HasBeatenPirates = PlayerData.GetValueForID(TokenIds.TokenPirateFought) > 0,
            EnemyUnits = Launch.EnemyUnits,
            EnemyLimits = Launch.EnemyLimits,
            EnemySpell = Launch.EnemySpell,
            TutorialMode = Launch.IsLed,
            TutorialFight = Vars.tutorialFight,
            IsScripted = Launch.IsLed,
        });
        // Others are no fights of the game's own: nothing is won or counted.
        if (FightType == FightTypeEnum.CustomFight)
            return;
        (Launch.Key, Launch.Began) = (Guid.NewGuid().ToString("N"), GameTime.GetEpochSeconds());
        Launch.Announced = FightDelivery.Announce(Launch.Key, FightId, FightType, Launch.Began);
        match.Decided += result => StartFightOverFlow(match.Battle!, result);
        if (AttackFee.IsDue)
            AttackFee.Use();
    }

    private void StartFightOverFlow(Battle battle, FightResult result)
    {
        IFight fight = battle;
        bool isWon = result == FightResult.WON, hasSurrendered = fight.Ending!.Cause == EndCause.Surrender;
        MatchData = new FightOutcome
        {
            Id = Launch.Key,
            Began = Launch.Began,
            IsAnnounced = Launch.Announced is { IsCompletedSuccessfully: true, Result: true },
            Player = PlayerData.PlayerID,
            Fight = FightId,
            Type = FightType,
            Result = result,
            Amount = !isWon ? 0 : FightIds.IsUnderground(FightId) ? Math.Max(PlayerData.GetValueForID(FightId), fight.Ending.Stars) : 1,
            HasSurrendered = hasSurrendered,
            HasFled = hasSurrendered && fight.IsSurrenderEarly,
            Spell = Launch.Spell,
            Seconds = battle.TimeElapsed,
            Units = [.. fight.Statistics(fight.OwnSide).Select(static kind => kind.ToRecord())],
            Tokens = isWon ? Launch.Tokens : [],
            Rewards = isWon ? [.. FightRewards.Select(reward => new BulkStorageData { id = reward.ID, amount = reward.Amount })] : [],
        };
        if (FightType == FightTypeEnum.Arena)
            StoredSettings.Set(Vars.prefOpenPreArena, 1);
        if (FightIds.IsUnderground(FightId))
            Homecoming.Cellar = FightId;
        Homecoming.RememberPoints();
        if (FightIds.IsAuthored(FightId) && !MatchData.HasFled)
            LostFights.Count(FightId, result);
        FightOutcomes.Add(MatchData);
        if (isWon)
            Launch.Won?.Invoke();
        Launch.Decided?.Invoke(isWon);
        PvpEnvironmentControll.instance!.Gains = FightDelivery.ReportGains(MatchData);
    }

    private static void Reset()
    {
        s_instance = null;
        MatchData = null;
    }
}
