using System.Numerics;

namespace Velmor.Rules.LaneFight;

/// <summary>A shot to where its target stood: who walks on is missed.</summary>
internal sealed class BalisticProjectile(MatchController match, UnitObject shooter, ITarget target, float damage) : IFieldEffect
{
    /// <summary>What a shot without splash strikes.</summary>
    private const float Touch = 0.6f;

    private readonly bool _isConfused = shooter.IsConfused;
    private readonly float _reach = shooter.SplashRange > 0 ? shooter.SplashRange : Touch;
    private readonly Vector2 _landing = target.SeenFrom(shooter.Ground);
    private float _left = Vector2.Distance(shooter.Ground, target.SeenFrom(shooter.Ground)) / shooter.ProjectileSpeed;

    public bool Step(float time)
    {
        _left -= time;
        if (_left > 0)
            return true;

        var struck = match.Sides.Where(s => _isConfused || s.Number != shooter.PlayerID).SelectMany(s => s.Units);
        foreach (var unit in struck.Where(u => Vector2.Distance(u.Ground, _landing) < _reach).ToList())
            unit.TakeDamage(damage);
        return false;
    }
}
