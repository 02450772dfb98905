using System.Numerics;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Island.Scenery;

namespace Velmor.World;

/// <summary>Clouds that pass nearer than the sea, and the airship that the player came with.</summary>
public sealed class MapSky : Component
{
    private const float Nearness = 0.12f, Tilt = 10, SecondsOfTilt = 0.5f;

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

        // It keeps to the lower left of the view, over whatever lies there.
        float time = (float)Time.Now, half = ViewPlane.ToCameraHeight(camera.Zoom) / 2, aspect = Screen.Size.X / MathF.Max(1, Screen.Size.Y);
        _airship.Position = middle + new Vector3(-half * aspect * 0.66f, 3.4f + MathF.Sin(time * 0.8f) * 0.25f, half * 0.75f);
        _airship.Rotation = Quaternion.CreateFromYawPitchRoll(0.3f, LoadWorldMap.Lean, (_tilt + MathF.Sin(time * 0.6f) * 1.5f) * MathF.PI / 180);
    }
}
