using System.Numerics;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Fight.Scenery;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Fight.Defence;

/// <summary>
/// The scenes "SetBaseDefence" and "SetShipDefence": the field of an attack, for the player to post guards on. They lie on
/// top of the island, which waits unseen.
/// </summary>
public static class DefenceScene
{
    public const string Village = "SetBaseDefence", Ship = "SetShipDefence";

    private const string VillageField = "Arena_BaseAttack", ShipField = "Arena_ShipAttack";

    /// <summary>Above the island's interface, below all windows.</summary>
    private const int LayerOrder = HomeScreen.LayerOrder + 100;

    /// <summary>So far away that neither sees the other.</summary>
    private static readonly Vector3 s_away = new(400, 0, 0);

    public static void Register()
    {
        SceneManager.Register(Village, static scene => Build(scene, VillageField, dock: 0), static _ => FightField.Prepare(VillageField));
        SceneManager.Register(Ship, static scene => Build(scene, ShipField, Vars.ActiveShip), static _ => FightField.Prepare(ShipField));
    }

    public static void OpenVillage()
    {
        UnifiedAnalyticsHelper.TrySendEvent("SetupDefense");
        Open(Village);
    }

    /// <summary>Of the ship at a dock, from 1.</summary>
    public static void OpenShip(int dock)
    {
        if (LoadBulkUserDataNew.bulkData?.Village.ships.ContainsKey(dock) != true)
        {
            Refusal.Raise(new("defence_no_ship"));
            return;
        }
        UnifiedAnalyticsHelper.TrySendEvent("Click On The Setup Ship Defense");
        Vars.ActiveShip = dock;
        Open(Ship);
    }

    private static void Open(string name)
    {
        if (CameraClickOnObject.cameraClickOnObject is not { block: false } island)
            return;
        island.block = true;
        UIController.uic?.OpenLoadingScreen();
        SceneManager.LoadAsync(name, onTop: true);
    }

    private static void Build(Scene scene, string arena, int dock)
    {
        var (field, ground) = FightField.Take(FightField.Load(arena).Arena);
        ground.Position = s_away;
        scene.Add(ground);
        var island = new HiddenIsland();
        DefenseSetupController controller = null!;
        var screen = new DefenseSetupScreen(Vars.read_lok(dock == 0 ? "defence_village" : "defence_ship"),
            Leave, () => controller.UnsetAll(), () => controller.Finish());
        var places = new Dictionary<int, DefenseSlot>();
        foreach (var (location, place) in DefencePlaces.Of(dock))
        {
            var slot = places[location] = new(location, screen.Places, slot => controller.Select(slot));
            scene.Add(new Node($"Place {location}") { Position = s_away + field.ToScene(place), Components = { slot } });
        }
        controller = new(dock, screen, places, Leave);
        if (dock > 0)
            screen.AddWay($"{BuildingIds.Headquarters}", Vars.read_lok("defence_to_village"), () => Change(OpenVillage));
        else if (LoadBulkUserDataNew.bulkData?.Village.ships.Keys.FirstOrDefault() is > 0 and var ship)
            screen.AddWay($"{TokenIds.TokenBuyShip}", Vars.read_lok("defence_to_ship"), () => Change(() => OpenShip(ship)));
        var root = new UiRoot(LayerOrder) { Name = "Defence", Children = { screen }, Components = { controller, new WayOut(screen.Back), island } };
        scene.Add(root);
        scene.Add(new Node("Camera") { Position = s_away, Components = { new Camera { Pitch = 45, Background = field.Background }, new DefenceView() } });
        UIController.uic?.AddCover(root);
        UIController.uic?.CloseLoadingScreen();

        void Leave() => SceneManager.Unload(scene.Name);

        void Change(Action open)
        {
            // The island has to be back first, but nobody there may take the chance to speak.
            UIController.uic?.OpenLoadingScreen();
            Leave();
            Follow(open);
        }

        // However long a frame takes: before the island is back, nothing opens.
        static void Follow(Action open) => UIController.uic?.InvokeLater(nameof(Follow), () =>
        {
            if (CameraClickOnObject.cameraClickOnObject is { block: true })
                Follow(open);
            else
                open();
        }, 0.1);
    }
}
