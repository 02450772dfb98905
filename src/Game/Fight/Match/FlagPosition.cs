using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Fight;

/// <summary>The flag at a gate: in the arena it sinks along its pole as the gate loses its strength.</summary>
public sealed class FlagPosition(bool isOwn) : Component
{
    private const float PoleHeight = 3.6f, Lowest = 0.7f;

    private Node _flag = null!;
    private float _shown = 1, _wanted = 1;

    /// <param name="fraction">Strength of the gate; 1 is a whole one.</param>
    public void SetFlagPosition(float fraction) => _wanted = Math.Clamp(fraction, 0, 1);

    protected override void OnCreated()
    {
        var team = isOwn ? Palette.Blue : Palette.Red;
        Node.AddChild(Prefab.From(m =>
        {
            m.Cylinder(0, 0, 0, 0.07f, 0.05f, PoleHeight, 8, Palette.LightWood);
            m.Knob(0, PoleHeight, 0, 0.12f);
        }).CreateNode("Pole"));
        _flag = Node.AddChild(Prefab.From(m => m.Flag(0, 0, 0, 0.2f, team, 1.25f)).CreateNode("Cloth"));
    }

    protected override void OnFrame()
    {
        _shown += (_wanted - _shown) * MathF.Min(1, Time.Delta * 4);
        _flag.Position = new Vector3(0, Lowest + (PoleHeight - 0.95f - Lowest) * _shown, 0);
    }
}
