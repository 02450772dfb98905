using System.Numerics;
using Velmor.Engine.Scenes;
using Velmor.Rules.World;

namespace Velmor.World;

/// <summary>Sails a ship along its lane for ever. It waits behind others, but not for those who come towards it.</summary>
public sealed class ShipPatrol(MapSaveEnemy ship, Node model) : Component
{
    private const float Speed = 0.085f, Sight = 3.4f, SecondsBetweenLooks = 1;

    /// <summary>Ships keep to one side of their lane, as far as the captain's face over them leaves the islands beside it alone.</summary>
    private const float Aside = 0.48f;

    /// <summary>
    /// Masts and captains reach up to the islands behind, so who sails past them does it in the nearer half of the lane.
    /// </summary>
    private const float Nearer = 0.6f, AsideThere = 0.2f;

    private static readonly List<ShipPatrol> s_fleet = [];

    private float _untilLook = SecondsBetweenLooks;
    private bool _isBlocked;

    static ShipPatrol() => GameLoop.OnReset(s_fleet.Clear);

    private Vector3 Way { get; } = MapGrid.Along(ship.direction);

    protected override void OnCreated()
    {
        Node.Position += Way * ship.offset * MapGrid.Spacing / 2
            + (Way.X == 0 ? Vector3.Cross(Way, Vector3.UnitY) * Aside : Vector3.UnitZ * (Nearer + Way.X * AsideThere));
        _untilLook = SecondsBetweenLooks * (ship.enemyId % 10) / 10f;
    }

    protected override void OnShown() => s_fleet.Add(this);

    protected override void OnHidden() => s_fleet.Remove(this);

    protected override void OnFrame()
    {
        _untilLook -= Time.Delta;
        if (_untilLook <= 0)
        {
            _untilLook += SecondsBetweenLooks;
            // Who has waited tries again, so that two never wait for each other.
            _isBlocked = !_isBlocked && s_fleet.Exists(IsInTheWay);
        }
        if (!_isBlocked)
            Node.Position = Wrapped(Node.Position + Way * Speed * Time.Delta);

        float time = (float)Time.Now + ship.enemyId * 1.7f;
        model.Position = new(0, MathF.Sin(time * 1.1f) * 0.05f, 0);
        model.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(Way.X, Way.Z))
            * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Sin(time * 0.9f) * 0.05f);
    }

    private bool IsInTheWay(ShipPatrol other)
    {
        var to = other.Node.Position - Node.Position;
        float ahead = Vector3.Dot(to, Way);
        return other != this && other.Way != -Way && ahead is > 0 and < Sight && (to - Way * ahead).Length() < 0.9f;
    }

    private static Vector3 Wrapped(Vector3 place) => new(Wrapped(place.X, MapGrid.Reach.X), 0, Wrapped(place.Z, MapGrid.Reach.Y));

    private static float Wrapped(float place, float reach) => place > reach ? -reach : place < -reach ? reach : place;
}
