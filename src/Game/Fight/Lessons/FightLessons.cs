using Velmor.Engine.Scenes;

namespace Velmor.Fight;

/// <summary>Who teaches in fights: the director of a new player's first ones, and a guide for whoever comes later.</summary>
public static class FightLessons
{
    /// <summary>Starts each of them on its own. Some of them no player meets.</summary>
    public static IReadOnlyDictionary<string, Action> All { get; } = new Dictionary<string, Action>
    {
        ["First fight"] = static () => PvPscene_tutorialOverride.Rehearse(1, static director => director.Scenario0C()),
        ["Pirates"] = static () => PvPscene_tutorialOverride.Rehearse(3, static director => director.Scenario3C()),
        ["Three cards"] = static () => PvPscene_tutorialOverride.Rehearse(1, static director => director.Scenario1C()),
        ["Classes"] = static () => PvPscene_tutorialOverride.Rehearse(2, static director => director.Scenario2C()),
        ["Hold the line"] = static () => PvPscene_tutorialOverride.Rehearse(3, static director => director.Scenario3Cd()),
        ["Step by step"] = Ph_TutorialController.Begin,
        ["Test fight"] = static () => PvPscene_tutorialOverride.Rehearse(10, static director => director.SetupTestScene()),
    };

    /// <summary>Adds them to a fight's scene. Whoever is not needed there stays silent.</summary>
    public static void AddTo(Scene scene)
    {
        scene.Add(new Node("Lesson") { Components = { new PvPscene_tutorialOverride() } });
        scene.Add(new Node("Guide") { Components = { new Ph_TutorialController() } });
    }
}
