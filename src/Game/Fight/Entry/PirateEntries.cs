using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Fight;
using Velmor.Ui;
using Velmor.World;

namespace Velmor.Fight;

/// <summary>Pirates before the village, and the way aboard their ship.</summary>
public static class PirateEntries
{
    public static void AddTo(Scene scene, UIController hub, CameraClickOnObject island)
    {
        var signs = new Overlay();
        scene.Add(new UiRoot(IslandSigns.LayerOrder - 1) { Name = "Raid signs", Children = { signs } });
        scene.Add(new Node("Raids") { Components = { new PirateController(hub, signs, Fight) } });
        island.Entries.Add(GuideNames.PirateShip, static _ => Fight());
    }

    private static void Fight()
    {
        // The first ones are a lesson, which brings its own.
        if (!Vars.tutorialMode)
        {
            var launch = FightLaunch.Begin(FightTypeEnum.PirateAttack, FightIds.Pirates);
            (launch.EnemyUnits, launch.Won) = (PirateDeck.Get(), PirateController.PlayerWon);
            GarrisonPanel.Prepare();
            return;
        }
        FightEntries.PredefinedFight(FightIds.Pirates);
    }
}
