namespace Velmor.Rules.Fight;

/// <summary>A shot between launch and impact.</summary>
internal readonly record struct ShotInFlight(Shot Shot, double Lands, FightUnit Attacker, FightUnit? Target);
