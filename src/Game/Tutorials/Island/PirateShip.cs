using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Picking;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Island.Scenery;
using Velmor.Quests;

namespace Velmor.Tutorials;

/// <summary>The pirates who smelled the first cookies, on their way into the harbour.</summary>
internal sealed class PirateShip : Component
{
    private const float Seconds = 3.5f;

    private static readonly Vector3 s_berth = new(-9.6f, 0, 17.6f), s_offing = new(-17, 0, 27);
    private static readonly Lazy<Prefab> s_ship = new(() => Prefab.From(static m => m.PirateShip()));

    private float _way;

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

    protected override void OnShown() => _way = 0;

    protected override void OnFrame()
    {
        if (_way >= 1)
            return;
        _way = MathF.Min(1, _way + Time.Delta / Seconds);
        Node.Position = Vector3.Lerp(s_offing, s_berth, 1 - MathF.Pow(1 - _way, 3));
    }
}
