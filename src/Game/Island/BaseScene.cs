using Velmor.Engine.Scenes;
using Velmor.Island.Scenery;
using Velmor.Net;

namespace Velmor.Island;

/// <summary>The scene "Base": the player's own island.</summary>
public static class BaseScene
{
    public static void Build(Scene scene)
    {
        IslandScenery.Build(scene);
        scene.Add(new Node("Buildings") { Components = { new BuildingsController() } });
        scene.Add(new Node("Connection") { Components = { new WebExceptionReseter() } });
    }
}
