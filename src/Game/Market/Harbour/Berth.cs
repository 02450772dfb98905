using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Picking;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Island;
using Velmor.Island.Scenery;

namespace Velmor.Market;

/// <summary>A ship's place in the harbour. The ship sails in and out; while it is away a buoy keeps the place.</summary>
public sealed class Berth : Component
{
    public const string Buoy = "Buoy";

    private const float Seconds = 6, Size = 0.8f, Mooring = 10, Outwards = -20;

    /// <summary>Seen from the berth.</summary>
    private static readonly Vector3 s_offing = new(-7, 0, 18), s_bend = new(0, 0, 8);

    private static readonly Lazy<Prefab> s_buoy = new(() => Prefab.From(static m =>
    {
        m.Cylinder(0, -0.2f, 0, 0.4f, 0.4f, 0.42f, 10, Palette.Red, 0.05f);
        m.Cylinder(0, 0.22f, 0, 0.34f, 0.1f, 0.62f, 10, Palette.White, 0.03f);
        m.Ball(0, 0.94f, 0, 0.13f, 0.13f, 0.13f, Palette.Gold, 1);
    }));

    private readonly Node _ship,
        _buoy = new(Buoy) { Tag = Buoy, Active = false, Components = { new BoxCollider { Size = new(1.6f, 2, 1.6f), Centre = new(0, 0.6f, 0) } } };
    private readonly Bobbing _waves = new() { Turn = Mooring };
    private readonly ModelView _view;
    private bool? _isHere;
    private float _way;

    /// <param name="tag">Of the ship.</param>
    private Berth(string tag, Prefab model)
    {
        var hull = model.CreateNode("Hull");
        _view = hull.Get<ModelView>()!;
        _view.ShadowHeight = 0;
        hull.Scale = new(Size);
        hull.Add(_waves);
        _ship = new Node(tag)
        {
            Tag = tag,
            Active = false,
            Components = { new BoxCollider { Size = new(2.2f, 4, 4.4f), Centre = new(0, 1.8f, 0) } },
            Children = { hull },
        };
        var float_ = s_buoy.Value.CreateNode("Float");
        float_.Add(new Bobbing());
        _buoy.AddChild(float_);
    }

    /// <summary>Where a sign hangs.</summary>
    public Vector3 Top => Node.WorldPosition + (IsHere ? _ship.Position + new Vector3(0, 4.3f, 0) : new Vector3(0, 1.4f, 0));

    public Node Ship => _ship;

    /// <summary>The tag of the ship, by which others know what a tap means.</summary>
    public string ShipTag { set => _ship.Tag = value; }

    /// <summary>Nobody owns it yet.</summary>
    public bool IsGhost { set => _view.Opacity = value ? 0.45f : 1; }

    /// <summary>The ship lies here, or is on its way in.</summary>
    public bool IsHere => _isHere == true;

    public static Berth AddTo(Scene scene, string tag, Vector2 place, Prefab model)
    {
        var berth = new Berth(tag, model);
        scene.Add(new Node("Berth") { Position = new(place.X, 0, place.Y), Components = { berth }, Children = { berth._ship, berth._buoy } });
        return berth;
    }

    /// <summary>What was so before the player came is so at once; what changes before his eyes takes its time.</summary>
    public void Show(bool isHere)
    {
        if (_isHere == isHere)
            return;
        if (_isHere is null)
            _way = isHere ? 1 : 0;
        else
            GameAudio.Play(isHere ? "ship_arrives" : "ship_leaves");
        _isHere = isHere;
        _ship.Active = isHere || _way > 0;
        _buoy.Active = !isHere;
        Place();
    }

    /// <summary>Shows it to the player.</summary>
    public void Visit() => CameraMover.CM?.GoToDestination(Node.WorldPosition);

    protected override void OnFrame()
    {
        if (_isHere is not { } isHere || _way == (isHere ? 1 : 0))
            return;
        _way = Math.Clamp(_way + (isHere ? 1 : -1) * Time.Delta / Seconds, 0, 1);
        _ship.Active = isHere || _way > 0;
        Place();
    }

    private void Place()
    {
        float way = IsHere ? 1 - MathF.Pow(1 - _way, 2) : 1 - (1 - _way) * (1 - _way), rest = 1 - way;
        _ship.Position = s_offing * (rest * rest) + s_bend * (2 * rest * way);
        // It comes in bow first and swings round for the last stretch, so that it can leave in style.
        float swing = Math.Clamp((way - 0.45f) / 0.55f, 0, 1);
        swing = swing * swing * (3 - 2 * swing);
        _waves.Turn = float.Lerp(IsHere ? Outwards + 180 : Outwards, Mooring, swing);
    }
}
