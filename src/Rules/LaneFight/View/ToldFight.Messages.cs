using System.Numerics;
using Velmor.Rules.Fight;
using Zurazar;

namespace Velmor.Rules.LaneFight.View;

public sealed partial class ToldFight
{
    private const int FirstSpell = (int)SpellTypeE.Smoke;
    private const float BombFalls = 5;

    /// <summary>Whoever has two weapons takes the short one for this.</summary>
    private const float CloseReach = 4;

    /// <summary>No fight has nearly as many: a host who tells of more wants to fill our memory.</summary>
    private const int MostUnits = 300;

    /// <summary>Learns what the host tells. Messages must come in the order in which they were sent.</summary>
    public void Take(NetworkAction action)
    {
        var told = action.PObject;
        // Only the end names somebody who is neither, and some messages name nobody.
        if (told.PlayerID is > 1 or < -1 && action.ActionType != NetworkActionE.GameOver)
            return;
        Heard?.Invoke(action);
        var unit = _units.GetValueOrDefault(told.UnitID + 1);
        switch (action.ActionType)
        {
            case NetworkActionE.ServerReady:
                BecomeReady();
                break;
            case NetworkActionE.UnitSpawnServer:
                Spawn(told);
                break;
            case NetworkActionE.Position when unit != null:
                unit.GoTo(MatchController.Ground(told.UnitPosition));
                break;
            case NetworkActionE.Rotation when unit != null:
                var (sin, cos) = MathF.SinCos(told.UnitRotation * MathF.PI / 180);
                unit.Facing = new(sin, cos);
                break;
            case NetworkActionE.Health when told.UnitID == BaseGate.UnitId && told.PlayerID >= 0 && float.IsFinite(told.UnitHealth):
                HitGate(told.PlayerID, told.UnitHealth);
                break;
            case NetworkActionE.Health when unit != null:
                Hit(unit, told.UnitHealth);
                break;
            case NetworkActionE.Attack when unit != null:
                Shoot(unit, told);
                break;
            case NetworkActionE.Condition when unit != null && told.ConditionType is >= ConditionTypeE.Smoke and <= ConditionTypeE.SpeedUp:
                Enchant(unit, told.ConditionType, told.ConditionDuration);
                break;
            case NetworkActionE.SpellVisual when told.PlayerID >= 0:
                int spell = (int)told.SpellType;
                // What it has cost, he has told before.
                if (told.PlayerID == OwnSide)
                    _hand.Settle(spell);
                var place = MatchController.Ground(told.SpellPosition);
                Raise(new(FightEventKind.SpellCast, told.PlayerID, Id: spell, Amount: Setup.Spell(spell)?.duration ?? 0, Point: new(place.X, 0, place.Y)));
                break;
            case NetworkActionE.CallBomber:
                DropBomb(told);
                break;
            case NetworkActionE.ChargeBomber:
                Charge(told);
                break;
            case NetworkActionE.Dead when unit != null:
                _units.Remove(unit.SpawnId);
                StatisticsOf(unit).TimesDied++;
                Raise(new(FightEventKind.UnitDied, unit.Side, unit.SpawnId, unit.Stats.Kind, Flag: unit.Stats.IsKamikaze));
                break;
            case NetworkActionE.Energy when told.PlayerID == OwnSide:
                _hand.SetEnergy(told.Energy);
                break;
            case NetworkActionE.CardReset when told.PlayerID == OwnSide:
                _hand.TakeBack(told.CardID);
                break;
            case NetworkActionE.SendEmoji when told.PlayerID is 0 or 1 && Now >= _saysNext[told.PlayerID]:
                _saysNext[told.PlayerID] = Now + EmojiPause;
                EmojiShown?.Invoke(told.PlayerID, told.EmojiID);
                break;
            case NetworkActionE.OpponentDisconnected:
                End(1 - OwnSide);
                break;
            case NetworkActionE.GameOver when told.PlayerID == OwnSide && !CanHaveLost:
                BreakOff(wasAway: false);
                break;
            case NetworkActionE.GameOver:
                End(told.PlayerID);
                break;
        }
    }

    /// <summary>The host says it twice: when it listens, and when both players have answered.</summary>
    private void BecomeReady()
    {
        if (!_isAnnounced)
        {
            _isAnnounced = true;
            _send(NetworkActionUtil.CreateClientReadyAction(OwnSide));
        }
        else if (Phase == BattlePhase.Waiting)
        {
            Enter(BattlePhase.Countdown);
        }
    }

    private void Spawn(PacketObject told)
    {
        if (_units.Count >= MostUnits || told.PlayerID < 0
            || Setup.Unit((int)told.CardType).Train(Setup.Level, told.PlayerID, told.CardID) is not { } definition)
            return;
        bool isMini = told.PlayerID == OwnSide && _hand.KindOf(told.CardID) != definition.id;
        float wait = UnitObject.WaitTimeCoefficient * (isMini || definition.energy == 0 ? definition.spawn_time : definition.energy);
        var stats = UnitStats.From(definition, Math.Max(0, definition.current_level)) with { SpawnTime = wait };
        var unit = new ToldUnit(told.UnitID, told.PlayerID, told.CardID, stats, MatchController.Ground(told.SpawnPosition));
        _units[unit.SpawnId] = unit;
        StatisticsOf(unit).TimesSpawned++;
        if (told.PlayerID == OwnSide && !isMini)
            _hand.Take(told.CardID);
        Raise(new(FightEventKind.UnitSpawned, unit.Side, unit.SpawnId, stats.Kind, Point: unit.Position));
        Later(wait, () =>
        {
            unit.IsReady = true;
            if (!_units.ContainsKey(unit.SpawnId))
                return;
            Raise(new(FightEventKind.UnitReady, unit.Side, unit.SpawnId, stats.Kind));
            if (stats.Special == UnitSpecial.Spawner)
                ShowProduction(unit, SpawnMiniUnits.IntervalOf(stats.Kind, stats.Energy));
        });
    }

