using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Island.Scenery;

/// <summary>Hangs over a place for as long as the player has not earned his way in.</summary>
/// <param name="tag">The place's, by which <see cref="IslandEntries"/> knows it.</param>
/// <param name="above">Where it hangs, from the place.</param>
public sealed class Padlock(string tag, Vector3 above) : Component
{
    private const float Size = 1.4f;
    private const double Pause = 0.5;

    private Node _lock = null!;

    /// <summary>The same lock wherever something is closed.</summary>
    public static Node Create(Vector3 place, float size)
    {
        var padlock = Symbol.Lock.Model().CreateNode("Lock");
        (padlock.Position, padlock.Scale, padlock.Heading) = (place, new(size), -18);
        var view = padlock.Get<ModelView>()!;
        (view.Outlined, view.CastsShadow) = (true, false);
        return padlock;
    }

    protected override void OnStarted()
    {
        _lock = Node.AddChild(Create(above, Size));
        Look();
        InvokeLater(nameof(Look), Look, Pause, repeatEvery: Pause);
    }

    private void Look() => _lock.Active = !IslandEntries.IsOpen(tag);
}
