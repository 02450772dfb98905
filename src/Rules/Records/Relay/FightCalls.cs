namespace Velmor.Rules.Records;

/// <summary>A spell shows its effect.</summary>
public sealed record CastSpellData(int spellId, WireVector location, float duration, int[] unitsSpawnId);

/// <summary>A spell's effect on a unit begins or ends.</summary>
public sealed record SpellEffectData(int playerId, int spellId, int unitSpawnId, bool start);

/// <summary>Where a unit is: place, and turn in degrees.</summary>
public sealed record UnitTransfromData(int spawnId, Tuple<float[], float[]> t);

/// <summary>A unit begins an attack.</summary>
public sealed record ProjectileData(
    bool Ballistic, bool AttackingGate, int PlayerId, int AttackerSpawnId, int TargetUnitSpawnId,
    float Time, float Dmg, float Aoe, WireVector TargetPos, bool flying, bool hideProjectile);

/// <summary>An order to a unit to attack another one, or the gate -1 or -2.</summary>
public sealed record IntInt(int int1, int int2);

/// <summary>An order to a unit to go somewhere.</summary>
public sealed record IntV3(int int1, WireVector v3);

/// <summary>A player may drop units further ahead, or no longer.</summary>
public sealed record LastZoneChangedMsg(int playerId, int newZone);

/// <param name="playerId">The side that wants to cast.</param>
public sealed record CastClientSpellData(int spellId, int playerId, WireVector position);
