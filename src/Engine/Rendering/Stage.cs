using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Rendering;

/// <summary>What there is to draw: components put themselves on when they show and take themselves off when they hide.</summary>
internal static class Stage
{
    static Stage() => GameLoop.OnReset(Clear);

    public static List<Camera> Cameras { get; } = [];

    public static List<ModelView> Models { get; } = [];

    public static List<Sprites> Sprites { get; } = [];

    public static List<Ground> Grounds { get; } = [];

    public static List<Sea> Seas { get; } = [];

    public static List<Sun> Suns { get; } = [];

    private static void Clear()
    {
        Cameras.Clear();
        Models.Clear();
        Sprites.Clear();
        Grounds.Clear();
        Seas.Clear();
        Suns.Clear();
    }
}
