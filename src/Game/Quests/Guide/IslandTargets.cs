using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Steps that end with a tap on the island.</summary>
internal static class IslandTargets
{
    private const float Door = 0.9f, BubbleOverRoof = 4;

    public static GuideStep Building(Building building, Func<bool>? until = null) => Place(building.Slot.Node, Door, until);

    public static GuideStep Slot(BuildingSlot slot) => Place(slot.Node, height: 0.3f);

    public static GuideStep Place(Node place) => Place(place, height: 1);

    /// <summary>Goods that are ready: the sign over the roof takes them without opening the window, the house itself if there is no sign.</summary>
    public static GuideStep Ready(Building building) => new()
    {
        Target = new PlaceTarget(building.Slot.Node, UiRoot.Find($"Ready {building.Location}") is null ? Door : BubbleOverRoof, () => CameraClickOnObject.cameraClickOnObject?.Collect(building), () => Show(building.Slot.Node)),
        Until = () => building.QueueBalance == 0,
    };

    private static GuideStep Place(Node place, float height, Func<bool>? until = null) => new()
    {
        Target = new PlaceTarget(place, height, () => CameraClickOnObject.cameraClickOnObject?.HitSorter(place), () => Show(place)),
        Until = until,
    };

    private static void Show(Node place)
    {
        Modals.CloseAll();
        CameraMover.CM?.GoToDestination(place.WorldPosition);
    }
}
