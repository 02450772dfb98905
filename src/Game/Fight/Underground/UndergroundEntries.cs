using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Picking;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Island.Scenery;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Fight;
using Velmor.Rules.Underground;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Fight;

/// <summary>The doors to what lies below the island.</summary>
public static class UndergroundEntries
{
    private static readonly Lazy<Prefab> s_cellar = new(() => Prefab.From(static m => m.CakeCellar()));
    private static readonly Lazy<Prefab> s_oven = new(() => Prefab.From(static m => m.BreadOven()));

    public static void AddTo(Scene scene, UIController hub, CameraClickOnObject island)
    {
        AddDoor(scene, GuideNames.Underground, IslandMap.Cellars[0], s_cellar.Value);
        AddDoor(scene, GuideNames.DeepUnderground, IslandMap.Cellars[1], s_oven.Value);
        island.Entries.Add(GuideNames.Underground, _ => OpenUnderground1(hub));
        island.Entries.Add(GuideNames.DeepUnderground, _ => OpenUnderground2(hub));
    }

    /// <summary>Shows the series of a fight, for whoever comes from there.</summary>
    public static void Return(UIController hub, int fight)
    {
        var series = UndergroundSeries.All.First(series => series.Fights.Contains(fight));
        hub.Show(() => new UndergroundUI(series, PlayerData.GetValueForID(fight) > 0 ? fight : 0));
    }

    private static void OpenUnderground1(UIController hub)
    {
        if (UndergroundRoutine.ShutFor(GuideNames.Underground) is { } shut)
        {
            Refusal.Raise(shut);
            return;
        }
        UnifiedAnalyticsHelper.TrySendEvent("Click On The Underground 1");
        hub.Show(static () => new UndergroundUI(UndergroundSeries.One));
    }

    private static void OpenUnderground2(UIController hub)
    {
        if (UndergroundRoutine.ShutFor(GuideNames.DeepUnderground) is { } shut)
        {
            Refusal.Raise(shut);
            return;
        }
        UnifiedAnalyticsHelper.TrySendEvent("Click On The Underground 2 ");
        hub.Show(static () => new UndergroundUI(UndergroundSeries.Two));
    }

    private static void AddDoor(Scene scene, string tag, Vector2 place, Prefab model)
    {
        var door = scene.Add(model.CreateNode(tag, ModelRole.Scenery));
        (door.Tag, door.Position, door.Heading) = (tag, new(place.X, IslandMap.HeightAt(place), place.Y), IslandMap.TownTurn / 2);
        door.Add(new BoxCollider { Size = new(2.4f, 2, 2.2f), Centre = new(0, 0.9f, 0) });
    }
}
