namespace Velmor.Rules.Fight;

/// <summary>One way in which a unit attacks.</summary>
/// <param name="Wait">Seconds between two attacks.</param>
/// <param name="Area">Radius of the area that is hit; 0 for a single target.</param>
/// <param name="Ballistic">The shot flies an arc and lands where the target stood.</param>
public sealed record AttackStats(float Damage, float Range, float Wait, float ShotSpeed, float Area, bool Ballistic);
