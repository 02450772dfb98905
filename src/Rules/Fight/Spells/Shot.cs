using System.Numerics;

namespace Velmor.Rules.Fight;

/// <summary>An attack on its way. All attacks are shots, the blow of a sword too.</summary>
/// <param name="Target">Spawn id of the target unit; 0 for none.</param>
/// <param name="FlightTime">Seconds until it lands.</param>
/// <param name="Aim">Where the target stood at the launch.</param>
/// <param name="IsClose">The second attack of a unit with two ranges, which shows no projectile.</param>
public readonly record struct Shot(
    int Side,
    int Attacker,
    int Target,
    bool AtGate,
    float FlightTime,
    float Damage,
    float Area,
    Vector3 From,
    Vector3 Aim,
    bool Ballistic,
    bool FromAir,
    bool IsClose);
