using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Developer;

/// <summary>Tools that one press switches on, in this scene and all that follow, and the next one off.</summary>
internal static class Switchable
{
    /// <param name="create">The node with the tool.</param>
    public static void Toggle<T>(Func<Node> create) where T : Component
    {
        var running = SceneManager.FindComponent<T>();
        if (running is not null)
            running.Node.Destroy();
        else
            SceneManager.Keep(create());
        Tell(isOn: running is null);
    }

    /// <summary>Most of them show nothing by themselves.</summary>
    public static void Tell(bool isOn) => Notices.Show(isOn ? "On, until the next press" : "Off");
}
