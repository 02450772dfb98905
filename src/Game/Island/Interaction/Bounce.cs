using System.Collections;
using System.Numerics;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Island;

/// <summary>A short jump that answers a tap.</summary>
public sealed class Bounce : Component
{
    private const float Seconds = 0.34f;

    public void Start()
    {
        StopRoutine(nameof(Jump));
        Run(nameof(Jump), Jump());
    }

    private IEnumerator Jump()
    {
        // Scenery is drawn once and kept; what moves has to leave it meanwhile.
        var still = Node.GetAllInChildren<ModelView>().Where(view => view.Role == ModelRole.Scenery).ToArray();
        foreach (var view in still)
            view.Role = ModelRole.Moving;
        for (float time = 0; time < Seconds; time += Time.UnscaledDelta)
        {
            float swing = MathF.Sin(time / Seconds * MathF.PI * 3) * (1 - time / Seconds) * 0.1f;
            Node.Scale = new Vector3(1 - swing * 0.6f, 1 + swing, 1 - swing * 0.6f);
            yield return null;
        }
        Node.Scale = Vector3.One;
        foreach (var view in still.Where(view => view.Exists()))
            view.Role = ModelRole.Scenery;
    }
}
