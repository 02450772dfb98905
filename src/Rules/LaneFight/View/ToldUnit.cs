using System.Numerics;
using Velmor.Rules.Fight;

namespace Velmor.Rules.LaneFight.View;

/// <summary>A unit of which the host tells now and then where it is; between two messages it walks on evenly.</summary>
internal sealed class ToldUnit(int number, int side, byte card, UnitStats stats, Vector2 place) : IFightUnit
{
    /// <summary>A little more than the time between two messages, so that a late one is not missed.</summary>
    private const float Smoothing = 0.24f;

    private Vector2 _from = place;
    private Vector2 _to = place;
    private float _since;

    public int SpawnId => number + 1;

    public int Side => side;

    public byte Card => card;

    public UnitStats Stats => stats;

    public Vector2 Ground => Vector2.Lerp(_from, _to, MathF.Min(1, _since / Smoothing));

    public Vector3 Position => new(Ground.X, stats.Flies ? FightUnit.FlyingHeight : 0, Ground.Y);

    public Vector2 Facing { get; set; } = new(side == 0 ? 1 : -1, 0);

    public bool IsReady { get; set; }

    public bool IsWalking => _since < Smoothing && Vector2.DistanceSquared(_from, _to) > 0.001f;

    public float Size => 1;

    public Charge Charge { get; set; }

    public float Hp { get; set; } = stats.MaxHp;

    /// <summary>Times at which the spells on it end, by their ids.</summary>
    public Dictionary<int, double> Spells { get; } = [];

    /// <summary>Spawn ids begin with 1, the host's numbers with 0.</summary>
    public static int NumberOf(int spawnId) => spawnId - 1;

    public void GoTo(Vector2 place) => (_from, _to, _since) = (Ground, place, 0);

    public void Advance(float time) => _since += time;
}
