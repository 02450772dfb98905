using System.Numerics;
using Velmor.Rules.Records;

namespace Velmor.Rules.Fight.Duels;

/// <summary>
/// Writes down what happens in a fight, for players who only hear of it. Before whatever happened stands the moment at
/// which it did.
/// </summary>
internal sealed class DuelReport
{
    private readonly Battle _battle;
    private readonly int[] _players;
    private readonly List<string> _lines = [];
    private readonly Dictionary<int, (Vector3 Place, float Turn)> _told = [];
    private double _moment = -1;

    public DuelReport(Battle battle, params int[] players)
    {
        (_battle, _players) = (battle, players);
        battle.Happened += Write;
    }

    /// <summary>The order that is being carried out; 0 for none.</summary>
    public int Order { get; set; }

    /// <summary>Takes everything since the last time as one message.</summary>
    public string Take()
    {
        Say(Calls.StartTimeCounting, DuelWire.Write(_moment = _battle.Now));
        foreach (var unit in _battle.Units)
        {
            var now = (DuelWire.Read(DuelWire.Write(unit.Position)), DuelWire.TurnOf(unit.Facing));
            if (_told.GetValueOrDefault(unit.SpawnId) == now)
                continue;
            _told[unit.SpawnId] = now;
            SayPlace(unit);
        }
        return Bundle(_lines)!;
    }

    /// <summary>The whole fight as it stands, for somebody who comes late. Nothing may wait to be taken.</summary>
    public string Everything(string decks)
    {
        Say(Calls.StartTimeCounting, DuelWire.Write(_battle.Now));
        Say(Calls.OnPlayerEnter, decks);
        if (_battle.Phase != BattlePhase.Countdown)
            Say(Calls.MatchTimerLogic, DuelWire.Write(_battle.TimeLeft));
        for (int side = 0; side < 2; side++)
        {
            SayZone(side);
            SayGate(side, _battle.Side(side).GateHp / _battle.Side(side).GateStartHp);
        }
        foreach (var unit in _battle.Units)
        {
            SayUnit(unit, unit.IsReady ? 0 : unit.Stats.SpawnTime, order: 0);
            Say(Calls.UnitHit, GameJson.Write(Tuple.Create(unit.SpawnId, unit.Hp / unit.Stats.MaxHp, 0f)));
            if (unit.Shield > 0)
                Say(Calls.SetShield, GameJson.Write(Tuple.Create(unit.SpawnId, unit.Shield / unit.MaxShield)));
        }
        return Bundle(_lines)!;
    }

    public static string? Bundle(List<string> lines)
    {
        if (lines.Count == 0)
            return null;
        string bundle = new RelayMessage(Calls.Bulk, GameJson.Write(lines)).ToString();
        lines.Clear();
        return bundle;
    }

    private void Write(in FightEvent happened)
    {
        if (_moment != _battle.Now)
            Say(Calls.StartTimeCounting, DuelWire.Write(_moment = _battle.Now));
        switch (happened.Kind)
        {
            case FightEventKind.PhaseChanged when happened.Id == (int)BattlePhase.Running:
                Say(Calls.MatchTimerLogic, DuelWire.Write(_battle.TimeLeft));
                break;
            case FightEventKind.UnitSpawned:
                var unit = _battle.Find(happened.Unit)!;
                SayUnit(unit, unit.Stats.SpawnTime, Order);
                break;
            case FightEventKind.AttackStarted or FightEventKind.BombDropped:
                var shot = happened.Shot;
                Say(Calls.StartAttack, GameJson.Write(new ProjectileData(
                    shot.Ballistic, shot.AtGate, shot.Side, shot.Attacker, shot.Target, shot.FlightTime, shot.Damage, shot.Area,
                    DuelWire.Write(shot.Aim), shot.FromAir, shot.IsClose)));
                break;
            case FightEventKind.UnitHit:
                Say(happened.Amount < 0 ? Calls.UnitHealed : Calls.UnitHit, GameJson.Write(Tuple.Create(happened.Unit, happened.Fraction, happened.Amount)));
                break;
            case FightEventKind.ShieldChanged:
                Say(Calls.SetShield, GameJson.Write(Tuple.Create(happened.Unit, happened.Fraction)));
                break;
            case FightEventKind.UnitDied:
                _told.Remove(happened.Unit);
                Say(Calls.UnitDie, $"{happened.Unit}");
                break;
            case FightEventKind.ChargeStarted:
                var charge = _battle.Find(happened.Unit)!.Charge;
                Say(Calls.SendYellowTimer, GameJson.Write(new[] { happened.Side, happened.Unit, charge.Fill, charge.Full, charge.Empty }));
                break;
            case FightEventKind.GateHit:
                SayGate(happened.Side, happened.Fraction);
                break;
            case FightEventKind.ZoneChanged:
                SayZone(happened.Side);
                break;
            case FightEventKind.SpellCast:
                Say(Calls.CastSpell, GameJson.Write(new CastSpellData(happened.Id, DuelWire.Write(happened.Point), happened.Amount, [])));
                break;
            case FightEventKind.EffectShown or FightEventKind.EffectHidden:
                bool isShown = happened.Kind == FightEventKind.EffectShown;
                Say(Calls.SetEffect, GameJson.Write(new SpellEffectData(happened.Side, happened.Id, happened.Unit, isShown)));
                break;
        }
    }

    private void SayUnit(FightUnit unit, float ready, int order) => Say(Calls.CreateUnit, GameJson.Write(new UnitCreated(
        unit.SpawnId, unit.Side, unit.Kind, ready, order, DuelWire.Write(unit.Position), DuelWire.TurnOf(unit.Facing))));

    private void SayPlace(FightUnit unit)
    {
        var place = DuelWire.Write(unit.Position);
        Say(Calls.UpdateUnitTransform, GameJson.Write(new UnitTransfromData(
            unit.SpawnId, Tuple.Create<float[], float[]>([place.x, place.y, place.z], [0, DuelWire.TurnOf(unit.Facing), 0]))));
    }

    private void SayGate(int side, float fraction) => Say(Calls.BaseHit, GameJson.Write(Tuple.Create(side, fraction)));

    private void SayZone(int side) =>
        Say(Calls.FoWLastZoneChanged, GameJson.Write(new LastZoneChangedMsg(_players[side], _battle.Side(side).Zones.LastTaken)));

    private void Say(Calls kind, string payload) => _lines.Add(new RelayMessage(kind, payload).ToString());
}
