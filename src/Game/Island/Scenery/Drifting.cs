/*
 * Sways a node around the place it had on creation, by up to 0.35 sideways and 0.12 in height,
 * worked out from the clock.
 */
using System.Numerics;
using Velmor.Engine.Scenes;

namespace Velmor.Island.Scenery;

/// <summary>Moves a cloud slowly to and fro.</summary>
public sealed class Drifting : Component
{
    private Vector3 _rest;

    public float Phase { get; set; }

    protected override void OnCreated() => _rest = Node.Position;

    protected override void OnFrame()
    {
        float time = (float)Time.Now;
        Node.Position = _rest + new Vector3(MathF.Sin(time * 0.25f + Phase) * 0.35f, MathF.Sin(time * 0.4f + Phase) * 0.12f, 0);
    }
}
