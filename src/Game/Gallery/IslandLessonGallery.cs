using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Tutorials;
using Velmor.Ui;

namespace Velmor.Gallery;

/// <summary>What the lessons show on the island, and what the helper explains later on: "Island Siege", "Island Samuel" and so on.</summary>
public static class IslandLessonGallery
{
    private static readonly (string Name, Action<SceneOverrideTutorialPrefight, MiniNPCcharacter> Begin)[] s_all =
    [
        ("Siege", static (gate, _) =>
        {
            gate.ShowTut2();
            gate.Besieged?.BringIntoView();
        }),
        ("Introduction", static (_, helper) => helper.StartScenario0b()),
        ("Pirates", static (gate, _) =>
        {
            gate.ShowPirateShip();
            CameraMover.CM?.GoToDestination(new(-8, 0, 14));
        }),
        ("Plus", static (_, helper) => helper.StartScenario2()),
        ("Quests", static (_, helper) => helper.StartScenario3()),
        ("Chests", static (_, helper) => helper.StartScenarioChest()),
        ("Daily", static (_, helper) => helper.StartScenarioNextDailyTask()),
        ("Samuel", static (_, helper) => helper.StartScenarioTraderSam()),
    ];

    public static void Register()
    {
        foreach (var (name, begin) in s_all)
            SceneManager.Register($"Island {name}", scene => HomeGallery.Build(scene, hub => Show(scene, hub, begin)));
    }

    private static void Show(Scene scene, UIController hub, Action<SceneOverrideTutorialPrefight, MiniNPCcharacter> begin)
    {
        var (gate, helper) = (new SceneOverrideTutorialPrefight(), new MiniNPCcharacter(hub, IslandControls.AddTo(scene)));
        scene.Add(new Node("Lessons") { Components = { gate, helper } });
        // After the gate has looked for itself what there is to show.
        gate.InvokeLater(() => begin(gate, helper), 2);
    }
}
