using System.Collections;
using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Picking;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Island.Scenery;
using Velmor.Quests;

namespace Velmor.Events;

/// <summary>The balloon itself: comes in over the sea, sways at its post, and leaves when its basket is empty.</summary>
public sealed class BalonLogic : Component
{
    private const float Arrival = 3.2f, Departure = 2.6f, Swing = 1;

    private static readonly Vector2 s_post = new(14.9f, 6.1f);
    private static readonly Vector3 s_moored = new(0, 1.5f, 0), s_away = new(16, 12, 2);

    private static readonly Lazy<Prefab> s_balloon = new(() => Prefab.From(static m => m.HotAirBalloon())), s_mooring = new(() => Prefab.From(static m =>
    {
        m.Cylinder(0, 0, 0, 0.12f, 0.1f, 1.1f, 8, Palette.Wood, 0.02f);
        m.Cylinder(0, 0.82f, 0, 0.17f, 0.17f, 0.12f, 8, Palette.Gold);
        m.Box(0.55f, 0, 0.2f, 0.5f, 0.34f, 0.44f, Palette.LightWood, 0.03f, 14);
    }));

    private readonly Node _balloon = s_balloon.Value.CreateNode("Balloon");
    private readonly BoxCollider _touch = new();
    private float _swing;
    private bool _isMoving;

    /// <summary>Where its sign hangs: over the balloon, or over its empty post.</summary>
    public Vector3 Top => IsHere ? _balloon.WorldPosition + new Vector3(0, 6.1f, 0) : Node.WorldPosition + new Vector3(0, 1.6f, 0);

    public bool IsHere { get; private set; }

    /// <summary>Places the post; the balloon is not there yet.</summary>
    public static BalonLogic AddTo(Scene scene)
    {
        var post = s_mooring.Value.CreateNode("Mooring");
        (post.Tag, post.Position) = (GuideNames.Balloon, new(s_post.X, IslandMap.HeightAt(s_post), s_post.Y));
        var balloon = post.Add(new BalonLogic());
        scene.Add(post);
        return balloon;
    }

    public void Arrive()
    {
        if (IsHere)
            return;
        IsHere = _balloon.Active = true;
        GameAudio.Play("balloon_near");
        Run(nameof(Fly), Fly(s_away, s_moored, Arrival));
    }

    /// <summary>The player has touched it: it swings, and the basket opens.</summary>
    public void StartSwinging()
    {
        GameAudio.Play("balloon_tap");
        _swing = Swing;
    }

    public IEnumerator GoBalonGo()
    {
        GameAudio.Play("balloon_near", gain: 0.6f);
        yield return Run(nameof(Fly), Fly(s_moored, s_away with { X = -s_away.X }, Departure));
        IsHere = _balloon.Active = false;
    }

    protected override void OnCreated()
    {
        Node.AddChild(_balloon).Active = false;
        _balloon.Position = s_away;
        Node.Add(_touch);
    }

    protected override void OnFrame()
    {
        // The farm behind an empty post wants to be tapped, too.
        _touch.Size = IsHere ? new(3.2f, 7.6f, 3.2f) : new(1.4f);
        _touch.Centre = new(0, _touch.Size.Y / 2, 0);
        float time = (float)Time.Now;
        _swing = MathF.Max(0, _swing - Time.Delta / 1.6f);
        float lean = 0.035f * MathF.Sin(time * 0.9f) + _swing * 0.3f * MathF.Sin(time * 9);
        _balloon.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, lean) * Quaternion.CreateFromAxisAngle(Vector3.UnitY, -0.4f);
        if (!_isMoving && IsHere)
            _balloon.Position = s_moored + new Vector3(0, 0.14f * MathF.Sin(time * 1.3f), 0);
    }

    private IEnumerator Fly(Vector3 from, Vector3 to, float seconds)
    {
        _isMoving = true;
        for (float share = 0; share < 1; share += Time.Delta / seconds)
        {
            // It gathers speed when it leaves and brakes when it comes.
            float way = to == s_moored ? 1 - MathF.Pow(1 - share, 3) : share * share;
            _balloon.Position = Vector3.Lerp(from, to, way);
            yield return null;
        }
        _isMoving = false;
    }
}
