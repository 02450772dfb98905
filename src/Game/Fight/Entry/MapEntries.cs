using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Island.Scenery;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Ui;
using Velmor.World;

namespace Velmor.Fight;

/// <summary>The ways between the world map, fights and the island.</summary>
public static class MapEntries
{
    public static WorldMapWays Ways { get; } = new(GarrisonPanel.Prepare,
        static () => PreFightCanvas.instance.defaultPanel.FlyHome(), static () => PreFightLoadingPanel.TappedToContinue);

    /// <summary>Adds the airship to the island.</summary>
    public static void AddTo(Scene scene, UIController hub, CameraClickOnObject island)
    {
        var airship = LoadWorldMap.Create(static () => PreFightCanvas.instance.OpenPreFightLoadingScreen(FightTypeEnum.Arena, PreFightLoadingPanel.WorldMap));
        airship.Add(new Padlock(LoadWorldMap.Tag, new(0, 1.5f, 1.5f)));
        scene.Add(airship);
        hub.Screen.SideButtons.Offer("Airship", Vars.read_lok("map_button"),
            () => Board(island, airship), static () => IslandEntries.IsOpen(LoadWorldMap.Tag));
        island.Entries.Add(LoadWorldMap.Tag, static airship => airship.Get<LoadWorldMap>()!.LoadWorldMapScene());
    }

    private static void Board(CameraClickOnObject island, Node airship)
    {
        CameraMover.CM?.GoToDestination(airship.WorldPosition);
        island.Entries.Open(airship);
    }
}
