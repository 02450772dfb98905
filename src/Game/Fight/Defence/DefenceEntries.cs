using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Ui;

namespace Velmor.Fight.Defence;

/// <summary>The ways from the island to its defence, and to that of a ship.</summary>
public static class DefenceEntries
{
    public static void AddTo(Scene scene, UIController hub, CameraClickOnObject island)
    {
        scene.Add(new Node("Lookout") { Components = { new Lookout() } });
        island.Entries.Add(GuideNames.Defence, static _ => DefenceScene.OpenVillage());
        // Whatever has this tag leads to the defence of the ship that was chosen last.
        island.Entries.Add(DefenceScene.Ship, static _ => DefenceScene.OpenShip(Math.Max(1, Vars.ActiveShip)));
    }
}
