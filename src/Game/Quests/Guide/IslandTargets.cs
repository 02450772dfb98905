using System.Numerics;
using SkiaSharp;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Steps that end with a tap on the island.</summary>
internal static class IslandTargets
{
    private const float Door = 1.25f, Basket = 3.8f, Cabin = 3.2f, Sign = 5, InSight = 0.6f;

    private const string UnlockedArea = "UnlockIsland";

    public static GuideStep Building(Building building, Func<bool>? until = null) => Place(building.Slot.Node, Door, until, $"{building.Id}");

    public static GuideStep Slot(BuildingSlot slot) => Place(slot.Node, height: 0.3f, icon: "Hammer");

    /// <summary>A balloon is not caught by its post, and before the lookout's feet hang the signs of merchants.</summary>
    public static GuideStep Place(Node place) =>
        Place(place, place.Tag switch { GuideNames.Balloon => Basket, GuideNames.Defence => Cabin, _ => 1 }, icon: IconOf(place.Tag));

    /// <summary>An area under clouds, by its key; nothing once the clouds are gone.</summary>
    public static GuideStep? Area(int key) => SceneManager.Find($"Clouds {key}") is { } clouds ? Place(clouds) : null;

    /// <summary>Name of the sign over a roof that says that goods are ready.</summary>
    public static string SignOf(Building building) => $"Ready {building.Location}";

    /// <summary>Goods that are ready: the sign over the roof takes them without opening the window, the house itself if there is no sign.</summary>
    public static GuideStep Ready(Building building)
    {
        string sign = SignOf(building);
        int ready = building.QueueBalance;
        // Not before it is in the store, where the next step counts it. A piggy bank is never empty for long: less is enough.
        bool IsTaken() => building is { IsWaiting: false, QueueBalance: var left } && (left == 0 || left < ready)
            && BuildingsController.bcc is not { IsReading: true };
        return building.QueueBalance > Store.FreeRoom(building) ? new() { Refusal = Store.Full(building) }
            : UiRoot.Find(sign) is null ? Building(building, IsTaken)
            : new()
            {
                Target = new WidgetTarget(sign, () => Show(building.Slot.Node, Sign), $"{building.currentProductID}", building.Slot.Node),
                Until = IsTaken,
            };
    }

    private static string IconOf(string tag) => tag switch
    {
        GuideNames.WorldMap => "Airship",
        GuideNames.PirateShip => "CocoPirate",
        GuideNames.Samuel or GuideNames.Karlos or GuideNames.Mike or GuideNames.OwnShip or GuideNames.Port or GuideNames.BuyShipSign => "Ship",
        GuideNames.Balloon => $"{TokenIds.TokenStarterPack}",
        GuideNames.Defence => "Shield",
        UnlockedArea => "Lock",
        _ => "search",
    };

    private static GuideStep Place(Node place, float height, Func<bool>? until = null, string icon = "search") => new()
    {
        Target = new PlaceTarget(place, height, () => CameraClickOnObject.cameraClickOnObject?.HitSorter(place), () => Show(place, height), icon),
        Until = until,
    };

    /// <summary>What is well in sight stays where it is: an island that jumps is hard to learn.</summary>
    /// <param name="place">What the camera looks at if it has to move.</param>
    /// <param name="height">How far above it the finger points.</param>
    private static void Show(Node place, float height)
    {
        Modals.CloseAll();
        if (CameraMover.CM is not { } camera)
            return;
        var point = ViewPlane.FromScene(place.WorldPosition + new Vector3(0, height, 0));
        var away = Vector2.Abs(point - camera.Goal) / camera.Zoom;
        if (away.Y > InSight || away.X > InSight * Screen.Size.X / Screen.Size.Y || PlaceTarget.LiesUnder(Seen()) || IsHidden())
            camera.GoToDestination(place.WorldPosition);
        if (IsHidden())
            camera.ComeTo(place.WorldPosition);

        // Where the view arrives, which may still be on its way.
        SKPoint Seen()
        {
            var (room, from) = (UiRoot.ScreenSize, (point - camera.Goal) / camera.Zoom);
            return new((room.Width + from.X * room.Height) / 2, (1 - from.Y) * room.Height / 2);
        }

        // Quests, buttons and running work step aside for whoever speaks, and come back. A gap between two of them is no good place, either.
        bool IsHidden() => UIController.uic is { } hub
            && hub.Screen.Children.OfType<Widget>().Any(part => part.ActiveInTree && part.ScreenBounds.Contains(Seen() + part.Offset));
    }
}
