using System.Numerics;

namespace Velmor.Rules.LaneFight;

/// <summary>Lies where the bomber was, and goes off whether he still lives or not.</summary>
internal sealed class TheBomb(MatchController match, UnitObject unit, Bomber bomber) : IFieldEffect
{
    private readonly Vector2 _place = unit.Ground;
    private readonly float _range = unit.AttackRange;
    private readonly float _damage = unit.Damage;
    private float _left = 5;

    public bool Step(float time)
    {
        _left -= time;
        if (_left > 0)
            return true;

        var enemy = match.Sides[1 - unit.PlayerID];
        foreach (var hit in enemy.Units.Where(u => Vector2.Distance(u.Ground, _place) < _range).ToList())
            hit.TakeDamage(_damage);
        if (Vector2.Distance(enemy.Gate.SeenFrom(_place), _place) < _range)
            enemy.Gate.TakeDamage(_damage);
        bomber.Exploded();
        return false;
    }
}
