namespace Velmor.Rules.Fight;

/// <summary>A shot between launch and impact.</summary>
public readonly record struct ShotInFlight(Shot Shot, double Launched, double Lands, FightUnit Attacker, FightUnit? Target);
