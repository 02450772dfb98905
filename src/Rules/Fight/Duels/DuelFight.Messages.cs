/*
 * Turns the host's messages into changes of the fight that the player sees. Take reads each
 * payload on arrival, so an unreadable one fails there, and puts most effects into _due with the
 * host moment last heard. Cards, energy and track positions are taken at once. Queued actions look
 * units up by the host's number only when they run, through _known, which the queued part of
 * Announce fills. The order of the queue therefore matters: a unit must show before its hits,
 * attacks or death can.
 */
using System.Text.Json;
using Velmor.Rules.Records;

namespace Velmor.Rules.Fight.Duels;

public sealed partial class DuelFight
{
    /// <summary>What the host may tell of a fight.</summary>
    public static readonly IReadOnlyList<Calls> Told =
    [
        Calls.StartTimeCounting, Calls.OnPlayerEnter, Calls.DeckUpdate, Calls.EnergyTimer, Calls.MatchTimerLogic, Calls.FoWLastZoneChanged,
        Calls.CreateUnit, Calls.UpdateUnitTransform, Calls.StartAttack, Calls.UnitHit, Calls.UnitHealed, Calls.UnitDie, Calls.SetShield,
        Calls.SendYellowTimer, Calls.SetEffect, Calls.CastSpell, Calls.BaseHit, Calls.EndMatchData,
    ];

    /// <summary>What was told and does not show yet, in the order in which it happened.</summary>
    private readonly Queue<(double Moment, Action Show)> _due = [];

    /// <summary>By the host's numbers, from the moment at which they are told of.</summary>
    private readonly Dictionary<int, Track> _tracks = [];

    /// <summary>By the host's numbers, as long as they show.</summary>
    private readonly Dictionary<int, DuelUnit> _known = [];

    /// <summary>Learns what the host tells. The player's hand shows it at once, the field when its moment has come.</summary>
    /// <exception cref="FormatException">It cannot be read.</exception>
    /// <exception cref="JsonException">It cannot be read.</exception>
    public void Take(Calls kind, string payload)
    {
        switch (kind)
        {
            case Calls.StartTimeCounting:
                Hear(DuelWire.Seconds(payload));
                break;
            case Calls.OnPlayerEnter:
                BeginAnew(GameJson.Read<UnitDecks>(payload));
                break;
            case Calls.DeckUpdate:
                _hand.Take(GameJson.Read<UnitDecks>(payload));
                break;
            case Calls.EnergyTimer:
                _hand.TakeEnergy(payload);
                break;
            case Calls.MatchTimerLogic:
                // Worked out on arrival, because Heard will have moved on when the action runs.
                // With 12 heard and 180 told, the fight ends at 192.
                double end = _playhead.Heard + DuelWire.Seconds(payload);
                Later(() =>
                {
                    _endsAt = end;
                    Enter(BattlePhase.Running);
                });
                break;
            case Calls.FoWLastZoneChanged:
                var zone = GameJson.Read<LastZoneChangedMsg>(payload);
                if (zone.playerId == _view.Player)
                    Later(() => _hand.TakeZone(zone.newZone));
                break;
            case Calls.CreateUnit:
                Announce(GameJson.Read<UnitCreated>(payload));
                break;
            case Calls.UpdateUnitTransform:
                var (spawnId, (place, turn)) = GameJson.Read<UnitTransfromData>(payload);
                // Positions skip the queue: each carries its own moment in the track, which may
                // thus run ahead of what shows. Moves of a number without a track are dropped.
                _tracks.GetValueOrDefault(spawnId)?.Add(_playhead.Heard, new(place), DuelWire.FacingOf(turn[1]));
                break;
            case Calls.StartAttack:
                var attack = GameJson.Read<ProjectileData>(payload);
                OfUnit(attack.AttackerSpawnId, unit => Shoot(unit, attack));
                break;
            case Calls.UnitHit or Calls.UnitHealed:
                var (hit, left, amount) = GameJson.Read<Tuple<int, float, float>>(payload);
                OfUnit(hit, unit => Raise(new(FightEventKind.UnitHit, unit.Side, unit.SpawnId, unit.Stats.Kind, amount, left, unit.Position)));
                break;
            case Calls.SetShield:
                var (shielded, shield) = GameJson.Read<Tuple<int, float>>(payload);
                OfUnit(shielded, unit => Raise(new(FightEventKind.ShieldChanged, unit.Side, unit.SpawnId, unit.Stats.Kind, Fraction: shield)));
                break;
            case Calls.UnitDie:
                int dead = int.Parse(payload, System.Globalization.CultureInfo.InvariantCulture);
                // A unit that dies by its own attack leaves without a death, but one killed before
                // it attacked does not. HasAttacked is read when this runs, after any queued
                // Shoot.
                OfUnit(dead, unit => Remove(unit, withoutDeath: unit.Stats.DiesOnAttack && unit.HasAttacked));
                break;
            case Calls.SendYellowTimer:
                // Element 1 is the host's number of the unit, sent as a float like the rest. The
                // charge starts at the moment it shows, not when it was told.
                float[] charge = GameJson.Read<float[]>(payload);
                OfUnit((int)charge[1], unit =>
                {
                    unit.Charge = new(Now, charge[2], charge[3], charge[4]);
                    Raise(FightEventKind.ChargeStarted, unit);
                });
                break;
            case Calls.SetEffect:
                var effect = GameJson.Read<SpellEffectData>(payload);
                var change = effect.start ? FightEventKind.EffectShown : FightEventKind.EffectHidden;
                OfUnit(effect.unitSpawnId, unit => Raise(new(change, effect.playerId, unit.SpawnId, effect.spellId)));
                break;
            case Calls.CastSpell:
                var spell = GameJson.Read<CastSpellData>(payload);
                Later(() => Raise(new(FightEventKind.SpellCast, Id: spell.spellId, Amount: spell.duration, Point: DuelWire.Read(spell.location))));
                break;
            case Calls.BaseHit:
                var (gate, fraction) = GameJson.Read<Tuple<int, float>>(payload);
                Later(() => HitGate(gate, fraction));
                break;
            case Calls.EndMatchData:
                var ending = GameJson.Read<EndMatchData>(payload);
                Later(() => End(ending));
                break;
        }
    }

