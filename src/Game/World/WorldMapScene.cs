using System.Numerics;
using Velmor.Analytics;
using Velmor.Engine.Picking;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Events;
using Velmor.Island;
using Velmor.Market;
using Velmor.Model;
using Velmor.Net;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.World;
using Velmor.Social;
using Velmor.Ui;

namespace Velmor.World;

/// <summary>The scene "WorldMap": the sea around the player's island, with whoever sails and lives on it.</summary>
public static class WorldMapScene
{
    public const string Name = "WorldMap";

    private const string HomeTag = "Home";
    private const float Farthest = 65;

    public static Task Prepare(IProgress<float> progress) => MapModels.Prepare();

    public static void Build(Scene scene, WorldMapWays ways)
    {
        scene.Add(new Node("Music") { Components = { new SceneMusic { Music = "map", Ambience = "waves" } } });
        scene.Add(new Node("Gulls")
        {
            Components = { new SceneSound { Names = ["SeaGullAudio", "SeaGullAudio2"], After = 12, Every = 50, Spread = 0.6, Gain = 0.35f } },
        });
        scene.Add(new Node("Light") { Components = { new Sun(), new Sea { Deep = new(0.03f, 0.27f, 0.47f) } } });
        scene.Add(new Node("Ground") { Position = new(0, 0, -2), Components = { new Ground { Size = 76 } } });
        AddEdges(scene);
        var islands = scene.Add(new Node("Islands") { Components = { new WorldMapIslandHolder() } });

        var hub = HomeScreen.AddTo(scene);
        var soup = new CounterPill($"{KingSoup.Id}")
        {
            Name = "King soup",
            MinWidth = 96,
            AlignY = Align.Start,
            Tip = EntityNames.Of(KingSoup.Id),
            Clicked = () => Tiles.Explain(KingSoup.Id),
        };
        hub.Screen.Header.Add(soup);
        hub.OpenRanking = () => PvPelo.OpenRankPanel(hub).LogFailure();
        scene.Add(new Node("Shop") { Components = { new IslandShop(hub) } });
        var home = hub.Screen.Buttons.Offer(10, "Airship", Vars.read_lok("map_home"), ButtonKind.Act, ways.FlyHome, isMain: true);
        home.Components.Add(new WayOut(home));

        scene.Add(new Node("Camera")
        {
            Components =
            {
                new Camera(), new CameraMover(), new CameraHandler(), new MapGuide(),
                new ClickOnWorldMap(place =>
                {
                    if (place.Tag == HomeTag)
                        ways.FlyHome();
                    else if (place.Get<WorldMapEnemy>() is { } enemy)
                        Open(enemy);
                }),
            },
        });
        scene.Add(new Node("Sky") { Components = { new MapSky(islands) } });
        var signs = new Overlay();
        scene.Add(new UiRoot(IslandSigns.LayerOrder) { Name = "Signs", Children = { signs } });
        scene.Add(new Node("Visit")
        {
            Components =
            {
                new KingSoupSetter(soup), new WMPatrickInfo(hub, ways.HasLanded, Open), new DailyEventController(), new WorldMapEvents(hub, ways.HasLanded),
                new QuestNotices(isHome: false), new WebExceptionReseter(), new AnalyticsController(), new HouseAdverts(),
                new Arrival(() =>
                {
                    UiRoot.Sound?.Invoke("map_open");
                    CameraMover.CM?.ZoomTo(Farthest, default, atOnce: true);
                    foreach (var enemy in islands.GetAllInChildren<WorldMapEnemy>().ToArray())
                        enemy.Node.Add(new EnemySign(enemy, signs, () => Open(enemy)));
                    if (PlayerQuests.IsRunning(QuestIds.WorldMap))
                        QuestControllerNew.BuyToken(TokenIds.TokenWorldMap).LogFailure();
                }),
            },
        });

        void Open(WorldMapEnemy enemy)
        {
            UiRoot.Sound?.Invoke("map_place");
            hub.Show(() => new ScoutInfo(enemy, ways));
        }
    }

    /// <summary>Home lies before one corner of the map, the end of the world behind the other.</summary>
    private static void AddEdges(Scene scene)
    {
        var home = scene.Add(MapModels.Home.CreateNode("Home", ModelRole.Land));
        (home.Tag, home.Position) = (HomeTag, new(-24.5f, 0, 20.3f));
        home.Add(new SphereCollider { Radius = 3, Centre = new(0, 0.6f, 0) });
        var cloth = scene.Add(MapModels.Cloth.CreateNode("Table cloth", ModelRole.Land));
        cloth.Position = new(34, 0, -32);
        var fork = scene.Add(MapModels.Fork.CreateNode("Fork", ModelRole.Scenery));
        (fork.Position, fork.Heading) = (new Vector3(24.6f, 0.25f, -25.5f), 128);
    }

    /// <summary>What happens once everything stands.</summary>
    private sealed class Arrival(Action arrived) : Component
    {
        protected override void OnStarted() => arrived();
    }
}
