namespace Velmor.Rules.Fight;

/// <summary>Gates, and how the fight ends.</summary>
public sealed partial class Battle
{
    private const int MostLossesForThreeStars = 6;

    /// <summary>Null while the fight goes on.</summary>
    public FightEnding? Ending { get; private set; }

    public FightResult? Result => Ending?.Result;

    /// <summary>A guided fight lets the enemy gate fall only when its script says so.</summary>
    public bool EnemyGateMayFall { get; set; }

    /// <summary>A guided fight spares wounded units until its script lets them fall.</summary>
    public bool SparesWounded { get; set; } = true;

    /// <summary>A guided fight brings its boss when its script has shown where he comes from.</summary>
    public bool BossMayCome { get; set; }

    /// <summary>
    /// Both gates keep half their hit points: nobody loses a lesson while it still explains, nor do units win it. Its script
    /// may end it at any time.
    /// </summary>
    public bool LessonSparesGates { get; set; }

    /// <summary>Hits a gate. Scripts use it too.</summary>
    public void HitGate(int side, int damage, FightUnit? attacker = null)
    {
        if (Phase == BattlePhase.Over)
            return;
        if (attacker is not null && Side(attacker.Side).StatisticsOf(attacker.Kind) is { } entry)
            entry.DamageDealt += damage;
        var gate = Side(side);
        if (gate.GateHp - damage <= 0 && IsGateProtected(side) || IsGateSpared(side, attacker) && gate.GateHp - damage < gate.GateStartHp / 2)
            return;
        gate.GateHp -= damage;
        Raise(new(FightEventKind.GateHit, side, Amount: damage, Fraction: gate.GateHp / gate.GateStartHp));
        if (gate.GateHp <= 0)
            End(side == 0 ? FightResult.LOST : FightResult.WON, EndCause.GateFell);
    }

    /// <summary>Sets the hit points of a gate, for scripts.</summary>
    public void SetGateHp(int side, float hp) => Side(side).GateHp = hp;

    internal void CountDeath(FightUnit unit)
    {
        unit.DiedAtStep = StepCount;
        var side = Side(unit.Side);
        if (!unit.Stats.IsKamikaze)
            side.UnitsDied++;
        if (side.StatisticsOf(unit.Kind) is not { } entry)
            return;
        entry.TimesDied++;
        entry.TimeAlive += unit.SecondsActed;
    }

    private bool IsGateProtected(int side)
    {
        if (Setup.TutorialMode)
            return false;
        if (Setup.IsGuided)
            return side == 0 || !EnemyGateMayFall;
        return side == 0 && Setup.Type == FightTypeEnum.PirateAttack && !Setup.HasBeatenPirates;
    }

    private bool IsGateSpared(int side, FightUnit? attacker) => LessonSparesGates && Phase == BattlePhase.Lesson && (side == 0 || attacker is not null);

    private void DecideByTime()
    {
        // Whoever fights has to get through in time; generals and other players want the same.
        bool comparesGates = FightIds.IsGeneral(Setup.FightId) || Setup.RightDeck is not null;
        End(!comparesGates || _left.GateHp < _right.GateHp ? FightResult.LOST
            : _left.GateHp > _right.GateHp ? FightResult.WON
            : FightResult.DRAW, comparesGates ? EndCause.StrongerGate : EndCause.TimeUp);
    }

    private void End(FightResult result, EndCause cause)
    {
        if (Phase == BattlePhase.Over)
            return;
        foreach (var unit in _units)
        {
            if (unit.IsAlive && Side(unit.Side).StatisticsOf(unit.Kind) is { } entry)
                entry.TimeAlive += unit.SecondsActed;
        }
        int stars = result != FightResult.WON || !FightIds.IsUnderground(Setup.FightId) ? 0
            : _left.GateHp <= 0.75f * _left.GateStartHp ? 1
            : _left.UnitsDied <= MostLossesForThreeStars ? 3
            : 2;
        Ending = new(result, cause, stars);
        Enter(BattlePhase.Over);
        Raise(new(FightEventKind.Ended, Id: (int)result));
    }
}
