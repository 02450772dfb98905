using System.Numerics;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Island.Scenery;

namespace Velmor.World;

/// <summary>Clouds that pass nearer than the sea, and the airship that the player came with.</summary>
/// <param name="islands">With the ships: none of them may hide behind the airship.</param>
public sealed class MapSky(Node islands) : Component
{
    private const float Nearness = 0.12f, Tilt = 10, SecondsOfTilt = 0.5f;

    /// <summary>From the corner of the view to the airship, and how much of it shows before somebody.</summary>
    private static readonly Vector2 s_fromCorner = new(9, 5);
    private const float Faint = 0.3f, Room = 3.4f;

    private static readonly Vector3[] s_clouds =
        [new(-34, 5, -27), new(-19, 6, -31), new(36, 5, 24), new(39, 6, 1), new(-38, 6, 3), new(17, 5, 30), new(-8, 5, 31), new(6, 6, -33)];

    private readonly Node _clouds = new("Clouds");
    private Node? _airship;
    private Vector2 _last;
    private float _tilt, _goal, _sincePan;

    /// <summary>After the camera.</summary>
    public override int Order => 20;

    protected override void OnCreated()
    {
        Node.AddChild(_clouds);
        for (int i = 0; i < s_clouds.Length; i++)
        {
            var cloud = _clouds.AddChild(MapModels.Cloud(i).CreateNode("Cloud", ModelRole.Cloud));
            cloud.Position = s_clouds[i];
            cloud.Scale = new(1.5f + i % 3 * 0.35f);
            cloud.Add(new Drifting { Phase = i * 1.9f });
        }
        _airship = Node.AddChild(MapModels.Airship.CreateNode("Airship"));
        _airship.Get<ModelView>()!.ShadowHeight = 0;
        _last = CameraMover.CM?.View ?? default;
    }

    protected override void OnLateFrame()
    {
        if (CameraMover.CM is not { } camera || _airship is null)
            return;
        var middle = ViewPlane.ToScene(camera.View);
        _clouds.Position = -middle * Nearness;

        float moved = camera.View.X - _last.X;
        _last = camera.View;
        _sincePan += Time.UnscaledDelta;
        if (MathF.Abs(moved) > 0.05f)
            (_goal, _sincePan) = (moved > 0 ? -Tilt : Tilt, 0);
        else if (_sincePan > SecondsOfTilt)
            _goal = 0;
        _tilt += (_goal - _tilt) * MathF.Min(1, Time.UnscaledDelta * 2);

        // It keeps to the lower left corner of the view.
        float time = (float)Time.Now, aspect = Screen.Size.X / MathF.Max(1, Screen.Size.Y);
        var corner = camera.View - new Vector2(camera.Zoom * aspect, camera.Zoom);
        _airship.Position = ViewPlane.ToScene(corner + s_fromCorner, 3.4f + MathF.Sin(time * 0.8f) * 0.25f);
        _airship.Rotation = Quaternion.CreateFromYawPitchRoll(0.3f, LoadWorldMap.Lean, (_tilt + MathF.Sin(time * 0.6f) * 1.5f) * MathF.PI / 180);
        var view = _airship.Get<ModelView>()!;
        view.Opacity += ((HidesSomebody() ? Faint : 1) - view.Opacity) * MathF.Min(1, Time.UnscaledDelta * 6);
    }

    private bool HidesSomebody()
    {
        // What flies so high covers the water behind it.
        var covered = ViewPlane.ToScene(ViewPlane.FromScene(_airship!.Position));
        return islands.GetAllInChildren<WorldMapEnemy>().Any(enemy => Vector3.Distance(enemy.Node.WorldPosition, covered) < Room);
    }
}
