using System.Numerics;
using Velmor.Rules.Definitions;

namespace Velmor.Rules.Fight;

/// <summary>
/// The spells that are at work. Each cast keeps to the units that it found and knows nothing of other casts: where two
/// overlap, the first to end ends the state for both, while factors add up and are taken back one by one.
/// </summary>
internal sealed class Spells(Battle battle)
{
    private const float SingleTargetReach = 1;

    private readonly List<SpellAtWork> _atWork = [];

    public void Cast(Spell_Conf spell, int side, Vector2 point)
    {
        var cast = new SpellAtWork(battle, spell, side, FindUnits(spell, side, point));
        battle.Raise(new(FightEventKind.SpellCast, side, Id: spell.id, Amount: spell.duration, Point: new(point.X, 0, point.Y)));
        cast.Begin();
        if (!cast.IsDone)
            _atWork.Add(cast);
    }

    public void Step()
    {
        for (int i = 0; i < _atWork.Count; i++)
            _atWork[i].Step();
        RemoveDone();
    }

    /// <summary>Shields that broke in this step lose their icon.</summary>
    public void FinishStep()
    {
        for (int i = 0; i < _atWork.Count; i++)
            _atWork[i].DropBrokenShields();
    }

    private void RemoveDone()
    {
        for (int i = _atWork.Count - 1; i >= 0; i--)
        {
            if (_atWork[i].IsDone)
                _atWork.RemoveAt(i);
        }
    }

    private List<FightUnit> FindUnits(Spell_Conf spell, int side, Vector2 point)
    {
        List<FightUnit> found = [];
        FightUnit? nearest = null;
        float shortest = float.MaxValue;
        foreach (var unit in battle.Units)
        {
            if (unit.Side == side != spell.friend || !spell.friend && unit.IsImmune)
                continue;
            float distance = battle.Rules.SpellsReachAlongGround
                ? Vector2.Distance(unit.Ground, point)
                : Vector3.Distance(unit.Position, new(point.X, 0, point.Y));
            if (spell.area > 0)
            {
                if (distance <= spell.area)
                    found.Add(unit);
            }
            else if (distance <= SingleTargetReach && distance < shortest)
            {
                shortest = distance;
                nearest = unit;
            }
        }
        if (nearest is not null)
            found.Add(nearest);
        return found;
    }
}
