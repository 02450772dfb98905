using System.Numerics;

namespace Velmor.Rules.LaneFight;

/// <summary>What can be shot at: a unit or a gate.</summary>
internal interface ITarget
{
    /// <summary>It is dead, or has fallen.</summary>
    bool IsGone { get; }

    /// <summary>The place to aim at from somewhere: of a gate, the nearest of its width.</summary>
    Vector2 SeenFrom(Vector2 place);
}