    /// <summary>The host says only when somebody comes out, but it is known how long that takes.</summary>
    private void ShowProduction(ToldUnit unit, float interval)
    {
        if (!_units.ContainsKey(unit.SpawnId))
            return;
        unit.Charge = new(Now, interval, 0, 0);
        Later(interval, () => ShowProduction(unit, interval));
    }

    private void Hit(ToldUnit unit, float left)
    {
        float lost = unit.Hp - left;
        unit.Hp = left;
        if (MathF.Abs(lost) < 0.01f)
            return;
        StatisticsOf(unit).DamageTaken += MathF.Max(0, lost);
        Raise(new(FightEventKind.UnitHit, unit.Side, unit.SpawnId, unit.Stats.Kind, lost, Math.Clamp(left / unit.Stats.MaxHp, 0, 1)));
    }

    private void HitGate(int side, float left)
    {
        float lost = _gates[side] - left;
        _gates[side] = MathF.Max(0, left);
        if (lost > 0)
            Raise(new(FightEventKind.GateHit, side, Amount: lost, Fraction: _gates[side] / BaseGate.StartHP));
    }

    private void Shoot(ToldUnit unit, PacketObject told)
    {
        bool atGate = told.EnemyUnitID == BaseGate.UnitId;
        var target = _units.GetValueOrDefault(told.EnemyUnitID + 1);
        var gate = Arena.Gate(told.EnemyPlayerID).SeenFrom(unit.Ground);
        var aim = atGate ? new(gate.X, 0, gate.Y) : target?.Position ?? unit.Position;
        StatisticsOf(unit).DamageDealt += told.DamageAmount;
        var attack = unit.Stats.Attack;
        float flight = Vector3.Distance(unit.Position, aim) / MathF.Max(1, attack.ShotSpeed);
        Raise(new(FightEventKind.AttackStarted, unit.Side, unit.SpawnId, unit.Stats.Kind, Shot: new(
            unit.Side, unit.SpawnId, target?.SpawnId ?? 0, atGate, flight, told.DamageAmount, attack.Area, unit.Position, aim,
            attack.Ballistic, unit.Stats.Flies, unit.Stats.Special == UnitSpecial.TwoRanges && Vector3.Distance(unit.Position, aim) < CloseReach)));
    }

    /// <summary>Conditions are numbered as the spells that bring them.</summary>
    private void Enchant(ToldUnit unit, ConditionTypeE condition, float duration)
    {
        int spell = FirstSpell + (int)condition;
        if (condition is ConditionTypeE.Burn or ConditionTypeE.Poison)
            duration *= UnitObject.DrainEvery;
        // A cloud tells every moment who stands in it, and only then.
        double end = condition == ConditionTypeE.Smoke && duration > 0 ? double.PositiveInfinity : Now + duration;
        bool isNew = !unit.Spells.ContainsKey(spell);
        if (isNew && duration <= 0)
            return;
        unit.Spells[spell] = end;
        if (isNew)
            Raise(new(FightEventKind.EffectShown, unit.Side, unit.SpawnId, spell));
        if (double.IsFinite(end))
            Later(duration, () => Disenchant(unit, spell));
    }

    private void Disenchant(ToldUnit unit, int spell)
    {
        if (unit.Spells.GetValueOrDefault(spell, double.PositiveInfinity) > Now || !_units.ContainsKey(unit.SpawnId))
            return;
        unit.Spells.Remove(spell);
        Raise(new(FightEventKind.EffectHidden, unit.Side, unit.SpawnId, spell));
    }

    private void Charge(PacketObject told)
    {
        foreach (var unit in _units.Values.Where(u => u.Side == told.PlayerID && u.Card == told.CardID))
        {
            float time = unit.Stats.Attack.Wait;
            unit.Charge = told.Charged ? new(Now, time, 0, time) : default;
        }
    }

    private void DropBomb(PacketObject told)
    {
        var place = MatchController.Ground(told.SpawnPosition);
        if (_units.Values.FirstOrDefault(u => u.Side == told.PlayerID && u.Card == told.CardID) is not { } unit)
            return;
        Raise(new(FightEventKind.BombDropped, unit.Side, unit.SpawnId, unit.Stats.Kind, Shot: new(
            unit.Side, unit.SpawnId, 0, false, BombFalls, unit.Stats.Attack.Damage, told.Range, unit.Position, new(place.X, 0, place.Y),
            Ballistic: true, FromAir: true, IsClose: false)));
    }

    private KindStatistics StatisticsOf(ToldUnit unit)
    {
        var statistics = _statistics[unit.Side];
        if (!statistics.TryGetValue(unit.Stats.Kind, out var kind))
            statistics[unit.Stats.Kind] = kind = new(unit.Stats.Kind, unit.Stats.Level);
        return kind;
    }
}
