/*
 * Works out its node's rotation anew from game time in each frame, so rounding errors do not add
 * up.
 */
using System.Numerics;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Rendering.Views;

/// <summary>Turns its node for ever.</summary>
public sealed class Turning : Component
{
    private Quaternion _start;

    public Vector3 Axis { get; set; } = Vector3.UnitY;

    public float DegreesPerSecond { get; set; } = 40;

    /// <summary>
    /// Taken once: a rotation set later is overwritten by the next frame.
    /// </summary>
    protected internal override void OnCreated() => _start = Node.Rotation;

    protected internal override void OnFrame() =>
        Node.Rotation = _start * Quaternion.CreateFromAxisAngle(Axis, (float)(Time.Now * DegreesPerSecond % 360) * MathF.PI / 180);
}
