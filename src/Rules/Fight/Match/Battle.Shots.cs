/*
 * Keeps attacks between firing and impact. Launch stamps a shot with its landing time, LandShots
 * takes out those that are due, and Land deals their damage to units and gates. Shots that fall
 * due once the fight is over vanish without effect.
 */
using System.Numerics;

namespace Velmor.Rules.Fight;

/// <summary>Attacks on their way and where they land.</summary>
public sealed partial class Battle
{
    private readonly List<ShotInFlight> _shots = [];

    internal void Launch(in Shot shot, FightUnit attacker, FightUnit? target) =>
        _shots.Add(new(shot, Now + shot.FlightTime, attacker, target));

    private void LandShots()
    {
        // Shots still flying move to the front in their old order; the leftover tail is cut off
        // after the loop.
        int kept = 0;
        for (int i = 0; i < _shots.Count; i++)
        {
            var flying = _shots[i];
            if (!IsDue(flying.Lands))
                _shots[kept++] = flying;
            else if (Phase != BattlePhase.Over)
                Land(flying);
        }
        _shots.RemoveRange(kept, _shots.Count - kept);
    }

    private void Land(in ShotInFlight flying)
    {
        var shot = flying.Shot;
        // An attacker that has left the field still does damage, but gets no credit for it.
        var attacker = flying.Attacker.IsOnField ? flying.Attacker : null;
        var target = flying.Target is { IsOnField: true } ? flying.Target : null;
        if (shot.Area <= 0)
        {
            target?.TakeHit(shot.Damage, attacker);
            if (shot.AtGate)
                HitGate(1 - shot.Side, (int)shot.Damage, attacker);
            return;
        }
        // A straight shot follows its target; an arc, and a shot whose target is gone, lands where the target stood.
        var impact = shot.AtGate ? GatePosition(1 - shot.Side)
            : target is not null && !shot.Ballistic ? target.Position
            : shot.Aim;
        foreach (var unit in Units)
        {
            // A confused attacker's area hit strikes both sides; otherwise its own side is
            // skipped.
            if (!unit.IsReady || !unit.IsAlive || unit.Side == shot.Side && !flying.Attacker.IsConfused)
                continue;
            float distance = Vector3.Distance(impact, unit.Position);
            // With fading, 100 damage at distance 4 becomes 25; within distance 1 it stays whole.
            if (distance <= shot.Area)
                unit.TakeHit(Rules.AreaDamageFades && distance > 1 ? shot.Damage / distance : shot.Damage, attacker);
        }
        // The gate takes the full damage anywhere inside the area, without fading.
        if (Vector3.Distance(impact, GatePosition(1 - shot.Side)) <= shot.Area)
            HitGate(1 - shot.Side, (int)shot.Damage, attacker);
    }
}
