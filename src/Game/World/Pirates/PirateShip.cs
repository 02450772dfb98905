using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Picking;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Island.Scenery;
using Velmor.Quests;

namespace Velmor.World;

/// <summary>A ship full of pirates before the harbour. It sails in when it is shown.</summary>
internal sealed class PirateShip : Component
{
    private const float Seconds = 3.5f;

    private static readonly Vector3 s_berth = new(-10.4f, 0, 20.4f), s_offing = new(-19, 0, 30);
    private static readonly Lazy<Prefab> s_ship = new(() => Prefab.From(static m => m.PirateShip()));

    private float _way;
    private bool _isLeaving;

    /// <summary>Hidden, until the pirates come.</summary>
    public static Node Create()
    {
        var hull = s_ship.Value.CreateNode("Hull");
        hull.Get<ModelView>()!.ShadowHeight = 0;
        hull.Scale = new(0.95f);
        hull.Add(new Bobbing { Turn = 145 });
        return new Node("Pirates")
        {
            Tag = GuideNames.PirateShip,
            Position = s_berth,
            Active = false,
            Components = { new PirateShip(), new BoxCollider { Size = new(5, 6, 5), Centre = new(0, 2, 0) } },
            Children = { hull },
        };
    }

    /// <summary>Turns round and makes for the open sea, wherever it was before.</summary>
    public void SailAway()
    {
        Node.Active = true;
        (_way, _isLeaving) = (1, true);
        Node.Heading = 180;
    }

    protected override void OnShown()
    {
        (_way, _isLeaving) = (0, false);
        Node.Heading = 0;
    }

    protected override void OnFrame()
    {
        if (!_isLeaving && _way >= 1)
            return;
        _way = Math.Clamp(_way + (_isLeaving ? -1 : 1) * Time.Delta / Seconds, 0, 1);
        Node.Position = Vector3.Lerp(s_offing, s_berth, 1 - MathF.Pow(1 - _way, 3));
        if (_isLeaving && _way <= 0)
            Node.Active = false;
    }
}
