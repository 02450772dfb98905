using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Ui;

namespace Velmor.Events;

/// <summary>What the island gives away: the balloon, lunchboxes, mines, the wheel of fortune, and films that pay.</summary>
public static class IslandPrizes
{
    /// <summary>Adds them to a scene with a home screen.</summary>
    public static void AddTo(Scene scene, UIController hub, CameraClickOnObject island)
    {
        var balloon = BalonLogic.AddTo(scene);
        scene.Add(new Node("Prizes")
        {
            Components =
            {
                new RewardController(hub, island, balloon),
                new RewardWheel(hub),
                new IslandChests(hub),
                new RewardMine(),
                new HouseAdverts(),
            },
        });
    }
}
