using System.Collections;
using System.Numerics;
using Velmor.Engine.Picking;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Ui;
using Zurazar;

namespace Velmor.World;

/// <summary>The airship that waits before the harbour, and takes off for the world map.</summary>
public sealed class LoadWorldMap(Action fly) : Component
{
    public const string Tag = IslandEntries.Airship;

    /// <summary>It leans back, so that one sees basket and wings under the dough.</summary>
    public const float Lean = -0.4f;

    private const float SecondsToTakeOff = 1, Turn = 0.35f;

    private static readonly Vector3 s_mooring = new(-11, 1.8f, 14);

    private float _gone;
    private bool _isLeaving;

    public static Node Create(Action fly)
    {
        var airship = MapModels.Airship.CreateNode("Airship");
        (airship.Tag, airship.Scale, airship.Position) = (Tag, new(1), s_mooring);
        airship.Get<ModelView>()!.ShadowHeight = 0;
        airship.Add(new SphereCollider { Radius = 2, Centre = new(0, 1.6f, 0) });
        airship.Add(new LoadWorldMap(fly));
        return airship;
    }

    public void LoadWorldMapScene()
    {
        if (_isLeaving)
            return;
        _isLeaving = true;
        AudioContorller.PlayAirplaneSound();
        UnifiedAnalyticsHelper.TrySendEvent("Click On The Transporter Plane ");
        Run(TakeOff());
    }

    protected override void OnFrame()
    {
        float time = (float)Time.Now, share = _gone * _gone;
        Node.Position = s_mooring + new Vector3(share * 16, MathF.Sin(time * 0.9f) * 0.15f + share * 5, 0);
        Node.Rotation = Quaternion.CreateFromYawPitchRoll(Turn, Lean, MathF.Sin(time * 0.7f) * 0.03f + _gone * 0.25f);
    }

    private IEnumerator TakeOff()
    {
        while (_gone < 1)
        {
            _gone += Time.Delta / SecondsToTakeOff;
            yield return null;
        }
        fly();
    }
}
