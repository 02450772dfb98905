using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Island.Scenery;

namespace Velmor.Tutorials;

/// <summary>Raiders around an area: storm clouds, their shield above, and a barricade on the bridge.</summary>
internal sealed class Siege
{
    private static readonly Vector4 s_storm = new(0.30f, 0.22f, 0.38f, 1);
    private static readonly Lazy<Prefab> s_barricade = new(() => Prefab.From(static m => m.Barricade(Palette.Red)));
    private static readonly Lazy<Prefab> s_shield = new(() => Prefab.From(static m => m.Shield(Palette.Red)));

    private readonly AreaClouds _clouds;
    private readonly Node _blocker, _shield;

    private Siege(AreaClouds clouds)
    {
        _clouds = clouds;
        var area = clouds.Area;
        var (from, to) = area.Bridge;
        var (place, along) = (Vector2.Lerp(from, to, 0.7f), to - from);
        _blocker = s_barricade.Value.CreateNode("Barricade");
        _blocker.Position = new(place.X, IslandMap.Meadow.Height + 0.3f, place.Y);
        _blocker.Heading = MathF.Atan2(along.X, along.Y) * 180 / MathF.PI;
        _shield = s_shield.Value.CreateNode("Raiders' shield");
        _shield.Position = new(area.Hub.X + 3, area.Land.Height + 4.4f, area.Hub.Y + 4.6f);
        _shield.Scale = new(2.2f);
        var look = _shield.Get<ModelView>()!;
        (look.Outlined, look.CastsShadow) = (true, false);
        _shield.Add(new Bobbing { Turn = -18 });
        _blocker.Active = _shield.Active = false;
        Node.AddChild(_blocker);
        Node.AddChild(_shield);
    }

    public Node Node { get; } = new("Siege");

    public static Siege? Around(int key) =>
        SceneManager.Find($"Clouds {key}")?.Get<AreaClouds>() is { } clouds ? new(clouds) : null;

    public void Begin()
    {
        _blocker.Active = _shield.Active = true;
        _clouds.Tint = s_storm;
    }

    public void OpenWay() => _blocker.Active = false;
}
