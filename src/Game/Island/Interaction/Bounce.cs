using System.Collections;
using System.Numerics;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Island;

/// <summary>A short jump that answers a tap. Now and then a building jumps by itself: the island is alive.</summary>
public sealed class Bounce : Component
{
    private const float Seconds = 0.34f;

    private Node? _copy;
    private double _next = NextTime();

    /// <param name="height">The share of its size by which it swells.</param>
    public void Start(float height = 0.13f)
    {
        StopRoutine(nameof(Jump));
        _copy?.Destroy();
        Run(nameof(Jump), Jump(height));
    }

    protected override void OnFrame()
    {
        if (Time.Now < _next)
            return;
        _next = NextTime();
        if (Get<BuildingSlot>()?.Building is { state: not (Building.State.Building or Building.State.Upgrading) })
            Start(0.07f);
    }

    private static double NextTime() => Time.Now + 15 + Random.Shared.NextDouble() * 15;

    /// <summary>
    /// Scenery is drawn once and kept, and taking something out of it costs many frames: so a copy swells over it
    /// and is never smaller than what it hides.
    /// </summary>
    private IEnumerator Jump(float height)
    {
        _copy = new Node("Jumping");
        foreach (var still in Node.Children.Select(static child => child.Get<ModelView>())
            .OfType<ModelView>().Where(static view => view.Role == ModelRole.Scenery))
        {
            _copy.AddChild(new Node
            {
                Position = still.Node.Position,
                Rotation = still.Node.Rotation,
                Scale = still.Node.Scale,
                Components = { new ModelView { Mesh = still.Mesh, CastsShadow = false } },
            });
        }
        Node.AddChild(_copy);
        for (float time = 0; time < Seconds; time += Time.UnscaledDelta)
        {
            float swing = MathF.Abs(MathF.Sin(time / Seconds * MathF.PI * 2)) * (1 - time / Seconds) * height;
            _copy.Scale = new Vector3(1.002f + swing * 0.5f, 1.002f + swing, 1.002f + swing * 0.5f);
            yield return null;
        }
        _copy.Destroy();
    }
}
