using System.Numerics;
using System.Runtime.InteropServices;
using Velmor.Rules.Fight.Arenas;

namespace Velmor.Rules.Fight;

/// <summary>
/// A fight, played in fixed steps. Commands go in between the steps, <see cref="Happened"/> tells what comes of them,
/// and whoever draws the fight reads its state. The same seed and commands give the same fight.
/// </summary>
public sealed partial class Battle
{
    public const int StepsPerSecond = 50;
    public const float StepTime = 1f / StepsPerSecond;

    private const float CountdownTime = 5;
    private const float EnergyTimeInTutorial = 1.5f;

    private readonly FightSide _left;
    private readonly FightSide _right;
    private readonly List<FightUnit> _units = [];
    private readonly ComputerOpponent? _opponent;
    private readonly Crowd _crowd = new(FightUnit.Room);
    private readonly Spells _spells;
    private double _unplayedTime;

    public Battle(FightDefinitions definitions, Arena arena, FightSetup setup, ulong seed)
    {
        Definitions = definitions;
        Arena = arena;
        Setup = setup;
        Random = new(seed);
        TimeLeft = setup.Duration;
        _spells = new(this);
        _hand = new(this, Viewer);
        _left = NewSide(0, setup.LeftGateHp, setup.LeftEnergy, setup.LeftDeck, arena.LeftDrops, setup.LeftSpell);
        if (setup.RightDeck is null && setup.Opponent is { } plan)
            _opponent = new(this, 1, plan);
        _right = NewSide(1, setup.RightGateHp, setup.RightEnergy, setup.RightDeck ?? _opponent?.Cards, arena.RightDrops, setup.RightSpell);
        Phase = setup.TutorialMode ? BattlePhase.Lesson : setup.WaitsForPlayer ? BattlePhase.Waiting : BattlePhase.Countdown;
    }

    public event FightEventHandler? Happened;

    public FightDefinitions Definitions { get; }
    public Arena Arena { get; }
    public FightSetup Setup { get; }
    public FightRules Rules => Setup.Rules;
    public BattlePhase Phase { get; private set; }
    public int StepCount { get; private set; }

    /// <summary>Seconds of the fight so far, its waits included.</summary>
    public double Now => StepCount / (double)StepsPerSecond;
    public float CountdownLeft { get; private set; } = CountdownTime;

    /// <summary>Seconds until time runs out.</summary>
    public float TimeLeft { get; private set; }

    /// <summary>Seconds that the clock has run.</summary>
    public float TimeElapsed { get; private set; }

    /// <summary>Holds clock and energy; the units go on.</summary>
    public bool IsPaused { get; set; }

    /// <summary>Whether side 0 may play cards. A guided fight grants it at a step of its own.</summary>
    public bool CanPlayCards { get; set; }

    /// <summary>Whether energy grows in a lesson.</summary>
    public bool LessonGivesEnergy { get; set; }

    /// <summary>The units on the field, oldest first.</summary>
    public ReadOnlySpan<FightUnit> Units => CollectionsMarshal.AsSpan(_units);

    /// <summary>How far the moment to draw lies between the last two steps, from 0 to 1.</summary>
    public float Blend => (float)(_unplayedTime * StepsPerSecond);

    internal FightRandom Random { get; }

    public FightSide Side(int side) => side == 0 ? _left : _right;

    public FightUnit? Find(int spawnId)
    {
        foreach (var unit in _units)
        {
            if (unit.SpawnId == spawnId)
                return unit;
        }
        return null;
    }

    public Vector3 GatePosition(int side)
    {
        var at = Arena.Gate(side).At;
        return new(at.X, 0, at.Y);
    }

    /// <summary>The player is there: the countdown starts.</summary>
    public void Begin()
    {
        if (Phase == BattlePhase.Waiting)
            Enter(BattlePhase.Countdown);
    }

    /// <summary>Starts the match without waiting for the countdown, for scripts that count themselves.</summary>
    public void StartMatch()
    {
        if (Phase is not (BattlePhase.Running or BattlePhase.Over))
            Enter(BattlePhase.Running);
    }

