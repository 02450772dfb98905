using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Ui;

namespace Velmor.Tutorials;

/// <summary>What the first hour adds to the island: somebody who explains it, raiders and pirates.</summary>
public static class IslandLessons
{
    /// <summary>After the home screen has got its buttons.</summary>
    public static void AddTo(Scene scene, UIController hub, CameraClickOnObject island)
    {
        var gate = new SceneOverrideTutorialPrefight { HideObjects = { hub.Screen.Buttons.FindChild("Book")! } };
        scene.Add(new Node("Lessons") { Components = { gate, new MiniNPCcharacter(hub, island) } });
    }
}
