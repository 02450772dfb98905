using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Rules.Fight.Arenas;

namespace Velmor.Fight.Scenery;

/// <summary>One side's gate. Its door is whole until it is broken.</summary>
public sealed class FieldGate(GateSite site, int side, bool isOwn) : Component
{
    /// <summary>A gate looks a little towards the camera, so that its door can be seen.</summary>
    private const float Turn = 24;

    private Prefab[]? _parts;
    private Node? _whole, _broken;
    private bool _isBroken;

    public int Side { get; } = side;

    public bool Broken
    {
        get => _isBroken;
        set
        {
            _isBroken = value;
            if (_whole is null || _broken is null)
                return;
            _whole.Active = !value;
            _broken.Active = value;
        }
    }

    /// <summary>Makes its models; not bound to the main thread.</summary>
    public void Build()
    {
        var team = isOwn ? Palette.Blue : Palette.Red;
        _parts = new Action<MeshBuilder>[] { m => m.Gate(site.Style, team), m => m.GateDoor(site.Style, team), m => m.BrokenDoor(site.Style) }
            .AsParallel().AsOrdered().Select(part => Prefab.From(part)).ToArray();
    }

    protected override void OnCreated()
    {
        if (_parts is null)
            Build();
        Node.Position = new(site.At.X + (Side == 0 ? -0.7f : 0.7f), FightField.GroundHeight, -site.At.Y);
        Node.Heading = Side == 0 ? -Turn : 180 + Turn;
        Node.AddChild(_parts![0].CreateNode("Gate", ModelRole.Scenery));
        _whole = Node.AddChild(_parts[1].CreateNode("Door", ModelRole.Scenery));
        _broken = Node.AddChild(_parts[2].CreateNode("Broken door", ModelRole.Scenery));
        Broken = _isBroken;
    }
}
