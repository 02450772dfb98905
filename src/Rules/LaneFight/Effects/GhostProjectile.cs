using System.Numerics;

namespace Velmor.Rules.LaneFight;

/// <summary>A shot that follows its target, and is lost with it.</summary>
internal sealed class GhostProjectile(MatchController match, UnitObject shooter, ITarget target, float damage) : IFieldEffect
{
    private const float Hits = 0.1f;

    private readonly float _speed = shooter.ProjectileSpeed;
    private readonly float _splash = shooter.SplashRange;
    private Vector2 _place = shooter.Ground;

    public bool Step(float time)
    {
        if (target.IsGone)
            return false;

        var way = target.SeenFrom(_place) - _place;
        float length = way.Length(), distance = _speed * time;
        if (length > distance + Hits)
        {
            _place += way * (distance / length);
            return true;
        }

        Hit(_place + way);
        return false;
    }

    private void Hit(Vector2 place)
    {
        if (target is BaseGate gate)
        {
            gate.TakeDamage(damage);
        }
        else if (_splash > 0)
        {
            int struck = target is UnitObject { PlayerID: var side } ? side : 1 - shooter.PlayerID;
            foreach (var unit in match.Sides[struck].Units.Where(u => Vector2.Distance(u.Ground, place) < _splash).ToList())
                unit.TakeDamage(damage);
        }
        else
        {
            ((UnitObject)target).TakeDamage(damage);
        }
    }
}