    private void Later(Action show) => _due.Enqueue((_playhead.Heard, show));

    /// <summary>
    /// Looks the unit up when the action runs, since on arrival its announcement may still be
    /// waiting in the queue. If the number is unknown by then, nothing happens.
    /// </summary>
    private void OfUnit(int hostId, Action<DuelUnit> show) => Later(() =>
    {
        if (_known.GetValueOrDefault(hostId) is { } unit)
            show(unit);
    });

    private void Hear(double moment)
    {
        // The first time told sets the playhead outright and starts the countdown; later ones only
        // inform it.
        if (Phase != BattlePhase.Waiting)
        {
            _playhead.Hear(moment);
            return;
        }
        _playhead.Jump(moment);
        Enter(BattlePhase.Countdown);
    }

    /// <summary>The player was away, and hears next how everything stands.</summary>
    private void BeginAnew(UnitDecks decks)
    {
        // What was queued belongs to the old state and must not act on the new one. The units are
        // then removed without deaths, over a copy because the collection changes meanwhile, and
        // the playhead skips to the latest moment heard.
        _due.Clear();
        _tracks.Clear();
        foreach (var unit in _units.Values.ToArray())
            Remove(unit, withoutDeath: true);
        _playhead.Jump(_playhead.Heard);
        // The order number never goes back, so new orders cannot share a number with earlier ones.
        _lastOrder = Math.Max(_lastOrder, decks.order);
        _hand.ForgetWishes();
        _hand.Take(decks);
    }

    private void Announce(UnitCreated told)
    {
        double moment = _playhead.Heard;
        // The track is registered at once, so that moves told before the unit shows are not lost.
        var track = new Track(moment, DuelWire.Read(told.place), DuelWire.FacingOf(told.turn));
        _tracks[told.spawnId] = track;
        var stats = _view.Definitions.Unit(told.unit, DuelRules.UnitLevel);
        Later(() =>
        {
            // A unit that the player ordered may already stand on the field without a host number.
            // If order 7 is told and such a unit has Order 7, it takes over the host's number and
            // track instead of appearing twice. Without a match a new unit gets the next local
            // number.
            var unit = told.order > 0 && told.side == OwnSide ? _units.Values.FirstOrDefault(u => u.Order == told.order && u.HostId == 0) : null;
            bool isNew = unit is null;
            unit ??= new(++_lastUnit, told.side, stats, track);
            (unit.Track, unit.HostId, unit.IsReady) = (track, told.spawnId, told.ready <= 0);
            unit.ReadyAt = moment + told.ready;
            _known[told.spawnId] = unit;
            if (isNew)
                Add(unit);
        });
    }

    private void Shoot(DuelUnit unit, ProjectileData told)
    {
        unit.HasAttacked = true;
        var kind = unit.Stats.Special == UnitSpecial.Bomber ? FightEventKind.BombDropped : FightEventKind.AttackStarted;
        // Events carry local numbers, so the host's target number is translated; 0 stands for a
        // target that is not known.
        Raise(new(kind, unit.Side, unit.SpawnId, unit.Stats.Kind, Shot: new(
            unit.Side, unit.SpawnId, _known.GetValueOrDefault(told.TargetUnitSpawnId)?.SpawnId ?? 0, told.AttackingGate, told.Time, told.Dmg, told.Aoe,
            unit.Position, DuelWire.Read(told.TargetPos), told.Ballistic, told.flying, told.hideProjectile)));
    }

    private void HitGate(int side, float fraction)
    {
        // The host tells what is left, not what was lost. A fall from 0.8 to 0.65 is 0.15 of the
        // gate's hit points; an equal or higher fraction is stored without an event.
        float lost = _gates[side] - fraction;
        _gates[side] = fraction;
        if (lost > 0)
            Raise(new(FightEventKind.GateHit, side, Amount: lost * FightRules.BetweenPlayers.GateHp, Fraction: fraction));
    }

    private void End(EndMatchData told)
    {
        // The position in the pair serves as the side: attacker 0, target 1. Missing data counts
        // as no units.
        foreach (var (side, units) in new[] { told.attackerunitdata, told.targetunitdata }.Index())
        {
            _statistics[side].AddRange((units ?? []).Values.Select(unit => new KindStatistics(unit.id, unit.level)
            {
                TimeAlive = unit.time_alive,
                DamageDealt = unit.damage_dealt,
                DamageTaken = unit.damage_taken,
                TimesSpawned = unit.times_spawned,
                TimesDied = unit.times_died,
            }));
        }
        // A negative winner means a draw; otherwise the result is seen from the player's own side.
        End(told.winner_id < 0 ? FightResult.DRAW : told.winner_id == OwnSide ? FightResult.WON : FightResult.LOST);
    }
}
