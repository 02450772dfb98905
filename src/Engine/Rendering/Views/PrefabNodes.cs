/*
 * Turns a prefab into a node with its model, and each of its live parts into a child node. The
 * first method makes the parent and calls the second for each part, which chooses components by
 * the part's type. Putting the result into a scene is left to the caller.
 */
using System.Numerics;
using Velmor.Engine.Models;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Rendering.Views;

public static class PrefabNodes
{
    /// <summary>A node that shows the model, with children for the parts that move by themselves.</summary>
    public static Node CreateNode(this Prefab prefab, string name, ModelRole role = ModelRole.Moving)
    {
        var node = new Node(name) { Components = { new ModelView { Mesh = prefab.Mesh, Skeleton = prefab.Skeleton, Role = role } } };
        foreach (var (place, part) in prefab.LiveParts)
            node.AddChild(CreateNode(place, part));
        return node;
    }

    public static Node CreateNode(Matrix4x4 place, LivePart part)
    {
        Matrix4x4.Decompose(place, out var scale, out var rotation, out var position);
        // The rotation has to be set before the node is created in a scene, as Turning takes it as
        // its start then.
        var node = new Node(part.GetType().Name) { Position = position, Rotation = rotation, Scale = scale };
        // A part of another type gives a placed node without components.
        switch (part)
        {
            case TurningPart turning:
                node.Add(new ModelView { Mesh = turning.Mesh, CastsShadow = false });
                node.Add(new Turning { Axis = turning.Axis, DegreesPerSecond = turning.DegreesPerSecond });
                break;
            case WavingPart waving:
                node.Add(new ModelView { Mesh = waving.Mesh, CastsShadow = false });
                break;
            case SmokePart smoke:
                node.Add(new ParticleEmitter { Style = ParticleStyle.ChimneySmoke(smoke.Colour, smoke.Size), Rate = 2.2f });
                break;
        }
        return node;
    }
}
