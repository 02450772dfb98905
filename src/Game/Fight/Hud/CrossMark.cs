using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Fight;

/// <summary>Lies on the ground where nothing can be done.</summary>
internal static class CrossMark
{
    public static Node Create(Rgb colour)
    {
        var node = Prefab.From(m =>
        {
            m.Glow = 0.5f;
            foreach (int turn in new[] { -45, 45 })
                m.Box(0, 0.02f, 0, 1.5f, 0.08f, 0.26f, colour, 0.03f, turn);
        }).CreateNode("Cross");
        node.Get<ModelView>()!.CastsShadow = false;
        return node;
    }
}
