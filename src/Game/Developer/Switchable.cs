using Velmor.Engine.Scenes;

namespace Velmor.Developer;

/// <summary>Tools that one press switches on, in this scene and all that follow, and the next one off.</summary>
internal static class Switchable
{
    /// <param name="create">The node with the tool.</param>
    public static void Toggle<T>(Func<Node> create) where T : Component
    {
        if (SceneManager.FindComponent<T>() is { } running)
            running.Node.Destroy();
        else
            SceneManager.Keep(create());
    }
}
