using System.Numerics;

namespace Velmor.Rules.Fight.Duels;

/// <summary>A unit of a distant fight. One of the player's own stands there before anybody else has heard of it.</summary>
internal sealed class DuelUnit(int spawnId, int side, UnitStats stats, Track track) : IFightUnit
{
    public int SpawnId => spawnId;

    public int Side => side;

    public UnitStats Stats => stats;

    /// <summary>The number by which the host knows the unit; 0 as long as it knows none.</summary>
    public int HostId { get; set; }

    /// <summary>The player's order that brings the unit; 0 for none.</summary>
    public int Order { get; init; }

    public Track Track { get; set; } = track;

    public Vector3 Position => Track.Place;

    public Vector2 Facing => Track.Facing;

    public bool IsReady { get; set; }

    public double ReadyAt { get; set; } = double.PositiveInfinity;

    public bool IsWalking => Track.IsMoving;

    public float Size => 1;

    public Charge Charge { get; set; }

    public bool HasAttacked { get; set; }
}
