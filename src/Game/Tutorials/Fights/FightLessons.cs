using Velmor.Engine.Scenes;

namespace Velmor.Tutorials;

/// <summary>Who teaches in fights: the director of a new player's first ones, and a guide for whoever comes later.</summary>
public static class FightLessons
{
    /// <summary>Adds them to a fight's scene. Whoever is not needed there stays silent.</summary>
    public static void AddTo(Scene scene)
    {
        scene.Add(new Node("Lesson") { Components = { new PvPscene_tutorialOverride() } });
        scene.Add(new Node("Guide") { Components = { new Ph_TutorialController() } });
    }
}
