using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;
using Velmor.Rules.Fight.Duels;

namespace Velmor.Fight;

/// <summary>Shows a fight that the server decides, and says what the player does in it.</summary>
public sealed class DuelMatch(ConnectionLogic line) : Component
{
    private readonly Box _silence = Notice(Vars.read_lok("fight_silence"));

    private Box? _absence;
    private Label? _waits;

    public DuelFight Fight { get; private set; } = null!;

    /// <summary>Before anything that shows the fight.</summary>
    public override int Order => -10;

    protected override void OnStarted()
    {
        var launch = FightLaunch.Current;
        Fight = new(
            new()
            {
                Definitions = new(Vars.MetaUnitsD, Vars.MetaSpellsD, Vars.MetaFightD),
                Arena = Arena.Load(Path.Combine(GameResources.Folder, "arenas"), DuelRules.ArenaName),
                OwnSide = line.OwnSide,
                Player = PlayerData.PlayerID,
                Cards = launch.Cards,
                Spell = launch.Spell,
                EnemyKinds = [.. Garrison.GarrisonAvailableUnitIds.Concat(Garrison.LockedUnitIds)],
                EnergyTime = Vars.IncreaseEnergyTime,
            },
            line.Send);
        FightScene.Show(Fight, line.Opponent ?? new(launch.OpponentName, $"{launch.OpponentAvatar}"));
        Fight.Happened += Tell;
        _waits = new Label(Vars.read_lok("txtWaitingBothPlayersReady"), Theme.Large) { AlignX = Align.Center, AlignY = Align.Center };
        PvpEnvironmentControll.instance!.Screen.Add(_waits);
        PvpEnvironmentControll.instance.Screen.Add(_silence);
        PvpEnvironmentControll.instance.Screen.Add(
            _absence = Notice(string.Format(Vars.read_lok("fight_other_silent"), line.Opponent?.Name ?? launch.OpponentName)));
        Ph_SinglePlayerMainController.MatchData = null;
        line.Follow(Fight, launch.Cards, launch.Spell);
        UnfinishedDuel.Remember(line.cJson, launch);
    }

    protected override void OnFrame()
    {
        Fight.Advance(Time.Delta);
        _silence.Active = line.IsSilent;
        _absence!.Active = line.IsOpponentAway && !line.IsSilent && Fight.Phase != BattlePhase.Over;
        bool isPostponed = line.IsEndLate && Fight.Ending is null;
        if (isPostponed || line.HasMissedEnd)
        {
            // As after a new start of the program: the way home leads back into the fight, or to the news of how it ended.
            ConnectionLogic.Leave();
            if (isPostponed)
                UnfinishedDuel.Postpone();
            SceneManager.Load("LoginNew");
            Enabled = false;
        }
        else if (line.IsCalledOff)
        {
            ConnectionLogic.Leave();
            UnfinishedDuel.Forget();
            if (line.HasSubstitute)
            {
                Ph_SinglePlayerMainController.CreatePvpBot();
            }
            else
            {
                UnfinishedDuel.CallOff(line.cJson);
                SceneManager.Load("LoginNew");
            }
            Enabled = false;
        }
    }

    protected override void OnDestroyed()
    {
        if (ConnectionLogic.Current == line)
            ConnectionLogic.Leave();
    }

    /// <summary>Says why nothing moves.</summary>
    private static Box Notice(string text) => new(BoxLook.Dark)
    {
        AlignX = Align.Center,
        AlignY = Align.Center,
        Padding = (20, 10),
        Active = false,
        Children = { new Row { Gap = 10, Children = { TurningIcon.Create(26), new Label(text, Theme.Bright) } } },
    };

    private void Tell(in FightEvent happened)
    {
        if (happened.Kind == FightEventKind.PhaseChanged)
        {
            _waits?.Destroy();
            _waits = null;
        }
        // Who fought for it sees it fall at once. How the fight ended is told when it is counted.
        if (happened is { Kind: FightEventKind.GateHit, Fraction: <= 0 })
            SceneManager.FindComponent<FightDisplay>()!.ExplodeDoor(happened.Side);
        if (happened.Kind != FightEventKind.Ended)
            return;
        UnfinishedDuel.Forget();
        Homecoming.RememberPoints();
        StoredSettings.Set(Vars.prefOpenPreArena, 1);
        PvpEnvironmentControll.instance!.Gains = line.Gains;
    }
}
