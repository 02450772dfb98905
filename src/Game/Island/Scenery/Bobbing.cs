/*
 * Sways a node around the place it had on creation; each frame works out the pose anew from the
 * clock, so no error builds up.
 */
using System.Numerics;
using Velmor.Engine.Scenes;

namespace Velmor.Island.Scenery;

/// <summary>Rocks its node on the waves.</summary>
public sealed class Bobbing : Component
{
    private Vector3 _rest;

    /// <summary>Where the bow points, in degrees.</summary>
    public float Turn { get; set; }

    protected override void OnCreated() => _rest = Node.Position;

    protected override void OnFrame()
    {
        // The resting x shifts the waves, so nodes at different x do not rock in step.
        float time = (float)Time.Now, phase = _rest.X;
        Node.Position = _rest + new Vector3(0, MathF.Sin(time * 1.1f + phase) * 0.06f, 0);
        Node.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, Turn * MathF.PI / 180)
            * Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.Sin(time * 0.7f + phase * 2) * 0.02f)
            * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Sin(time * 0.9f + phase) * 0.045f);
    }
}