    /// <summary>Plays as many steps as fit into the time of a drawn frame.</summary>
    public void Advance(double seconds)
    {
        _unplayedTime += seconds;
        while (_unplayedTime >= StepTime)
        {
            _unplayedTime -= StepTime;
            Step();
        }
    }

    public void Step()
    {
        foreach (var unit in _units)
            unit.RememberPlace();
        if (Phase == BattlePhase.Over)
            return;
        StepCount++;
        RunClock();
        if (Phase == BattlePhase.Running)
            _opponent?.Step();
        FollowZones();

        // New units are added behind the others and may join in at once, so these loops look at the list afresh.
        for (int i = 0; i < _units.Count && Phase != BattlePhase.Over; i++)
            _units[i].Step();
        _crowd.KeepApart(Units);
        LandShots();
        _spells.Step();
        for (int i = 0; i < _units.Count && Phase != BattlePhase.Over; i++)
            _units[i].FinishStep();
        _spells.FinishStep();
        RemoveDead();
    }

    internal bool IsDue(double moment) => Now + 1e-5 >= moment;

    internal void Raise(in FightEvent happened) => Happened?.Invoke(happened);

    private FightSide NewSide(int side, float gateHp, int energy, DeckChoice? cards, DropLines lines, int spell) => new(
        side, gateHp, energy, cards is null ? null : Deck.Create(cards, Random, Setup.TutorialMode, Setup.Report),
        new(side, lines, Arena.Ways), Definitions.Spell(spell));

    private void Enter(BattlePhase phase)
    {
        Phase = phase;
        if (phase == BattlePhase.Running && !Setup.IsGuided)
            CanPlayCards = true;
        Raise(new(FightEventKind.PhaseChanged, Id: (int)phase));
    }

    private void RunClock()
    {
        if (Phase == BattlePhase.Countdown)
        {
            CountdownLeft -= StepTime;
            if (CountdownLeft < StepTime / 2)
                Enter(BattlePhase.Running);
        }
        if (Phase.IsUnderWay())
        {
            _left.SpellCooldown -= StepTime;
            _right.SpellCooldown -= StepTime;
        }
        if (IsPaused || Phase == BattlePhase.Waiting)
            return;
        TimeElapsed += StepTime;
        if (Phase == BattlePhase.Running || Phase == BattlePhase.Lesson && LessonGivesEnergy)
        {
            GatherEnergy(_left, Setup.TutorialMode ? EnergyTimeInTutorial : Setup.EnergyTime);
            GatherEnergy(_right, Setup.EnergyTime);
        }
        if (Phase == BattlePhase.Lesson)
            return;
        TimeLeft -= StepTime;
        if (Phase == BattlePhase.Running && TimeLeft < 0)
            DecideByTime();
    }

    private void GatherEnergy(FightSide side, float time)
    {
        if (side.Energy >= FightSide.MaxEnergy)
            return;
        side.EnergyTimer += StepTime;
        if (side.EnergyTimer < time - StepTime / 2)
            return;
        side.EnergyTimer = 0;
        ChangeEnergy(side, 1);
    }

    private void ChangeEnergy(FightSide side, int points)
    {
        side.Energy += points;
        Raise(new(FightEventKind.EnergyChanged, side.Index, Amount: side.Energy));
    }

    private void FollowZones()
    {
        foreach (var side in (ReadOnlySpan<FightSide>)[_left, _right])
        {
            int before = side.Zones.LastTaken;
            side.Zones.Follow(Units);
            if (side.Zones.LastTaken != before)
                Raise(new(FightEventKind.ZoneChanged, side.Index, Id: side.Zones.LastTaken));
        }
    }

    private void RemoveDead()
    {
        int kept = 0;
        for (int i = 0; i < _units.Count; i++)
        {
            var unit = _units[i];
            if (unit.IsAlive || unit.DiedAtStep == StepCount)
            {
                _units[kept++] = unit;
                continue;
            }
            unit.LeaveField();
            Side(unit.Side).UnitCount--;
            Raise(new(FightEventKind.UnitDied, unit.Side, unit.SpawnId, unit.Kind, Point: unit.Position, Flag: unit.DiedOnAttack));
        }
        _units.RemoveRange(kept, _units.Count - kept);
    }
}
